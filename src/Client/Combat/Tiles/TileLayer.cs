using Halden.Combat.Maps;
using Halden.Combat.Paths;

namespace Halden.Combat.Tiles;

/// <summary>At most one tile on each cell.</summary>
public sealed class TileLayer
{
    readonly Dictionary<MapCell, Tile> tiles = [];

    /// <summary>The moment that animated tiles show, in seconds.</summary>
    public double Time { get; set; }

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

    public void SetTile(MapCell cell, Tile tile) => tiles[cell] = tile;
    public TileData? GetTileData(MapCell cell) => this[cell]?.GetTileData(cell, this);
    public void Clear() => tiles.Clear();
}
