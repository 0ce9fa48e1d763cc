namespace Server.Host;

/// <summary>
/// The date by which the whole server goes: that of the computer, ahead and back. Only a date that can't be right is not followed,
/// as when the computer's battery is empty. Then time goes on from the last event that has begun or ended.
/// </summary>
public sealed class ServerClock : TimeProvider
{
    readonly TimeProvider computer;
    DateTimeOffset last;
    long lastTimestamp;

    public ServerClock(TimeProvider computer, Database database)
    {
        this.computer = computer;
        lastTimestamp = GetTimestamp();
        bool knowsEvents = database.Query("select 1 from sqlite_master where name = 'events'", _ => true).Count > 0;
        string lastEvent = knowsEvents ? "select coalesce(max(settled_at), 0) from events" : "select 0";
        last = database.Query(lastEvent, row => DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(0))).Single();
    }

    public override TimeZoneInfo LocalTimeZone => computer.LocalTimeZone;
    public override long TimestampFrequency => computer.TimestampFrequency;
    public override long GetTimestamp() => computer.GetTimestamp();

    public override DateTimeOffset GetUtcNow()
    {
        var now = computer.GetUtcNow();
        if (now.Year is < 2025 or > 2099) now = last + GetElapsedTime(lastTimestamp);
        last = now;
        lastTimestamp = GetTimestamp();
        return now;
    }

    /// <summary>By how much the server's time is ahead of the computer's clock.</summary>
    internal TimeSpan GetLead() => GetUtcNow() - computer.GetUtcNow();
}
