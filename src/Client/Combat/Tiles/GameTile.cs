/*
 * A tile with a fixed sprite that carries a faction and definition.
 */
using Halden.Combat.Entities;

namespace Halden.Combat.Tiles;

public sealed class GameTile : Tile, IGameTile
{
    public FactionEnum Faction { get; init; }
    public TileDef? TileDef { get; init; }

    public TileDef? GetDefinition() => TileDef;
}
