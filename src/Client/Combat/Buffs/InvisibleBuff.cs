using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

public sealed class InvisibleBuff : BuffDef
{
    [DataName("duration")] public LevelData Duration { get; init; } = 5;
    [DataName("effect_id")] public string? EffectId { get; init; }
}
