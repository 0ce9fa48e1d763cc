namespace Engine;

/// <summary>
/// Bits that are born at even intervals and live for a while; without an interval a single burst.
/// Each is a function of its age, so nothing is stored and a paused clock holds them still.
/// </summary>
public abstract class Particles(float life, float interval = float.PositiveInfinity) : Visual
{
    [ZInject] readonly Clock clock = null!;
    double start, stop = double.PositiveInfinity;

    public float Life => life;

    public void Play()
    {
        start = clock.Scaled;
        stop = double.PositiveInfinity;
    }

    /// <summary>No new ones are born; those in the air live out their time.</summary>
    public void Stop() => stop = Math.Min(stop, clock.Scaled);

    /// <param name="number">Which bit it is, to make it differ from the others.</param>
    protected abstract void Draw(Joint root, float age, int number);

    protected override void Enabled() => Play();

    protected internal sealed override void Draw(Joint root)
    {
        double now = clock.Scaled - start, end = Math.Min(now, stop - start);
        if (float.IsInfinity(interval))
        {
            if (now < life) Draw(root, (float)now, 0);
            return;
        }
        for (int number = Math.Max(0, (int)Math.Ceiling((now - life) / interval)); number * interval <= end; number++)
            Draw(root, (float)(now - number * interval), number);
    }
}
