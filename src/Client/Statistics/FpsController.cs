/*
 * Tick counts frames and, once more than half a second of real time has passed, divides them by
 * the seconds and starts again: 40 frames in 0.625 seconds give 64.
 */
using Engine;

namespace Halden.Statistics;

/// <summary>Counts frames in stretches of half a second.</summary>
public sealed class FpsController : ITickable, IDefaultBindGlobal
{
    const double shortest = .5;

    [ZInject] readonly Clock clock = null!;
    int frames;
    double lastInterval;

    public int AverageFps { get; private set; }
    /// <summary>
    /// Judges by the last frame alone. The cap keeps a very short delta from giving a number above
    /// 32767.
    /// </summary>
    public int GetFps() => (int)Math.Min(short.MaxValue, 1 / clock.UnscaledDelta);

    public void Tick()
    {
        frames++;
        double span = clock.Real - lastInterval;
        if (span <= shortest) return;
        AverageFps = (int)(frames / span);
        frames = 0;
        lastInterval = clock.Real;
    }
}
