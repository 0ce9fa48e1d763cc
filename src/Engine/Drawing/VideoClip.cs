using SkiaSharp;

namespace Engine;

/// <summary>A short silent film: an animated WebP or GIF file.</summary>
public sealed class VideoClip(SKCodec codec) : IDisposable
{
    const double usualFrameTime = .1;

    readonly double[] frameTimes = [.. codec.FrameInfo.Select(frame => frame.Duration > 0 ? frame.Duration / 1000d : usualFrameTime)];

    /// <summary>Null when the bytes are no picture.</summary>
    public static VideoClip? Read(byte[] bytes) => SKCodec.Create(SKData.CreateCopy(bytes)) is { } codec ? new(codec) : null;

    /// <summary>The clip begins again at its end.</summary>
    public int FrameAt(double seconds)
    {
        if (frameTimes.Length == 0) return 0;
        double left = seconds % frameTimes.Sum();
        int frame = 0;
        while (frame < frameTimes.Length - 1 && left >= frameTimes[frame]) left -= frameTimes[frame++];
        return frame;
    }

    public SKImage Decode(int frame)
    {
        using var pixels = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height));
        codec.GetPixels(pixels.Info, pixels.GetPixels(), new SKCodecOptions(frame));
        return SKImage.FromBitmap(pixels);
    }

    public void Dispose() => codec.Dispose();
}
