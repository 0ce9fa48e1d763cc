using Halden.InGameEvents;

namespace Server.Events;

/// <summary>Counts the game's days, by which all daily limits go. A day begins when the daily deals do.</summary>
public sealed class GameDays
{
    readonly RecurringEvent dailyDeals;

    public GameDays(EventCalendar calendar)
    {
        dailyDeals = calendar[InGameEventTypeEnum.DailyDeals];
        dailyDeals.SetBack += () => SetBack?.Invoke();
    }

    /// <summary>
    /// Raised when the computer's clock was ahead and has been put right. What is stored for later days was then used today.
    /// </summary>
    public event Action? SetBack;

    /// <summary>The day that players were last told of; the first day of the daily deals is day 0.</summary>
    public int Today => dailyDeals.Run.Number;
}
