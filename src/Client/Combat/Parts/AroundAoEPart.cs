using Halden.Combat.Maps;

namespace Halden.Combat.Parts;

/// <summary>Hits all enemies in a circle around the attacker.</summary>
public sealed class AroundAoEPart : AoEPart
{
    public override PhysicsCell GetPhysicPosition(AttackPartResult.Target target) => Map.PhysicsWorldToCell(target.SourcePosition2D);
}
