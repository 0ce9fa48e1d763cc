/*
 * Draws one bolt mesh, built once and shared, over a fading disc and ring, with a star and nine
 * sparks at its foot. Draw derives all of it from part alone.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>Lightning out of a clear sky.</summary>
[Template("effect_bolt")]
public sealed class Zap() : Effect(.5f)
{
    static readonly Vector3 spark = Rgb(0xFFE27A);
    /// <summary>
    /// Both branches start at a bend of the main tube, (.34, 2.6, .1) and (-.1, 1.6, 0): whoever
    /// moves a bend must move its branch too.
    /// </summary>
    static readonly Mesh bolt = new Shape()
        .Tube(4, .05f, .05f, TeamGlow, new(.5f, 4.6f, .2f), new(.1f, 3.4f, 0), new(.34f, 2.6f, .1f), new(-.1f, 1.6f, 0), new(.16f, .9f, .05f), new(0, 0, 0))
        .Tube(3, .03f, .008f, TeamGlow, new(.34f, 2.6f, .1f), new(.7f, 2, .1f), new(.62f, 1.6f, .1f))
        .Tube(3, .03f, .008f, TeamGlow, new(-.1f, 1.6f, 0), new(-.5f, 1.1f, 0), new(-.44f, .7f, 0))
        .Mesh();

    protected override void Draw(Joint root, float part)
    {
        Lay(root, Bits.Disc, .8f, spark, .6f * (1 - part));
        Lay(root, Bits.Ring, .3f + .7f * Burst(part), spark, 1 - part);
        // The bolt flashes twice.
        float width = part < .3f ? 1 - part * 2 : part is > .4f and < .6f ? .6f : 0;
        // Width falls from 1 to .4 until part .3, is 0 up to .4, holds .6 until .6 and is 0 after
        // that.
        if (width > 0)
        {
            // The turn changes at .35, in the dark gap, so the second flash looks like another
            // bolt.
            var place = root.At(yaw: part > .35f ? 130 : 0).Stretch(1 + width, 1, 1 + width);
            (place with { Look = root.Look with { Side = Vector3.Lerp(spark, Vector3.One, width) } }).Draw(bolt);
        }
        Put(root, Bits.Star, new(0, .2f, 0), .7f * (1 - part), Vector3.Lerp(Vector3.One, spark, part));
        for (int i = 0; i < 9; i++)
            Put(root, Bits.Spark, Around(i * Golden, .2f + 1.1f * part, .15f + 2.4f * part * (1 - part)), .3f * (1 - part), spark, i * 2 + part * 5);
    }
}
