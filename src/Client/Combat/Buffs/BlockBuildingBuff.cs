using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Forbids building around a cell.</summary>
public sealed class BlockBuildingBuff() : TimedBuff(1), IMapBuff
{
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    PlayerId[] players = [];

    /// <summary>Half sizes in build cells: 1 is three cells wide.</summary>
    [DataName("size/x")] public int Width { get; init => field = Math.Clamp(value, 0, 100); }
    [DataName("size/y")] public int Height { get; init => field = Math.Clamp(value, 0, 100); }

    public AllyEnum Faction { get; set; }
    public override bool IsValid => true;

    MapCell Cell => Map.WorldToCell(TargetPosition);

    IReadOnlyCollection<MapCell> AffectedTiles =>
        [.. from y in Enumerable.Range(Cell.Y - Height, 2 * Height + 1) from x in Enumerable.Range(Cell.X - Width, 2 * Width + 1) select new MapCell(x, y)];

    public override void ApplyBuff()
    {
        base.ApplyBuff();
        PlayerId owner = Source!.PlayerId, opponent = Helper.GetOpponentId(gameService, owner);
        players = Faction switch { AllyEnum.Player => [owner], AllyEnum.Enemy => [opponent], _ => [owner, opponent] };
        mapController.UpdateBlockArea(AffectedTiles, true, players);
    }

    public override void RemoveBuff()
    {
        base.RemoveBuff();
        mapController.UpdateBlockArea(AffectedTiles, false, players);
    }

    public override bool IsAlreadyBuff(BuffDef other) =>
        other is BlockBuildingBuff block
        && (block.Cell, block.Width, block.Height) == (Cell, Width, Height)
        && block.Faction == Faction
        && block.Source?.PlayerId == Source?.PlayerId;
}
