using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Sets the factor of its target's walking speed.</summary>
public sealed class SpeedBuff : BuffDef
{
    [DataName("duration")] public LevelData Duration { get; init; } = 1;
    [DataName("value")] public float Value { get; init; }
}
