using Halden.Combat.Maps;
using Halden.Combat.Paths;

namespace Halden.Combat.Tiles;

/// <summary>At most one tile on each cell.</summary>
public sealed class TileLayer
{
    readonly Dictionary<MapCell, Tile> tiles = [];
    readonly HashSet<AnimatedGameTile> animated = [];

    /// <summary>The moment that animated tiles show, in seconds.</summary>
    public double Time { get; private set; }

    /// <summary>Row by row, from the lowest.</summary>
    public IEnumerable<(MapCell Cell, Tile Tile)> Tiles =>
        tiles.OrderBy(entry => (entry.Key.Y, entry.Key.X)).Select(entry => (entry.Key, entry.Value));

    /// <summary>The smallest box around all tiles.</summary>
    public CellBox Bounds
    {
        get
        {
            if (tiles.Count == 0) return default;
            var low = new MapCell(tiles.Keys.Min(cell => cell.X), tiles.Keys.Min(cell => cell.Y));
            return new(low, tiles.Keys.Max(cell => cell.X) - low.X + 1, tiles.Keys.Max(cell => cell.Y) - low.Y + 1);
        }
    }

    public Tile? this[MapCell cell] => tiles.GetValueOrDefault(cell);

    public void SetTile(MapCell cell, Tile tile)
    {
        tiles[cell] = tile;
        if (tile is AnimatedGameTile moving) animated.Add(moving);
    }

    /// <summary>Lets time pass for the animated tiles.</summary>
    /// <returns>Whether one of them shows another sprite now.</returns>
    public bool Advance(double seconds)
    {
        double before = Time;
        Time += seconds;
        foreach (var tile in animated)
            if (tile.SpriteAt(before) != tile.SpriteAt(Time)) return true;
        return false;
    }

    public TileData? GetTileData(MapCell cell) => this[cell]?.GetTileData(cell, this);

    public void Clear()
    {
        tiles.Clear();
        animated.Clear();
    }
}
