namespace Engine.Synthesis;

/// <summary>How a thing sounds: partials that ring once it is struck, plucked or blown, and the noises that it makes.</summary>
record Tone
{
    /// <summary>Pitches and filters are steered once in so many samples.</summary>
    public const int Step = 64;

    /// <summary>For each partial: multiple of the pitch, strength, seconds until it has died away (0: it lasts).</summary>
    public float[][] Partials { get; init; } = [];
    public Noise[] Noises { get; init; } = [];

    /// <summary>Seconds to swell at the start and to fade once the note is released.</summary>
    public float Attack { get; init; } = .001f;
    public float Release { get; init; } = .03f;

    /// <summary>Semitones off the pitch at first, seconds until the pitch is reached.</summary>
    public float[] Slide { get; init; } = [0, 1];

    /// <summary>Swings in a second, semitones to either side.</summary>
    public float[] Vibrato { get; init; } = [0, 0];

    /// <summary>Decibels, and pan from -1 (left) to 1 (right).</summary>
    public float Volume { get; init; }
    public float Pan { get; init; }

    /// <summary>One note, released after so many seconds; with a length of 0 it rings out.</summary>
    public float[] Play(float pitch, float length, Random random)
    {
        if (length == 0) length = Partials.Select(partial => partial[2]).Concat(Noises.Select(noise => noise.Fade)).Max();
        float[] pitches = [.. Enumerable.Range(0, Steps(length + Release)).Select(step => pitch * Pitch.Interval(Bend(step * Step)))];
        float[] sound = new float[pitches.Length * Step];
        foreach (float[] partial in Partials.Where(partial => partial[0] * pitch < Recording.Rate / 2))
            Ring(sound, pitches, partial[0], partial[1] * (.85f + .3f * random.NextSingle()), partial[2]);
        foreach (var noise in Noises) noise.Blow(sound, random);
        Shape(sound, length);
        return sound;
    }

    float Bend(int sample) =>
        Slide[0] * Decay(Slide[1], sample) + Vibrato[1] * MathF.Sin(MathF.Tau * Vibrato[0] * sample / Recording.Rate);

    /// <summary>A partial is a point that circles round the origin and draws nearer to it.</summary>
    static void Ring(Span<float> sound, float[] pitches, float multiple, float strength, float fade)
    {
        int steps = fade == 0 ? pitches.Length : Math.Min(pitches.Length, Steps(fade));
        float x = strength, y = 0, shrink = Decay(fade, 1);
        for (int step = 0; step < steps; step++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * multiple * pitches[step] / Recording.Rate);
            foreach (ref float sample in sound.Slice(step * Step, Step))
            {
                (x, y) = (shrink * (x * cos - y * sin), shrink * (x * sin + y * cos));
                sample += y;
            }
        }
    }

    void Shape(Span<float> sound, float length)
    {
        int attack = (int)(Attack * Recording.Rate), release = (int)(length * Recording.Rate);
        for (int i = 0; i < Math.Min(attack, sound.Length); i++) sound[i] *= (float)i / attack;
        for (int i = release; i < sound.Length; i++) sound[i] *= MathF.Pow((float)(sound.Length - i) / (sound.Length - release), 2);
    }

    public static int Steps(float seconds) => 1 + (int)(seconds * Recording.Rate / Step);

    /// <summary>What is left after so many samples of something that falls to a thousandth in so many seconds.</summary>
    public static float Decay(float fade, int samples) => fade == 0 ? 1 : MathF.Exp(-6.9f * samples / (fade * Recording.Rate));
}
