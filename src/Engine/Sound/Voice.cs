using Engine.Synthesis;

namespace Engine;

/// <summary>A recording while it is heard. All lengths are frames: one sample for each ear.</summary>
/// <param name="samples">Left and right in turn.</param>
/// <param name="rounds">0 plays it for ever.</param>
sealed class Voice(short[] samples, float pitch = 1, float pan = 0, int rounds = 1)
{
    readonly float left = Math.Min(1, 1 - pan), right = Math.Min(1, 1 + pan);
    double position;
    float strength = 1, fading;
    int round, untilFading;

    /// <summary>What this voice waits before it begins, and how long it is silent after its last round.</summary>
    public int Wait { get; set; }
    public int Rest { get; init; }

    public bool IsOver { get; private set; }
    public int Bar { get; init; } = 1;
    public int UntilNextBar => IsOver ? 0 : Bar - (int)position % Bar;
    public bool IsNew => position < .05 * Recording.Rate;
    public bool IsFading => fading > 0;

    public void FadeOut(float seconds, int after = 0)
    {
        fading = 1 / (seconds * Recording.Rate);
        untilFading = after;
        IsOver = Wait > 0;
    }

    /// <summary>Adds what is heard to the sound of the others, at a volume that moves from one value to another.</summary>
    public void Mix(Span<float> stereo, float volume, float volumeAfter)
    {
        float change = (volumeAfter - volume) / (stereo.Length / 2);
        for (int i = 0; i < stereo.Length && !IsOver; i += 2, volume += change)
        {
            if (Wait > 0)
            {
                Wait--;
                IsOver = Wait == 0 && round == rounds && rounds > 0;
                continue;
            }
            int at = 2 * (int)position, next = at + 2 < samples.Length ? at + 2 : 0;
            float part = (float)(position - (int)position), gain = volume * strength / short.MaxValue;
            stereo[i] += gain * left * float.Lerp(samples[at], samples[next], part);
            stereo[i + 1] += gain * right * float.Lerp(samples[at + 1], samples[next + 1], part);
            Advance();
        }
    }

    void Advance()
    {
        if (untilFading > 0) untilFading--;
        else strength -= fading;
        IsOver = strength <= 0;
        position += pitch;
        if (position < samples.Length / 2) return;
        position -= samples.Length / 2;
        if (++round != rounds) return;
        Wait = Rest;
        IsOver = Rest == 0;
    }
}
