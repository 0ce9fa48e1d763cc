namespace Halden.Combat.Modules;

/// <summary>When the modules of one entity think. A time that was missed is not caught up.</summary>
public struct ModuleSchedule(double now)
{
    Cadence seconds = new(1, now), frames = new(0, now), steps = new(.15, now);

    public void Advance(double now)
    {
        seconds.Advance(now);
        frames.Advance(now);
        steps.Advance(now);
    }

    /// <param name="dt">Game time since they thought last.</param>
    public readonly bool IsDue(ModuleUpdateMode mode, out float dt)
    {
        var cadence = mode switch
        {
            ModuleUpdateMode.Default => seconds,
            ModuleUpdateMode.EveryFrame => frames,
            ModuleUpdateMode.CustomDelta => steps,
            _ => throw new NotImplementedException($"Unknown update mode {mode}"),
        };
        dt = cadence.Passed;
        return cadence.IsDue;
    }

    struct Cadence(double interval, double last)
    {
        public float Passed { get; private set; }
        public bool IsDue { get; private set; }

        public void Advance(double now)
        {
            Passed = (float)(now - last);
            IsDue = now - last >= interval;
            if (IsDue) last = now;
        }
    }
}
