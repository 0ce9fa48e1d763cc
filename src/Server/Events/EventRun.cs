namespace Server.Events;

/// <summary>The run of an event that goes on or, while the event rests, its last one.</summary>
/// <param name="Number">Counts from 0 at the event's first start.</param>
/// <param name="Next">When the following run begins.</param>
public sealed record EventRun(int Number, bool IsActive, DateTimeOffset End, DateTimeOffset Next)
{
    /// <summary>The number of the last run that is over.</summary>
    public int LastEnded => IsActive ? Number - 1 : Number;

    /// <summary>When the event ends or begins next.</summary>
    public DateTimeOffset NextChange => IsActive ? End : Next;
}
