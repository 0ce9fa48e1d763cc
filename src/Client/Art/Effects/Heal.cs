/*
 * Draws a glowing pool, a widening ring and nine pluses that rise in a loop, each at its own point
 * of it.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>Green pluses rise from a pool of glue.</summary>
[Template("effect_heal")]
public sealed class Heal() : Effect(1.4f)
{
    static readonly Vector3 leaf = Rgb(0x85FF66);

    protected override void Draw(Joint root, float part)
    {
        Lay(root, Bits.Disc, 1, leaf, .28f * MathF.Sin(part * MathF.PI));
        Lay(root, Bits.Ring, .5f + .5f * part, leaf, .9f * (1 - part));
        for (int i = 0; i < 9; i++)
        {
            // The remainder sends a plus back to the bottom, unseen because the sine makes its
            // size 0 there.
            float own = (part * 1.4f + i * .37f) % 1;
            Put(root, Bits.Plus, Around(i * Golden, .25f + .08f * i, .15f + own * .8f), .25f * MathF.Sin(own * MathF.PI) * Math.Min(1, 4 - 4 * part), leaf);
        }
    }
}
