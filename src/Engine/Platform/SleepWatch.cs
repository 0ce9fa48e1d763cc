namespace Engine;

/// <summary>
/// Finds out that the machine has slept, which no system announces. A thread of its own keeps looking at the clock: that
/// thread goes on while the game loads or its window is dragged, and misses its beats only when the whole program stands.
/// </summary>
/// <param name="uptime">Goes on during a sleep, as <see cref="Uptime"/> does.</param>
public sealed class SleepWatch(Func<TimeSpan> uptime) : IDisposable
{
    static readonly TimeSpan beat = TimeSpan.FromSeconds(.25), shortestSleep = TimeSpan.FromSeconds(3);

    readonly Lock gate = new();
    readonly ManualResetEventSlim ended = new(false, spinCount: 0);
    TimeSpan lastBeat = uptime();
    TimeSpan slept;

    /// <summary>Not a timer, which would wait for a free thread of the pool.</summary>
    public void Start() => new Thread(KeepBeating) { IsBackground = true, Name = nameof(SleepWatch) }.Start();

    /// <summary>Notes that the program runs now. A long gap since the last call was a sleep.</summary>
    public void Beat()
    {
        lock (gate)
        {
            var now = uptime();
            if (now - lastBeat > shortestSleep) slept += now - lastBeat;
            lastBeat = now;
        }
    }

    /// <summary>Before each frame: tells of a sleep since the last one.</summary>
    public void Report(SystemEvents system)
    {
        TimeSpan missed;
        lock (gate)
        {
            Beat(); // The game's thread may be the first to wake.
            missed = slept;
            slept = TimeSpan.Zero;
        }
        if (missed > TimeSpan.Zero) system.WakeUp(missed);
    }

    public void Dispose() => ended.Set();

    void KeepBeating()
    {
        while (!ended.Wait(beat)) Beat();
    }
}
