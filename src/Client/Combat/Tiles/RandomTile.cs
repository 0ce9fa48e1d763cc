using Halden.Art.Field;
using Halden.Combat.Maps;

namespace Halden.Combat.Tiles;

/// <summary>Shows one of several sprites, on a cell always the same.</summary>
public class RandomTile : Tile
{
    public Cover[] Sprites { get; init; } = [];

    public override TileData GetTileData(MapCell cell, TileLayer layer) =>
        new(Sprites.Length == 0 ? Sprite : Pick(Sprites, cell));

    protected static T Pick<T>(T[] choices, MapCell cell) =>
        choices[Math.Min((int)(Terrain.Hash(cell.X, cell.Y) * choices.Length), choices.Length - 1)];
}
