/*
 * Tints disc and ring with the side colour of the root's look and sends fourteen sparks up a
 * spiral, all worked out from part.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>A tower changes hands: its new owner's colours run out and up.</summary>
[Template("effect_capture")]
public sealed class Capture() : Effect(1)
{
    protected override void Draw(Joint root, float part)
    {
        var side = root.Look.Side;
        Lay(root, Bits.Disc, 1.4f * Burst(part), side, .5f * (1 - part));
        Lay(root, Bits.Ring, 1.4f * Burst(part), Vector3.Lerp(side, Vector3.One, .5f), 1 - part);
        for (int i = 0; i < 14; i++)
        {
            // Each spark starts .02 after the one before; the factor 1.3 lets the last, .26
            // behind, still finish at part .97.
            float own = Math.Clamp(part * 1.3f - i * .02f, 0, 1);
            Put(root, Bits.Spark, Around(i * Golden, .45f + .2f * own, .1f + 1.5f * own), .3f * MathF.Sin(own * MathF.PI), i % 3 == 0 ? Vector3.One : side, i);
        }
    }
}
