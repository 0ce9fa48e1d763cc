using Halden.Combat.Entities;
using Halden.Common;

namespace Halden.Combat.Maps;

/// <summary>A tower that stands on the map from the beginning.</summary>
/// <param name="CardId">With its level.</param>
/// <param name="Order">Lower ones are created first.</param>
public sealed record EntityTileInfo(FactionEnum Faction, MapCell Position, CardId CardId, bool IsNexus, int Order)
{
    /// <summary>0 lets the client find one.</summary>
    public EntityId EntityId { get; init; }
    /// <summary>The position of the tower that feeds this one. Without it any tower that can feed it does.</summary>
    public MapCell? ParentPosition { get; init; }
}
