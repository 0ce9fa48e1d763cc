using Halden.Combat.Maps;

namespace Halden.Combat.Tiles;

/// <summary>A rule tile with another sprite. Its neighbours take it for the tile that it overrides.</summary>
public sealed class RuleOverrideTile(GameRuleTile original) : Tile
{
    public GameRuleTile Original => original;

    public override TileData GetTileData(MapCell cell, TileLayer layer) =>
        original.GetTileData(cell, layer) with { Sprite = Sprite };
}
