using System.Runtime.Intrinsics;

namespace Engine.Synthesis;

/// <summary>The wooden room in which the toys stand: eight echoes that feed each other and grow duller each time.</summary>
sealed class Room
{
    const int Memory = 8192;

    readonly float[] past = new float[Memory * 8];
    readonly int[] delays;
    readonly Vector256<float> keep;
    Vector256<float> echoes;
    float bass;
    int now;

    /// <summary>The room falls silent after so many seconds. The longer it rings, the farther off are its walls.</summary>
    public Room(float seconds)
    {
        delays = [.. new[] { 3834, 1512, 3389, 2009, 2510, 1500, 3443, 3270 }.Select(delay => (int)(delay * seconds))];
        keep = Vector256.Create<float>([.. delays.Select(delay => Tone.Decay(seconds, delay))]);
    }

    /// <summary>Adds to the samples what the room answers. Bass stays dry.</summary>
    public void Answer(Span<(float Left, float Right)> samples, float volume)
    {
        Span<float> heard = stackalloc float[8];
        foreach (ref var sample in samples)
        {
            float input = (sample.Left + sample.Right) / 4;
            bass += .03f * (input - bass);
            for (int i = 0; i < heard.Length; i++) heard[i] = past[(now - delays[i] & Memory - 1) * 8 + i];
            echoes += .5f * (keep * Vector256.Create<float>(heard) - echoes);
            float left = Vector128.Sum(echoes.GetLower()), right = Vector128.Sum(echoes.GetUpper());
            (echoes + Vector256.Create(input - bass - (left + right) / 4)).CopyTo(past, (now++ & Memory - 1) * 8);
            sample = (sample.Left + volume * left, sample.Right + volume * right);
        }
    }
}
