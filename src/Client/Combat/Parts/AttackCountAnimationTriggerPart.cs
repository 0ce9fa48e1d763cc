using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Uses its triggers in turn, from attack to attack.</summary>
public sealed class AttackCountAnimationTriggerPart : Part
{
    [DataName("triggers")] public string[] Triggers { get; init; } = [];
}
