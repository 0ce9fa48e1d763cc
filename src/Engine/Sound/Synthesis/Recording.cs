namespace Engine.Synthesis;

/// <summary>Strikes mixed in stereo. What rings on after the end is heard at the start, so that music can loop.</summary>
sealed class Recording
{
    public const int Rate = 44100;

    (float Left, float Right)[] samples;

    public Recording(IEnumerable<Strike> strikes, float seconds)
    {
        samples = new (float, float)[(int)(seconds * Rate)];
        foreach (var strike in strikes) Mix(strike);
    }

    void Mix(Strike strike)
    {
        var (right, left) = MathF.SinCos((strike.Pan + 1) * MathF.PI / 4);
        float gain = Gain(strike.Volume);
        int at = (int)(strike.At * Rate);
        foreach (float sound in strike.Sound)
        {
            samples[at].Left += gain * left * sound;
            samples[at].Right += gain * right * sound;
            if (++at == samples.Length) at = 0;
        }
    }

    public Recording Place(Room room, float volume)
    {
        room.Answer(samples, volume);
        return this;
    }

    /// <summary>Brings the loudest stretch of so many seconds to a level in decibels. Peaks bend softly and stay below full scale.</summary>
    public Recording Level(float decibels, float stretch)
    {
        const float knee = .6f, above = .3f;
        float gain = Gain(decibels - Loudness(stretch));
        float Bend(float x) => Math.Abs(x) < knee ? x : MathF.CopySign(knee + above * MathF.Tanh((Math.Abs(x) - knee) / above), x);
        foreach (ref var sample in samples.AsSpan()) sample = (Bend(gain * sample.Left), Bend(gain * sample.Right));
        return this;
    }

    /// <summary>Cuts the silence at the end.</summary>
    public Recording Trim()
    {
        const float silence = .0001f;
        samples = samples[..Math.Max(1, 1 + Array.FindLastIndex(samples, sample => Math.Abs(sample.Left) + Math.Abs(sample.Right) > silence))];
        return this;
    }

    /// <summary>Decibels of the loudest stretch, heard as the ear does: bass counts less.</summary>
    float Loudness(float stretch)
    {
        float[] energy = new float[samples.Length];
        int length = (int)(stretch * Rate);
        float bass = 0;
        double sum = 0, most = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float sound = samples[i].Left + samples[i].Right;
            bass += .02f * (sound - bass);
            energy[i] = (sound - bass) * (sound - bass) / 2;
            sum += energy[i] - (i < length ? 0 : energy[i - length]);
            most = Math.Max(most, sum);
        }
        return 10 * MathF.Log10((float)most / length);
    }

    /// <summary>Left and right in turn.</summary>
    public short[] ToSamples()
    {
        short[] result = new short[2 * samples.Length];
        for (int i = 0; i < samples.Length; i++)
        {
            result[2 * i] = (short)(samples[i].Left * short.MaxValue);
            result[2 * i + 1] = (short)(samples[i].Right * short.MaxValue);
        }
        return result;
    }

    static float Gain(float decibels) => MathF.Pow(10, decibels / 20);
}
