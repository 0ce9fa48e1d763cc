using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;

namespace Halden.Combat.Entities;

/// <summary>All that a tower is made from.</summary>
public sealed record TowerParameters(TowerModel Model, MapCell Cell, PlayerId PlayerId)
{
    /// <summary>0 lets the client find one.</summary>
    public EntityId EntityId { get; init; }
    /// <summary>What feeds it; 0 for none.</summary>
    public EntityId ParentId { get; init; }
    public int Level { get; init; }
    public bool IsNexus { get; init; }
    /// <summary>False for one that the match knows only as fallen.</summary>
    public bool IsValid { get; init; } = true;

    /// <summary>Its footprint; <see cref="Cell"/> is the lowest one.</summary>
    public MapCell[] Positions => [.. Helper.GetPositionsFromSize(Cell, Model.Size)];
}
