using Engine;

namespace Halden.Combat.Parts;

/// <summary>Ends the list when the attacker is gone.</summary>
public sealed class ValidatePart : Part
{
    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token) =>
        result.Derive(result.Source.IsValid);
}
