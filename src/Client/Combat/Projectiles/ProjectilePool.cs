using Engine;
using Halden.Common;
using Halden.SyncAssetry;
using Halden.Ui.Pools;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Projectiles;

/// <summary>The shots of a match. Any blueprint can be a shot.</summary>
public sealed class ProjectilePool(Scope container) : BaseBlueprintPool<ProjectileBehaviour>(container)
{
    int count;

    protected override SceneObject? Parent => Helper.FindSceneObject("bullets", create: true);

    /// <summary>A shot that is ready to fly; none when its blueprint is unknown.</summary>
    public ProjectileBehaviour? Spawn(ProjectileOptions options)
    {
        try
        {
            var shot = Spawn(options.BlueprintId);
            shot.Object.Name = $"bullet_{++count}";
            shot.Reinitialize(options);
            return shot;
        }
        catch (AssetException)
        {
            EngineConsole.LogError($"Failed to load a projectile blueprint: {options.BlueprintId}");
            return null;
        }
    }

    protected override ProjectileBehaviour Make(Scope container, string template) =>
        Assetry.InstantiateSync<Visual>(template, Parent, container).Object.Add(new ProjectileBehaviour());
}
