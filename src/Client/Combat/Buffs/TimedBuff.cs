/*
 * Gives derived buffs an end on the scaled clock and an optional mark on the target. ApplyBuff
 * sets both and RemoveBuff hides the mark, so overrides must call the base methods.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Combat.Views;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Works for some seconds. Given again, it lasts until the later end.</summary>
public abstract class TimedBuff(LevelData duration) : BuffDef
{
    [ZInject] readonly EffectFactory effectFactory = null!;

    double endTime;

    [DataName("duration")] public LevelData Duration { get; init; } = duration;
    /// <summary>What is seen on its target meanwhile.</summary>
    [DataName("mark")] public string MarkId { get; init; } = "";

    public override bool IsOver => clock.Scaled >= endTime;
    protected bool IsApplied { get; private set; }
    /// <summary>
    /// Follows the source's current level, while endTime stays as it was set on application.
    /// </summary>
    protected float Seconds => Duration.GetValue(Level);

    public override void ApplyBuff()
    {
        IsApplied = true;
        endTime = clock.Scaled + Seconds;
        if (MarkId == "" || Parent == null) return;
        // The mark has no end of its own; it stays until RemoveBuff hides it by its holder.
        var mark = effectFactory.Show(MarkId, Parent.GetPoint(0), float.PositiveInfinity, Source, Parent, holder: this);
        mark.Pose.LocalScale = new(Parent.GetTransform()?.Get<EntityBehaviour>()?.Figure.MarkScale ?? 1);
    }

    public override void RemoveBuff() => effectFactory.Hide(this);
    /// <summary>
    /// If the known buff ends at 15, one given at 12 for 5 seconds replaces it (17), but one for 3
    /// seconds does not (15).
    /// </summary>
    public override bool IsBetter(IBuff other) => other is TimedBuff timed && timed.endTime < clock.Scaled + Seconds;
}
