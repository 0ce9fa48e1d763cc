using System.Numerics;

namespace Halden.Combat.Parts;

/// <summary>The same circle, around the attacker.</summary>
public sealed class AroundAoEPart : AoEPart
{
    protected override Vector2 GetCenter(Target target) => target.SourcePosition2D;
}
