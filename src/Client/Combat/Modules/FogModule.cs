using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;

namespace Halden.Combat.Modules;

/// <summary>Reveals the map around its tower to the local player, who keeps what he has seen.</summary>
public sealed class FogModule : BaseModule
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    MapCell lastCell;

    /// <summary>In build cells.</summary>
    [DataName("radius")] public int Radius { get; init; } = 2;

    MapCell Cell => Map.WorldToCell(Parent.GetLastPosition());

    public override void Initialize(IEntity parent)
    {
        Reveal();
        eventDispatcher.Subscribe<OnFogEnabled>(Reveal);
    }

    public override void Dispose() => eventDispatcher.Unsubscribe<OnFogEnabled>(Reveal);
    /// <summary>A unit reveals new cells as it moves.</summary>
    public override void Think(float dt)
    {
        if (Cell != lastCell) Reveal();
    }

    public override void OnOwnerChanged(PlayerId oldPlayerId, IEntity? newOwner) => Reveal();

    void Reveal()
    {
        lastCell = Cell;
        if (gameService.IsFogEnabled && Parent.PlayerId == gameService.PlayerId) mapController.SetVisibleFrom(lastCell, Radius);
    }
}
