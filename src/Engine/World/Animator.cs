namespace Engine;

/// <summary>
/// What a figure has been told to do, by name: "Walk", "Attack". Upper and lower case are one, names that it does not know are ignored.
/// Poses are functions of the time since each of them began.
/// </summary>
public sealed class Animator : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;
    readonly Dictionary<string, float> begun = new(StringComparer.OrdinalIgnoreCase);
    readonly HashSet<string> set = new(StringComparer.OrdinalIgnoreCase);

    public Animator(params ReadOnlySpan<string> triggers)
    {
        foreach (string trigger in triggers) begun[trigger] = float.NegativeInfinity;
    }

    public float Speed { get; set; } = 1;

    /// <summary>Seconds on the figure's own clock, which runs at its speed.</summary>
    public float Time { get; private set; }

    /// <summary>Begins in the next frame, unless it is reset before.</summary>
    public void SetTrigger(string name)
    {
        if (begun.ContainsKey(name)) set.Add(name);
    }

    public void ResetTrigger(string name) => set.Remove(name);
    public void ResetTriggers() => set.Clear();

    /// <summary>Seconds since it began; infinite if it never did.</summary>
    public float Since(string name) => Time - begun[name];

    public void Tick()
    {
        Time += clock.Delta * Speed;
        foreach (string name in set) begun[name] = Time;
        set.Clear();
    }
}
