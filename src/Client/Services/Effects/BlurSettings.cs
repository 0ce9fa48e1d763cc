/*
 * Holds the choices by which ImageEffects blurs its backdrop; the filter also sets the spread of
 * its bloom.
 */
using SkiaSharp;

namespace Halden.Services.Effects;

public sealed class BlurSettings
{
    public enum BlurFilter
    {
        /// <summary>
        /// BlurKernel reckons the size as 7 + 2 * value, so Gaussian11x11, value 2, gives 11.
        /// </summary>
        Gaussian7x7,
        Gaussian9x9,
        Gaussian11x11,
        Gaussian13x13,
        Gaussian15x15,
        Gaussian17x17,
        /// <summary>
        /// BlurKernel counts passes from here, so order matters.
        /// </summary>
        Kawase2Pass,
        Kawase3Pass,
        Kawase4Pass,
    }

    /// <summary>The value is the divisor of the size.</summary>
    public enum BlurDownsample
    {
        Downsample2x2 = 2,
        Downsample4x4 = 4,
        Downsample8x8 = 8,
        Downsample16x16 = 16,
    }

    public BlurFilter blurFilter = BlurFilter.Gaussian11x11;
    public SKColor blurTint = SKColors.White;
    public BlurDownsample blurDownsample = BlurDownsample.Downsample4x4;
}
