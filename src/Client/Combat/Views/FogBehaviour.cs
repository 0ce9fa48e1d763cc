/*
 * Covers the landscapes with one shared Fog and opens it as the player sees more of the map. Lay
 * builds the fog from the map's bounds and its present visibility, when the component is created
 * and again on OnGameInitialized and OnFogEnabled; between those, OnUnFogTiles reveals further
 * cells. While there is a fog, LateTick hides other players' entities by the visibility of their
 * cells. The fog field ties these together and is null while no fog lies.
 */
using Engine;
using Halden.Art.Effects;
using Halden.Art.Field;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Match;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Views;

/// <summary>Lays the clouds of a match with fog, and takes them away where the player has seen the map.</summary>
public sealed class FogBehaviour : Component, ILateTickable
{
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    Fog? fog;

    /// <summary>Hides what stands in the fog: flyers and tall towers would stick out of the clouds.</summary>
    public void LateTick()
    {
        if (fog == null || !gameService.HasGame) return;
        // IsHidden is written anew on each call, so an enemy that walks from an unseen cell to a
        // seen one appears, and vanishes when it goes back.
        foreach (var entity in entityService.GetEntities(onlyValids: true))
            if (entity.PlayerId != gameService.PlayerId && entity.GetTransform()?.Get<EntityBehaviour>() is { } view)
                view.IsHidden = !mapController.IsVisible(Map.WorldToCell(entity.Position));
    }

    protected override void Created()
    {
        eventDispatcher.Subscribe<OnGameInitialized>(Lay);
        eventDispatcher.Subscribe<OnFogEnabled>(Lay);
        eventDispatcher.Subscribe<OnUnFogTiles>(OnUnFogTiles);
        Lay();
    }

    /// <summary>The console has lifted the fog: what it hid is seen again.</summary>
    protected override void Disabled()
    {
        // Reached with the object still active, this leaves fog and views as they are; only
        // switching off the object itself lifts them.
        if (fog == null || Object.Active) return;
        foreach (var landscape in Object.Parent!.GetBelow<Landscape>()) landscape.Fog = null;
        foreach (var entity in entityService.GetEntities(onlyValids: true)) entity.GetTransform()?.Get<EntityBehaviour>()?.IsHidden = false;
    }

    protected override void Destroyed()
    {
        eventDispatcher.Unsubscribe<OnGameInitialized>(Lay);
        eventDispatcher.Unsubscribe<OnFogEnabled>(Lay);
        eventDispatcher.Unsubscribe<OnUnFogTiles>(OnUnFogTiles);
    }

    void Lay()
    {
        // The old fog goes first, since Lay can run several times in a match and would otherwise
        // stack one fog on another.
        fog?.Object.Destroy();
        fog = null;
        if (!gameService.HasGame || !gameService.IsFogEnabled) return;
        var map = mapController.Bounds;
        fog = new(map.Width, map.Height);
        this.With(fog);
        foreach (var landscape in Object.Parent!.GetBelow<Landscape>()) landscape.Fog = fog;
        // Cells seen before this fog existed bring no new event, so they are read from the map
        // here.
        for (int x = 0; x < map.Width; x++)
            for (int y = 0; y < map.Height; y++)
                if (mapController.IsVisible(new(x, y))) fog.Reveal(x, y);
    }

    void OnUnFogTiles(OnUnFogTiles seen)
    {
        foreach (var cell in seen.Cells) fog?.Reveal(cell.X, cell.Y);
    }
}
