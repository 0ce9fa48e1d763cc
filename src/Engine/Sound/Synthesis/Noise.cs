/*
 * Adds a fading burst of noise to a sound by reading one shared second of random samples from a
 * random place and passing it through two equal band filters in a row.
 */
namespace Engine.Synthesis;

/// <summary>Noise in a band that moves from one frequency to another while it fades. Width is a share of the frequency.</summary>
record Noise(float Volume, float From, float To, float Fade, float Width = 1)
{
    /// <summary>
    /// Repeat hands out the same generator each time, so the samples differ, while the fixed seed
    /// gives the same second in every run.
    /// </summary>
    static readonly float[] hiss = [.. Enumerable.Repeat(new Random(1), Recording.Rate).Select(random => 2 * random.NextSingle() - 1)];

    public void Blow(Span<float> sound, Random random)
    {
        Filter once = default, twice = default;
        float strength = 1, shrink = Tone.Decay(Fade, 1);
        int at = random.Next(hiss.Length), steps = Math.Min(sound.Length / Tone.Step, Tone.Steps(Fade));
        for (int step = 0; step < steps; step++)
        {
            // The middle moves by equal ratios: from 400 to 100 it is 200 halfway. A narrower band
            // lets less through, so a quarter of the width doubles the factor.
            float middle = From * MathF.Pow(To / From, (float)step / steps), even = Volume * MathF.Sqrt(Recording.Rate / (middle * Width));
            once.Tune(middle, Width);
            twice.Tune(middle, Width);
            foreach (ref float sample in sound.Slice(step * Tone.Step, Tone.Step))
            {
                sample += even * strength * twice.Pass(once.Pass(hiss[at++ % hiss.Length]));
                strength *= shrink;
            }
        }
    }

    /// <summary>Lets a band of frequencies through.</summary>
    struct Filter
    {
        float width, open, gain, first, second;

        /// <summary>
        /// Leaves first and second alone, so the filter runs on smoothly between steps.
        /// </summary>
        public void Tune(float hertz, float width)
        {
            this.width = width;
            open = MathF.Tan(MathF.PI * hertz / Recording.Rate);
            gain = 1 / (1 + open * (open + width));
        }

        public float Pass(float input)
        {
            float band = gain * (first + open * (input - second)), low = second + open * band;
            (first, second) = (2 * band - first, 2 * low - second);
            // Without this factor the peak would be 1 / width; with it the middle frequency passes
            // at its own strength.
            return width * band;
        }
    }
}
