using Engine;
using Halden.Art.Field;
using Halden.Combat.Entities;
using Halden.Combat.Maps;

namespace Halden.Combat.Tiles;

/// <summary>Puts one of several objects on a cell; without objects it chooses among its sprites.</summary>
public sealed class GameRandomTile : RandomTile, IGameTile
{
    public FactionEnum Faction { get; init; }
    public TileDef? TileDef { get; init; }
    /// <summary>Lies under the object.</summary>
    public Cover DefaultSprite { get; init; }
    public Mesh[] Blueprints { get; init; } = [];

    public TileDef? GetDefinition() => TileDef;

    public override TileData GetTileData(MapCell cell, TileLayer layer) =>
        Blueprints.Length == 0 ? base.GetTileData(cell, layer) : new(DefaultSprite, Pick(Blueprints, cell));
}
