/*
 * Instantiates the map template in the active scene and returns its GameMap, which has no tiles
 * until CreateMap is called.
 */
using Engine;

namespace Halden.Combat.Maps;

/// <summary>Puts an empty map into the battle's scene.</summary>
public sealed class MapTemplateFactory(Scope container)
{
    public Task<GameMap> Create()
    {
        var template = Assetry.InstantiateSync<Component>("map_template", container.Get<Scenes>().Active, container);
        if (template is GameMap map) return Task.FromResult(map);
        // The instance is already in the scene, so it has to go before the throw.
        template.Object.Destroy();
        throw new InvalidOperationException("Map template hasn't GameMap");
    }
}
