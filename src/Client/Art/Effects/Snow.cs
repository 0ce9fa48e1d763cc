/*
 * Spreads a cold disc and ring, flashes a star and lets 22 flakes sink, each placed from its index
 * and part. Flake is built once and also drawn by ChillMark.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>A snow globe breaks: a cold wave runs out and flakes sink over all it has reached.</summary>
[Template("effect_snow")]
public sealed class Snow() : Effect(1.5f)
{
    const float radius = 2.2f;
    static readonly Vector3 ice = Rgb(0x9FE0FF), white = Vector3.One;
    public static readonly Mesh Flake = MakeFlake();

    protected override void Draw(Joint root, float part)
    {
        float spread = Burst(Math.Min(part * 1.8f, 1));
        Lay(root, Bits.Disc, radius * spread, ice, .75f * (1 - part * part), 0);
        Lay(root, Bits.ThinRing, radius * spread, white, 1 - part);
        if (part < .25f) Put(root, Bits.Star, new(0, .3f, 0), 1.1f * (1 - 4 * part), white, .3f);
        for (int i = 0; i < 22; i++)
        {
            // The square root spreads flakes evenly over the area instead of crowding the middle.
            // Those farther out wait for the wave: the outermost starts near part .24 and lands
            // near .87.
            float far = radius * MathF.Sqrt((i + .5f) / 22), own = Math.Clamp(part * 1.6f - far * .18f, 0, 1);
            var at = Around(i * Golden + 40 * own, far, 1.3f * (1 - own) + .05f);
            Put(root, Flake, at, .42f * MathF.Sin(own * MathF.PI), i % 3 == 0 ? ice : white, i + own * 3);
        }
    }

    static Mesh MakeFlake()
    {
        var flake = new Shape();
        // Three crossed bars, 60 degrees apart, make six points.
        for (int i = 0; i < 3; i++) flake.At(yaw: i * 60).Box(.22f, .12f, 1, TeamGlow);
        return flake.Mesh(false);
    }
}
