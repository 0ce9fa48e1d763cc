/*
 * Holds an amount of healing and lets a Buffer choose living victims below full health: 99 of 100
 * passes, 100 of 100 does not.
 */
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

public sealed class HealingBuff : BuffDef
{
    /// <summary>In percent of the maximum health.</summary>
    [DataName("value")] public float Amount { get; init; } = 5;

    public override bool IsValidTarget(IEntity entity) => entity.GetModuleComponent<IVictim>() is { IsAlive: true } victim && victim.Health < victim.MaxHealth;
}
