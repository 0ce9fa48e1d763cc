using System.Numerics;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data.Cards;

namespace Halden.Combat.Entities;

/// <summary>All that a unit is made from.</summary>
public sealed record PawnParameters(PawnModel Model, EntityId EntityId, PhysicsCell Cell, PlayerId PlayerId)
{
    /// <summary>What has sent it; 0 for none.</summary>
    public EntityId ParentId { get; init; }
    public int Level { get; init; }
    public int Wave { get; init; } = -1;
    public bool IsValid { get; init; } = true;

    /// <summary>The point of the ground on which it appears.</summary>
    public Vector2 Position => Map.PhysicsCellToWorld2D(Cell);
}
