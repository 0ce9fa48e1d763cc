/*
 * Switches an effect on its target on for the duration and off again at removal; the base calls
 * keep the time and the mark.
 */
using Halden.Combat.Entities;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

public sealed class InvisibleBuff() : TimedBuff(5)
{
    [DataName("effect_id")] public string EffectId { get; init; } = "";

    public override bool IsValidTarget(IEntity entity) => entity.IsValid;

    public override void ApplyBuff()
    {
        base.ApplyBuff();
        Parent!.SetEffect(EffectId, true);
    }

    public override void RemoveBuff()
    {
        base.RemoveBuff();
        Parent!.SetEffect(EffectId, false);
    }
}
