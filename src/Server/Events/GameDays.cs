using Halden.InGameEvents;

namespace Server.Events;

/// <summary>Counts the game's days, by which all daily limits go. A day begins when the daily deals do.</summary>
public sealed class GameDays(EventCalendar calendar)
{
    /// <summary>The day that players were last told of; the first day of the daily deals is day 0.</summary>
    public int Today => calendar[InGameEventTypeEnum.DailyDeals].Run.Number;
}
