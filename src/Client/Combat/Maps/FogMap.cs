using System.Numerics;
using Halden.Common;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Maps;

/// <summary>The cells that a player has revealed. They stay so for the whole match.</summary>
public sealed class FogMap(MapCell offset, Int3 size)
{
    readonly MapController.Map<bool> revealed = new(offset, size);

    public bool IsVisible(MapCell cell) => revealed.GetItem(cell);
    public void SetVisibleTile(MapCell cell) => revealed.SetItem(cell, true);

    /// <summary>Reveals a disc; gives the cells that were hidden before.</summary>
    public List<MapCell> SetVisibleFrom(MapCell cell, int radius)
    {
        var found = new List<MapCell>();
        foreach (var seen in Helper.GetArea(cell, radius, 0))
            if (Vector2.Distance(new(seen.X, seen.Y), new(cell.X, cell.Y)) <= radius && revealed.IsValidPosition(seen) && !IsVisible(seen))
            {
                SetVisibleTile(seen);
                found.Add(seen);
            }
        return found;
    }

    /// <summary>The share of the cells that count, from 0 to 1 in steps of a hundredth, rounded down.</summary>
    public float GetExploredArea(Predicate<MapCell> counts)
    {
        int cells = 0, seen = 0;
        foreach (var (visible, cell) in revealed.Positions())
            if (counts(cell))
            {
                cells++;
                if (visible) seen++;
            }
        return cells == 0 ? 0 : MathF.Truncate(seen * 100f / cells) * 0.01f;
    }
}
