namespace Engine;

/// <summary>
/// Draws less on a machine that is too slow. First what moves loses its smooth edges. If frames still take twice as
/// long as they may, the rest loses them and the outlines go, then the shadows. With time to spare all this returns,
/// but what has to go again then stays away, so that nothing flickers.
/// </summary>
sealed class Quality
{
    const int all = 3, trial = 20, rest = 300;
    int given, lost, frames;
    double mean;
    bool returned;

    public int Samples => given < 1 ? 4 : 1;
    /// <summary>Samples per pixel for the parts of the world that keep still.</summary>
    public int StillSamples => given < 2 ? 4 : 1;
    public bool HasOutlines => given < 2;
    public bool HasShadows => given < 3;

    /// <param name="seconds">What drawing a frame took.</param>
    /// <param name="limit">What it may take.</param>
    public void Note(double seconds, double limit)
    {
        mean += (seconds - mean) / 10;
        if (++frames < trial) return;
        if (mean > (given == 0 ? limit : 2 * limit) && given < all)
        {
            if (returned) lost = given + 1;
            given = given + 1;
            frames = 0;
            returned = false;
        }
        else if (frames > rest && mean < limit / 3 && given > lost)
        {
            given = given - 1;
            frames = 0;
            returned = true;
        }
    }
}
