using Engine.Synthesis;

namespace Engine;

/// <summary>A named effect with its takes, and when it was last heard.</summary>
sealed class Sound(Family family, Effect effect)
{
    volatile short[][]? takes;
    long due;
    int last;

    public Family Family => family;
    public bool Yields => effect.Yields;
    public bool Ducks => family.Ducks && effect.Ducks;

    public void Record() => takes = [.. Enumerable.Range(0, family.Takes).Select(take => effect.Record(family.Loudness, take).ToSamples())];

    /// <summary>Another take than the last one. None while the sound is not recorded yet or has only just begun.</summary>
    /// <param name="now">In frames.</param>
    public Voice? Start(long now, float pan)
    {
        if (takes == null || now < due) return null;
        due = now + (int)(effect.Pause * Recording.Rate);
        if (takes.Length > 1) last = (last + 1 + Random.Shared.Next(takes.Length - 1)) % takes.Length;
        return new(takes[last], 1 + family.Stray * (2 * Random.Shared.NextSingle() - 1), pan);
    }
}
