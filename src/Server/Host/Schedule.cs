namespace Server.Host;

/// <summary>What the game's logic does later, each in a turn of its own.</summary>
public sealed class Schedule(TimeProvider time, Turns turns, Action<Exception> failed)
{
    readonly PriorityQueue<Appointment, long> appointments = new();

    /// <summary>Runs once; disposing the result calls it off.</summary>
    public IDisposable After(TimeSpan delay, Action logic) => Add(new(logic, null), delay);

    /// <summary>Runs again and again; a late server catches up.</summary>
    public IDisposable Every(TimeSpan period, Action logic) => Add(new(logic, period), period);

    /// <summary>
    /// Stores something right after the running turn. When that fails, as on a full disk, the turn still stands, since
    /// a battle can't be undone. Clients hear of the turn only afterwards.
    /// </summary>
    /// <param name="save">Tells clients nothing.</param>
    /// <param name="ended">Gets null, or why nothing was stored.</param>
    public void Save(Action save, Action<Exception?> ended) => turns.Save(save, ended);

    internal void Run()
    {
        long now = time.GetTimestamp(); // What becomes due meanwhile waits, else a server that can't keep up would never answer.
        while (appointments.TryPeek(out var next, out long due) && due <= now)
        {
            appointments.Dequeue();
            if (next.IsOff) continue;
            if (next.Period is { } period) appointments.Enqueue(next, due + Ticks(period));
            try
            {
                turns.Run(next.Logic);
            }
            catch (Exception error)
            {
                failed(error);
            }
        }
    }

    Appointment Add(Appointment appointment, TimeSpan delay)
    {
        appointments.Enqueue(appointment, time.GetTimestamp() + Ticks(delay));
        return appointment;
    }

    long Ticks(TimeSpan span) => (long)(span.TotalSeconds * time.TimestampFrequency);

    sealed record Appointment(Action Logic, TimeSpan? Period) : IDisposable
    {
        public bool IsOff { get; private set; }
        public void Dispose() => IsOff = true;
    }
}
