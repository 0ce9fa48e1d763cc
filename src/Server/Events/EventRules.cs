/*
 * Works out from a fixed timetable which run a given moment belongs to.
 */
using System.Globalization;
using Quillfen.Stratum.Data;

namespace Server.Events;

/// <summary>When an event runs, again and again.</summary>
public sealed class EventRules : IData
{
    [DataName("first_start")] public string firstStart = "";
    [DataName("runs_hours")] public double runs;
    [DataName("every_hours")] public double every;

    DateTimeOffset FirstStart => DateTimeOffset.Parse(firstStart, CultureInfo.InvariantCulture);

    public EventRun At(DateTimeOffset now)
    {
        // With 24 hours between starts and runs of 20, hour 70 falls in run 2: it ended at hour
        // 68, and the next begins at 72.
        int number = (int)Math.Floor((now - FirstStart).TotalHours / every);
        var start = FirstStart.AddHours(number * every);
        var end = start.AddHours(runs);
        return new(number, now < end, end, start.AddHours(every));
    }
}
