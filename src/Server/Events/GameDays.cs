using System.Globalization;
using Server.Content;

namespace Server.Events;

/// <summary>Counts the game's days, by which all daily limits go. A day begins when the daily deals do.</summary>
public sealed class GameDays(TimeProvider time, GameContent content)
{
    readonly DateTimeOffset first =
        DateTimeOffset.Parse(content.Section<string>("events/daily_deals/first_start"), CultureInfo.InvariantCulture);

    /// <summary>The first day of the daily deals is day 0.</summary>
    public int Today => (int)Math.Floor((time.GetUtcNow() - first).TotalDays);
}
