/*
 * Sets a damage factor on the victim module of its target when applied and puts it back to 1 when
 * removed, while TimedBuff keeps the time and the mark.
 */
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Sets the factor of the damage that its target takes.</summary>
public sealed class DamageMultiplierBuff() : TimedBuff(5)
{
    [DataName("value")] public float Multiplier { get; init; } = 2;

    public override bool IsValidTarget(IEntity entity) => entity.HasModuleComponent<IMovable>();
    /// <summary>
    /// The controller compares buffs of one definition, whose factors are equal, so a repeat
    /// replaces the old buff and restarts the time, even if it then ends sooner.
    /// </summary>
    public override bool IsBetter(IBuff other) => other is DamageMultiplierBuff known && Multiplier >= known.Multiplier;

    public override void ApplyBuff()
    {
        base.ApplyBuff();
        SetMultiplier(Multiplier);
    }

    public override void RemoveBuff()
    {
        base.RemoveBuff();
        SetMultiplier(1);
    }

    void SetMultiplier(float value)
    {
        if (Parent!.GetModuleComponent<IVictim>() is { } victim) victim.DamageMultiplier = value;
    }
}
