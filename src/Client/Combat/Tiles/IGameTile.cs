using Halden.Combat.Entities;

namespace Halden.Combat.Tiles;

/// <summary>A tile that is more than a picture. Only these make turf and obstacles.</summary>
public interface IGameTile
{
    FactionEnum Faction { get; }
    TileDef? GetDefinition();
}
