/*
 * Draws two golden rings that spread and fade while seven arrows rise and shrink away, all
 * computed anew from the elapsed part of the effect.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>A call to everyone around: rings run out, and arrows go up.</summary>
[Template("effect_beat")]
public sealed class Beat() : Effect(.6f)
{
    const float radius = 2.7f;
    static readonly Vector3 gold = Rgb(0xFFD45C);
    public static readonly Mesh Arrow = new Shape()
        .Plate(.14f, TeamGlow, (-.42f, -.24f), (0, .06f), (.42f, -.24f), (.42f, .1f), (0, .42f), (-.42f, .1f))
        .Mesh();

    protected override void Draw(Joint root, float part)
    {
        Lay(root, Bits.Ring, radius * Burst(part), gold, .8f * (1 - part));
        Lay(root, Bits.ThinRing, radius * .6f * Burst(part), gold, 1 - part);
        for (int i = 0; i < 7; i++)
        {
            // Each arrow starts .04 later than the one before: the first is done at part .77, the
            // last (1.3 - .24 = 1.06, cut to 1) just before the end. The sine makes the size zero
            // at both ends.
            float own = Math.Clamp(part * 1.3f - i * .04f, 0, 1);
            Put(root, Arrow, Around(i * Golden, .7f + .27f * i, .1f + .8f * own), .62f * MathF.Sin(own * MathF.PI), gold);
        }
    }
}
