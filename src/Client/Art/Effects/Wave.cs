/*
 * Draws a gold disc and ring that widen together, with 28 shards and puffs on their rim, all
 * computed anew from part.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>A nexus strikes back: a wave runs outwards through the ground.</summary>
[Template("effect_wave")]
public sealed class Wave() : Effect(1.2f)
{
    const float radius = 4.4f;
    static readonly Vector3 gold = Rgb(0xFFD45C), earth = Rgb(0xB98A5A);

    protected override void Draw(Joint root, float part)
    {
        float spread = Burst(part) * radius;
        Lay(root, Bits.Disc, spread, gold, .35f * (1 - part));
        Lay(root, Bits.Ring, spread, gold, 1 - part * part);
        for (int i = 0; i < 28; i++)
        {
            var at = Around(i * 360 / 28f, spread, .05f);
            // The sine is 0 at part 0 and 1, so pieces grow and shrink away; i % 3 gives peaks of
            // .5, .44 and .38.
            float size = (.5f - .06f * (i % 3)) * MathF.Sin(part * MathF.PI);
            if (i % 2 == 0) Put(root, Bits.Shard, at, size, gold);
            else Put(root, Bits.Smoke, at, size, earth, i);
        }
    }
}
