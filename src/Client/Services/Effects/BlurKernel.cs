namespace Halden.Services.Effects;

/// <summary>How far each kind of blur spreads a pixel.</summary>
public static class BlurKernel
{
    /// <summary>The standard deviation in pixels; 0 for a filter that is unknown.</summary>
    public static float Spread(BlurSettings.BlurFilter filter)
    {
        if (!Enum.IsDefined(filter)) return 0;
        if (filter >= BlurSettings.BlurFilter.Kawase2Pass)
        {
            // The first pass reads half a pixel to each side, every later one a whole pixel.
            int laterPasses = 1 + (filter - BlurSettings.BlurFilter.Kawase2Pass);
            return MathF.Sqrt(.5f + laterPasses);
        }
        var samples = Samples(7 + 2 * (int)filter);
        return samples.Length == 0 ? 0 : MathF.Sqrt(2 * samples.Sum(sample => sample.Weight * sample.Offset * sample.Offset));
    }

    /// <summary>One half of a Gaussian kernel from its middle outwards, each two pixels as one sample between them.</summary>
    public static (float Weight, float Offset)[] Samples(int size)
    {
        float[] half = [.. Weights(size).Take(size / 2 + 1).Reverse()];
        if (half.Length > 0) half[0] /= 2;
        var pairs = half.Chunk(2).Where(pair => pair.Length == 2);
        return [.. pairs.Select((pair, index) => (pair.Sum(), 2 * index + pair[1] / pair.Sum()))];
    }

    /// <summary>The narrowest bell, to two decimals, whose outermost weight still counts; empty when there is none.</summary>
    static float[] Weights(int size)
    {
        float least = .02f / size;
        double sigma = 1, step = 1;
        while (sigma <= 1000)
        {
            float[] weights = Bell(size, sigma);
            // A bell that is too narrow to reckon with gives no numbers at all.
            if (weights[0] <= least || float.IsNaN(weights[0])) sigma += step;
            else if (step <= .02) return weights;
            else
            {
                sigma -= step;
                step /= 10;
            }
        }
        return [];
    }

    static float[] Bell(int size, double sigma)
    {
        int middle = size / 2;
        float[] weights = [.. Enumerable.Range(-middle, size).Select(WeightAt)];
        float sum = weights.Sum();
        return [.. weights.Select(weight => weight / sum)];

        float WeightAt(int x) => (float)Math.Sqrt(Math.Exp(-(x * x + middle * middle) / (2 * sigma * sigma)) / (2 * Math.PI * sigma * sigma));
    }
}
