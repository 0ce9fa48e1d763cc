using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Tiles;

/// <summary>Chooses its look by its neighbours: the first rule that fits holds.</summary>
public sealed class GameRuleTile : Tile, IGameTile
{
    public FactionEnum Faction { get; init; }
    public TileDef? TileDef { get; init; }
    public TilingRule[] Rules { get; init; } = [];
    /// <summary>The rules take these for the tile itself.</summary>
    public Tile[] MatchTiles { get; init; } = [];
    /// <summary>Stands where no rule fits.</summary>
    public Mesh? DefaultBlueprint { get; init; }

    public TileDef? GetDefinition() => TileDef;

    public override TileData GetTileData(MapCell cell, TileLayer layer)
    {
        foreach (var rule in Rules)
            if (rule.Neighbors.All(near => RuleMatch(near.Neighbor, layer[new(cell.X + near.X, cell.Y + near.Y)])))
                return rule.Shows;
        return new(Sprite, DefaultBlueprint);
    }

    public bool RuleMatch(int neighbor, Tile? other)
    {
        if (other is RuleOverrideTile changed) other = changed.Original;
        bool isSame = other == this || MatchTiles.Contains(other);
        return neighbor == (isSame ? TilingRule.This : TilingRule.NotThis);
    }
}
