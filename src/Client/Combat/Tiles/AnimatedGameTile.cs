/*
 * Picks a sprite from the layer's time alone, so all cells with this tile on one layer change
 * together.
 */
using Halden.Art.Field;
using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Tiles;

/// <summary>Shows its sprites one after the other, over and over.</summary>
public sealed class AnimatedGameTile : Tile, IGameTile
{
    public FactionEnum Faction { get; init; }
    public TileDef? TileDef { get; init; }
    public Cover[] Sprites { get; init; } = [];
    public float SpritesPerSecond { get; init; } = 1;

    public TileDef? GetDefinition() => TileDef;

    public override TileData GetTileData(MapCell cell, TileLayer layer) => new(SpriteAt(layer.Time));

    /// <summary>
    /// With 4 sprites at 2 per second, time 2.6 gives 5.2 % 4 = 1.2, so index 1.
    /// </summary>
    public Cover SpriteAt(double time) => Sprites.Length == 0 ? Sprite : Sprites[(int)(time * SpritesPerSecond % Sprites.Length)];
}
