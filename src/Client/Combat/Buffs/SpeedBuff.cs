/*
 * Changes the speed factor of a movable target and sets it back to 1 at removal, on top of the
 * timing in TimedBuff.
 */
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Sets the factor of its target's walking speed; without a duration for good.</summary>
public sealed class SpeedBuff() : TimedBuff(1)
{
    [DataName("value")] public float Value { get; init; }

    /// <summary>
    /// A duration of zero or less never runs out.
    /// </summary>
    public override bool IsOver => Seconds > 0 && base.IsOver;

    public override bool IsValidTarget(IEntity entity) => entity.HasModuleComponent<IMovable>();
    /// <summary>
    /// End times cannot rank endless buffs: two of -1 seconds given at 10 both end at 9, and 9 &lt;
    /// 9 would refuse the new one.
    /// </summary>
    public override bool IsBetter(IBuff other) => Seconds < 0 && other is SpeedBuff { Seconds: < 0 } || base.IsBetter(other);

    public override void ApplyBuff()
    {
        base.ApplyBuff();
        Parent!.GetModuleComponent<IMovable>()?.SetSpeedMultiplier(Value);
    }

    public override void RemoveBuff()
    {
        base.RemoveBuff();
        Parent!.GetModuleComponent<IMovable>()?.SetSpeedMultiplier(1);
    }
}
