/*
 * Keeps two numbers for each player and cell: how many build areas and how many block areas cover
 * it. Expanding adds 1 and shrinking takes 1 away, both through Count, and the queries read the
 * two grids together. The owner and cells of an area are read anew at each call, so it must be
 * shrunk while they are still those it was expanded with.
 */
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Maps;

/// <summary>
/// Where each player may build: in one of his build areas and in no block area. Areas are counted, so they may overlap
/// and go in any order. Nobody, player 0, has none.
/// </summary>
public sealed class BuildAreas
{
    readonly PlayerId[] players;
    readonly Dictionary<long, MapController.Map<int>> build = [], block = [];

    public BuildAreas(IEnumerable<PlayerId> playerIds, MapCell offset, Int3 size)
    {
        players = [.. playerIds];
        foreach (var player in players)
        {
            // Add throws if a player is listed twice.
            build.Add(player, new(offset, size));
            block.Add(player, new(offset, size));
        }
    }

    public void ExpandBuildArea(IBuildArea area) => ExpandBuildArea(area.PlayerId, area);
    public void ExpandBuildArea(PlayerId player, IBuildArea area) => Count(build, player, area.GetBuildArea(), 1);
    public void ShrinkBuildArea(IBuildArea area) => ShrinkBuildArea(area.PlayerId, area);
    public void ShrinkBuildArea(PlayerId player, IBuildArea area) => Count(build, player, area.GetBuildArea(), -1);
    public void ExpandBlockArea(IBuildArea area) => CountBlocks(area, 1);
    public void ShrinkBlockArea(IBuildArea area) => CountBlocks(area, -1);

    public void UpdateBlockArea(IEnumerable<MapCell> cells, bool isBlock, IEnumerable<PlayerId> affectedPlayers)
    {
        foreach (var player in affectedPlayers) Count(block, player, cells, isBlock ? 1 : -1);
    }

    public MapController.Map<int> GetBuildAreaOrThrow(PlayerId player) => Of(build, player);
    public MapController.Map<int> GetBlockAreaOrThrow(PlayerId player) => Of(block, player);

    /// <summary>
    /// Two build areas and one block area give false; once the block count is back at 0, true.
    /// </summary>
    public bool IsBuildArea(PlayerId player, MapCell cell) =>
        Of(build, player).GetItem(cell) > 0 && Of(block, player).GetItem(cell) == 0;

    public IEnumerable<MapCell> GetBuildArea(PlayerId player)
    {
        var blocked = Of(block, player);
        // Runs while the result is walked, so it sees the block counts of that moment; an unknown
        // player throws at the call itself.
        return Of(build, player).Positions().Where(place => place.Item > 0 && blocked.GetItem(place.Cell) == 0).Select(place => place.Cell);
    }

    void CountBlocks(IBuildArea area, int change)
    {
        foreach (var player in area.IsBlockForAll ? players : [area.PlayerId])
            Count(block, player, area.GetBlockArea(), change);
    }

    static void Count(Dictionary<long, MapController.Map<int>> grids, PlayerId player, IEnumerable<MapCell> cells, int change)
    {
        // Nobody has no grid, so this must leave before Of throws.
        if (player == Constants.noPlayer) return;
        var grid = Of(grids, player);
        // Cells off the map are passed over. A count stops at 0, so one shrink too many leaves no
        // debt for the next area.
        foreach (var cell in cells)
            if (grid.IsValidPosition(cell))
                grid.SetItem(cell, Math.Max(0, grid.GetItem(cell) + change));
    }

    static MapController.Map<int> Of(Dictionary<long, MapController.Map<int>> grids, PlayerId player) =>
        grids.TryGetValue(player, out var grid) ? grid : throw new ArgumentException($"Player with id {player} not found");
}
