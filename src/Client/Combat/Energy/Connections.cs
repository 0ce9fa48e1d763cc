using System.Numerics;
using Halden.Combat.Maps;
using Halden.Common;

namespace Halden.Combat.Energy;

/// <summary>Which towers may feed one that is placed on a cell.</summary>
public static class Connections
{
    const int SearchArea = 7;

    /// <summary>The distance in cells to the node's edge; infinite for a node that feeds nobody.</summary>
    public static float GetEnergyDeliveryCost(MapGrid grid, MapCell cell, IEnergyNode node, int size)
    {
        if (!node.IsValidNode || !node.CanTransferEnergy && !node.IsRoot) return float.PositiveInfinity;
        var nodeCell = grid.WorldToCell(node.Position);
        return MathF.Max(0, new Vector2(cell.X - nodeCell.X, cell.Y - nodeCell.Y).Length() - size / 2f);
    }

    /// <summary>The player's nodes around the cell that cost least, all of them if several cost the same.</summary>
    /// <param name="towerAt">The node that stands on a cell, with its size.</param>
    public static IEnumerable<(T Node, float Cost)> FindConnectNodes<T>(
        MapGrid grid, MapCell cell, PlayerId player, Func<MapCell, (T? Node, int Size)> towerAt)
        where T : class, IEnergyNode
    {
        var found = new List<(T Node, float Cost)>();
        foreach (var place in Helper.GetArea(cell, SearchArea, 0))
        {
            if (!grid.Contains(place) || towerAt(place) is not ({ } node, var size) || node.PlayerId != player) continue;
            float cost = GetEnergyDeliveryCost(grid, cell, node, size);
            if (found.Count > 0 && cost < found[0].Cost) found.Clear();
            if (found.Count == 0 || cost == found[0].Cost && !found.Contains((node, cost))) found.Add((node, cost));
        }
        return found;
    }
}
