using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Buffs;

/// <summary>Works for some seconds. Given again, it lasts until the later end.</summary>
public abstract class TimedBuff(LevelData duration) : BuffDef
{
    double endTime;

    [DataName("duration")] public LevelData Duration { get; init; } = duration;

    public override bool IsOver => clock.Scaled >= endTime;
    protected float Seconds => Duration.GetValue(Level);

    public override void ApplyBuff() => endTime = clock.Scaled + Seconds;
    public override bool IsBetter(BuffDef other) => other is TimedBuff timed && timed.endTime < clock.Scaled + Seconds;
}
