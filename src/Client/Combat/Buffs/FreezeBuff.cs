/*
 * Stops the spawner, the animation and the movement of its target and shows an effect on it, with
 * TimedBuff keeping the time. RemoveBuff reverts the spawner, animator and effect.
 */
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Nothing about its target moves. The server alone says who is frozen.</summary>
public sealed class FreezeBuff() : TimedBuff(5)
{
    [DataName("effect_id")] public string EffectId { get; init; } = "";

    public override bool IsValidTarget(IEntity entity) => entity.HasModuleComponent<IMovable>() || entity.HasModuleComponent<ISpawner>();

    public override void ApplyBuff()
    {
        base.ApplyBuff();
        // Either module may be absent and is then skipped, but the target itself must be an
        // ITowerOrPawn, or the cast throws.
        Parent!.GetModuleComponent<ISpawner>()?.SetFreeze(true);
        ((ITowerOrPawn)Parent).SetAnimatorSpeed(0, this);
        // Movement is given its length up front, so RemoveBuff has no matching call.
        Parent.GetModuleComponent<IMovable>()?.Freeze(Seconds);
        Parent.SetEffect(EffectId, true);
    }

    public override void RemoveBuff()
    {
        base.RemoveBuff();
        Parent!.GetModuleComponent<ISpawner>()?.SetFreeze(false);
        ((ITowerOrPawn)Parent).ResetAnimatorSpeed(this);
        Parent.SetEffect(EffectId, false);
    }
}
