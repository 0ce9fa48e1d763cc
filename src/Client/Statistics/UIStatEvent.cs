/*
 * Sends one ui_flow event for each step of the player, with the window, the reason and the time
 * since the step before. SendWindow and SendElement both start from FillWindowData, which also
 * moves the time mark, so call it once for each event.
 */
using Engine;

namespace Halden.Statistics;

public enum UIReasonEnum
{
    WindowOpen = 0,
    UserTap = 1,
    UserScroll = 2,
}

/// <summary>Reports what players do in windows, and how long each step took them.</summary>
public sealed class UIStatEvent(IMarloStatService statistics, Clock clock) : BaseStatEvent(statistics), IDefaultBindGlobal
{
    /// <summary>
    /// The time of the last step in any window; null before the first.
    /// </summary>
    double? previous;

    public override StatEventTypeEnum statType => StatEventTypeEnum.ui_flow;

    public void SendWindow(UIReasonEnum reason, string windowId) => FillWindowData(reason, windowId).Send();

    public void SendElement(UIReasonEnum reason, string windowId, string elementName, string? elementMeta = null)
    {
        var statistic = FillWindowData(reason, windowId).SetString("ui_element_name", elementName);
        // Most elements may do without it, so it is skipped here before SetString would log an
        // error.
        if (!string.IsNullOrEmpty(elementMeta)) statistic.SetString("ui_element_meta", elementMeta);
        statistic.Send();
    }

    MarloStatEventWrapper FillWindowData(UIReasonEnum reason, string windowId)
    {
        // Checked before the mark moves, so a refused call does not shorten the time of the next
        // step.
        if (string.IsNullOrEmpty(windowId)) throw new ArgumentException("windowId can't be empty");
        // The first step counts as 0. After one at 10 seconds, a step at 12.5 reports 2500
        // milliseconds.
        double passed = clock.Real - (previous ?? clock.Real);
        previous = clock.Real;
        return CrateEventWrapper()
            .SetString("ui_window_id", windowId).SetReason(reason.ToString()).SetLong("time_to_action", (long)(passed * 1000));
    }
}
