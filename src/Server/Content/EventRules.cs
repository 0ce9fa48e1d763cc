using System.Globalization;
using Quillfen.Stratum.Data;

namespace Server.Content;

/// <summary>When an event runs, again and again.</summary>
public sealed class EventRules : IData
{
    [DataName("first_start")] public string firstStart = "";
    [DataName("runs_hours")] public double runs;
    [DataName("every_hours")] public double every;

    /// <summary>The end of the current run, or of the last one, and the beginning of the next.</summary>
    public (bool IsActive, DateTimeOffset End, DateTimeOffset Next) At(DateTimeOffset now)
    {
        var first = DateTimeOffset.Parse(firstStart, CultureInfo.InvariantCulture);
        var start = first.AddHours(Math.Floor((now - first).TotalHours / every) * every);
        var end = start.AddHours(runs);
        return (now < end, end, start.AddHours(every));
    }
}
