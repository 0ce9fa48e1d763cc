/*
 * Holds the one drawing that all shot impacts here share: disc, ring, brief star and ten flying
 * bits, computed from part. The sealed classes below only choose the bit's mesh and two colours.
 */
using System.Numerics;
using Engine;

namespace Halden.Art.Effects;

/// <summary>A shot bursts, one cell around.</summary>
/// <param name="bit">What flies about.</param>
public abstract class Hit(Mesh bit, uint color, uint light) : Effect(.45f)
{
    /// <summary>
    /// In these initialisers the names mean the uint parameters, in Draw the converted vectors.
    /// </summary>
    readonly Vector3 color = Rgb(color), light = Rgb(light);

    protected override void Draw(Joint root, float part)
    {
        Lay(root, Bits.Disc, Burst(part), color, .7f * (1 - part), 0);
        Lay(root, Bits.Ring, Burst(part), light, 1 - part * part, 0);
        if (part < .5f) Put(root, Bits.Star, new(0, .3f, 0), .8f * (1 - 2 * part), Vector3.One);
        for (int i = 0; i < 10; i++)
        {
            // Height peaks near .5 at part .4 and drops as the bits shrink.
            var at = Around(i * Golden, .2f + .75f * Burst(part), .25f + 1.6f * part * (.8f - part));
            Put(root, bit, at, .3f * (1 - part), i % 2 == 0 ? color : light, i + part * 5);
        }
    }
}

[Template("hit_magic")]
public sealed class MagicHit() : Hit(Bits.Spark, 0xC46BFF, 0xF0C8FF);

[Template("hit_frost")]
public sealed class FrostHit() : Hit(Bits.Shard, 0x84CFF2, 0xE8FAFF);

/// <summary>Somebody heavy strikes the ground.</summary>
[Template("hit_dust")]
public sealed class DustHit() : Hit(Bits.Smoke, 0xC6A070, 0xEFDDAA);
