using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>A source of mana: the nexus and the mana towers.</summary>
public sealed class ManaModule : BaseModule
{
    [DataName("amount")] public int Amount { get; set; } = 1;
    /// <summary>What the source gives in all; -1 has no end.</summary>
    [DataName("max_amount")] public int MaxAmount { get; init; } = -1;
    [DataName("cooldown")] public float CooldownPvp { get; set; } = 5;
    [DataName("cooldown_pve")] public float CooldownPve { get; set; } = 5;
}
