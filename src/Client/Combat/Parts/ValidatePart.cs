namespace Halden.Combat.Parts;

/// <summary>Ends the list when the attacker is gone.</summary>
public sealed class ValidatePart : Part
{
    public override ValueTask<bool> CreatePart(AttackPartResult result, CancellationToken token) => new(result.Source.IsValid);
}
