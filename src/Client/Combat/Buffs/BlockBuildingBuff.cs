using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>On the map it forbids building around a cell; on an entity it does nothing.</summary>
public sealed class BlockBuildingBuff() : TimedBuff(1), IMapBuff
{
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MapController mapController = null!;

    /// <summary>The source's owner when the block was laid. The tower may belong to somebody else by now.</summary>
    PlayerId owner;

    /// <summary>Half sizes in build cells: 1 is three cells wide.</summary>
    [DataName("size/x")] public int Width { get; init => field = Math.Clamp(value, 0, 100); }
    [DataName("size/y")] public int Height { get; init => field = Math.Clamp(value, 0, 100); }

    public override bool IsValid => !IsApplied || !IsOver;

    MapCell Cell => Map.WorldToCell(TargetPosition);

    IReadOnlyCollection<MapCell> AffectedTiles =>
        [.. from y in Enumerable.Range(Cell.Y - Height, 2 * Height + 1) from x in Enumerable.Range(Cell.X - Width, 2 * Width + 1) select new MapCell(x, y)];

    public void ApplyBuff(AllyEnum side)
    {
        ApplyBuff();
        owner = Source!.PlayerId;
        mapController.UpdateBlockArea(AffectedTiles, true, GetPlayers(side));
    }

    public void RemoveBuff(AllyEnum side)
    {
        RemoveBuff();
        mapController.UpdateBlockArea(AffectedTiles, false, GetPlayers(side));
    }

    public override bool IsAffectTile(MapCell cell) => Math.Abs(cell.X - Cell.X) <= Width && Math.Abs(cell.Y - Cell.Y) <= Height;

    /// <summary>The blocks of the two players never take each other's place.</summary>
    public override bool IsAlreadyBuff(IBuff other) =>
        other is BlockBuildingBuff block
        && (block.Cell, block.Width, block.Height) == (Cell, Width, Height)
        && block.Source?.PlayerId == Source?.PlayerId;

    PlayerId[] GetPlayers(AllyEnum side)
    {
        var opponent = Helper.GetOpponentId(gameService, owner);
        return side switch { AllyEnum.Player => [owner], AllyEnum.All => [owner, opponent], _ => [opponent] };
    }
}
