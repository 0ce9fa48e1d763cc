using Engine;

namespace Halden.Ui.Dialogs;

/// <summary>Safe once some milliseconds have passed since a start, and from then on for ever.</summary>
public sealed class SafeTimeCounter(double safeTime)
{
    double? start;

    static double Now => Loop.Current.Clock.Unscaled * 1000;

    public bool IsSafe => field = field || Now - start > safeTime;
    public int? MillisecondsTillSafe => start == null ? null : (int)Math.Max(0, start.Value + safeTime - Now);

    public void Start() => start = Now;
}
