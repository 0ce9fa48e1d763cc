/*
 * Shows the time left until a moment, rewriting the label only when the whole second changes.
 */
using Engine;
using Halden.Common;
using Halden.Services.Localization;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Views;

/// <summary>Counts down to a moment.</summary>
public sealed class TimerView : Widget, ITickable
{
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text timerLabel = Small("");
    double endRealTime;
    int shown = -1;

    public void SetTimer(DateTimeOffset endTime)
    {
        // The end is moved onto the real-time clock once, so later shifts of the UTC clock do not
        // alter the countdown.
        endRealTime = clock.Real + (endTime - clock.Utc).TotalSeconds;
        // The time left is never negative, so -1 forces the next Tick to write.
        shown = -1;
        Tick();
    }

    public void Tick()
    {
        double left = Math.Max(0, endRealTime - clock.Real);
        if (shown == (int)left) return;
        shown = (int)left;
        timerLabel.Value = Helper.GetTimeLocalizedFormat((float)left, localizationService);
    }

    protected override Component Build() => timerLabel;
}
