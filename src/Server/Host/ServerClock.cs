using Microsoft.Data.Sqlite;

namespace Server.Host;

/// <summary>
/// The date by which the whole server goes. The computer's clock may be wrong for a start or two, as when its battery is
/// empty, and a wrong date would end what players have, or pay it again. So that clock is believed when it goes on from the
/// last moment that the server knows. Otherwise the server's time goes on from that moment, at the clock's pace.
/// </summary>
public sealed class ServerClock : TimeProvider
{
    /// <summary>No clock that shows an earlier date is right.</summary>
    static readonly DateTimeOffset firstDay = new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>A date further ahead is taken for wrong: hardly anybody stays away for so long.</summary>
    static readonly TimeSpan longestAbsence = TimeSpan.FromDays(183);

    /// <summary>A clock that is set back by no more is followed: it was corrected, and nothing ends by that.</summary>
    static readonly TimeSpan longestCorrection = TimeSpan.FromHours(2);

    /// <summary>A clock that has gone on for so long from a date that was not believed is right after all.</summary>
    static readonly TimeSpan probation = TimeSpan.FromDays(7);

    static readonly TimeSpan savePeriod = TimeSpan.FromMinutes(1);

    readonly TimeProvider computer;
    readonly Database database;
    Moment last, saved;

    public ServerClock(TimeProvider computer, Database database)
    {
        this.computer = computer;
        this.database = database;
        // A database that is older than this table knows at least when its last day began.
        bool knowsDays = database.Query("select name from sqlite_master where name = 'events'", row => row.GetString(0)).Count > 0;
        string lastDay = knowsDays ? "(select coalesce(max(settled_at), 0) from events where name = 'daily_deals')" : "0";
        database.Prepare("clock",
            "create table clock (time integer not null, computer integer not null, first_seen integer not null)",
            $"insert into clock values ({lastDay}, {lastDay}, {lastDay})",
            "create table clock_leaps (begins integer not null, ends integer not null)");
        last = saved = database.Query("select * from clock", Read).Single();
        var now = computer.GetUtcNow();
        if (last.Time - now > longestCorrection && WasLeftOut(now)) last = new(now, now, now);
    }

    public override TimeZoneInfo LocalTimeZone => computer.LocalTimeZone;
    public override long TimestampFrequency => computer.TimestampFrequency;
    public override long GetTimestamp() => computer.GetTimestamp();

    public override DateTimeOffset GetUtcNow()
    {
        last = last.GoOn(computer.GetUtcNow());
        return last.Time;
    }

    /// <summary>By how much the server's time is ahead of the computer's clock; negative when it is behind.</summary>
    internal TimeSpan GetLead()
    {
        GetUtcNow();
        return last.Lead;
    }

    /// <summary>
    /// When something ends for which an end is stored. A clock that was ahead for a while may have carried the server's time
    /// past that end, or may have written it. The result is not to be stored, since the present date may be the wrong one.
    /// </summary>
    /// <param name="stored">In Unix seconds, as the result.</param>
    /// <param name="longest">Seconds that such a thing lasts.</param>
    public long ReadEnd(long stored, double longest)
    {
        var lead = GetLead();
        // With a greater lead it is the computer's clock that is wrong: the server's time can't have been carried so far ahead.
        bool mayBeAhead = lead > TimeSpan.Zero && lead <= longestAbsence;
        double end = stored + (mayBeAhead ? lead.TotalSeconds : 0);
        return (long)Math.Min(end, last.Time.ToUnixTimeSeconds() + longest);
    }

    /// <summary>To be called often: it stores the last moment once a minute, and after each leap of either time.</summary>
    internal void Save()
    {
        if ((GetUtcNow() - saved.Time).Duration() < savePeriod && last.Lead == saved.Lead) return;
        if (saved.Time >= firstDay && last.Time - saved.Time > longestCorrection)
            database.Execute("insert into clock_leaps values (?1, ?2)", saved.Time.ToUnixTimeSeconds(), last.Time.ToUnixTimeSeconds());
        // What lies ahead again is not left out.
        if (last.Time < saved.Time)
            database.Execute("delete from clock_leaps where begins >= ?1; update clock_leaps set ends = min(ends, ?1)", last.Time.ToUnixTimeSeconds());
        saved = last;
        database.Execute("update clock set time = ?1, computer = ?2, first_seen = ?3",
            last.Time.ToUnixTimeSeconds(), last.Computer.ToUnixTimeSeconds(), last.FirstSeen.ToUnixTimeSeconds());
    }

    /// <summary>
    /// True for a date over which the server's time has leapt in its last week. The clock was ahead since then, as when
    /// somebody has set the date by hand, and is right again. He may have tried several dates, each further ahead, so the last
    /// few leaps count in any case.
    /// </summary>
    bool WasLeftOut(DateTimeOffset date) => database.Query("""
        select 1 from clock_leaps
        where begins <= ?2 and ends > ?1 and (ends >= ?3 or rowid > (select max(rowid) from clock_leaps) - 5)
        """, _ => true,
        date.ToUnixTimeSeconds(), (date + longestCorrection).ToUnixTimeSeconds(), (last.Time - probation).ToUnixTimeSeconds()).Count > 0;

    static Moment Read(SqliteDataReader row)
    {
        return new(Date(0), Date(1), Date(2));

        DateTimeOffset Date(int column) => DateTimeOffset.FromUnixTimeSeconds(row.GetInt64(column));
    }

    /// <param name="Time">The server's.</param>
    /// <param name="Computer">What the computer's clock showed then.</param>
    /// <param name="FirstSeen">The first of that clock's dates that were not believed; the last one while it is believed.</param>
    readonly record struct Moment(DateTimeOffset Time, DateTimeOffset Computer, DateTimeOffset FirstSeen)
    {
        public TimeSpan Lead => Time - Computer;

        /// <summary>
        /// A clock that is not believed is followed ahead and back, as long as it shows no date before the first of these.
        /// If only its leaps ahead counted, one at each start would carry the server's time away.
        /// </summary>
        public Moment GoOn(DateTimeOffset computer)
        {
            bool goesOn = computer >= FirstSeen && computer - Computer <= longestAbsence;
            var firstSeen = goesOn ? FirstSeen : computer;
            if (IsBelieved(computer, firstSeen)) return new(computer, computer, computer);
            return new(goesOn ? computer + Lead : Time, computer, firstSeen);
        }

        bool IsBelieved(DateTimeOffset computer, DateTimeOffset firstSeen)
        {
            if (Time < firstDay) return true; // The server has never known a right date.
            if (computer < firstDay) return false;
            return (computer >= Time - longestCorrection && computer - Time <= longestAbsence) || computer - firstSeen >= probation;
        }
    }
}
