using Halden.Art.Field;
using Halden.Combat.Maps;

namespace Halden.Combat.Tiles;

/// <summary>The look of a cell. One tile serves all cells of all maps that name it.</summary>
public class Tile
{
    public string Name { get; init; } = "";
    public Cover Sprite { get; init; }
    public Season Season { get; init; } = Season.Summer;

    public virtual TileData GetTileData(MapCell cell, TileLayer layer) => new(Sprite);

    public override string ToString() => Name;
}
