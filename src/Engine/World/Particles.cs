namespace Engine;

/// <summary>
/// Draws one bit, or a whole burst, as a function of its age. Nothing is stored: a paused clock holds it still.
/// </summary>
/// <param name="number">Which bit it is, to make it differ from the others.</param>
public delegate void DrawParticle(Joint root, float age, int number);

/// <summary>Bits that are born at even intervals and live for a while; without an interval a single one.</summary>
public sealed class Particles(DrawParticle draw, float life, float interval = float.PositiveInfinity) : Visual
{
    [ZInject] readonly Clock clock = null!;
    double start, stop = double.PositiveInfinity;

    public float Life => life;
    public bool IsPlaying => clock.Scaled < stop;

    public void Play() => (start, stop) = (clock.Scaled, double.PositiveInfinity);

    /// <summary>No new ones are born; those in the air live out their time.</summary>
    public void Stop() => stop = Math.Min(stop, clock.Scaled);

    protected override void Enabled() => Play();

    protected internal override void Draw(Joint root)
    {
        double now = clock.Scaled - start, end = Math.Min(now, stop - start);
        if (float.IsInfinity(interval))
        {
            if (now < life) draw(root, (float)now, 0);
            return;
        }
        for (int number = Math.Max(0, (int)Math.Ceiling((now - life) / interval)); number * interval <= end; number++)
            draw(root, (float)(now - number * interval), number);
    }
}
