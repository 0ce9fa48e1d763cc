using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Sets the factor of the damage that its target takes.</summary>
public sealed class DamageMultiplierBuff : BuffDef
{
    [DataName("duration")] public LevelData Duration { get; init; } = 5;
    [DataName("value")] public float Multiplier { get; init; } = 2;
}
