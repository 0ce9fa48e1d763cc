using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

public sealed class HealingBuff : BuffDef
{
    /// <summary>In percent of the maximum health.</summary>
    [DataName("value")] public float Amount { get; init; } = 5;
}
