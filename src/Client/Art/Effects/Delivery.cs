/*
 * Plays two scenes one after the other, split at landing. Before it the parcel sways down under
 * its sail while its shadow gathers; after it only the ring, smoke and scraps of the burst are
 * drawn. Both scenes follow from part alone.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>A parcel comes down under a sail, lands and bursts open.</summary>
[Template("effect_parcel")]
public sealed class Delivery() : Effect(1)
{
    const float landing = .72f;
    static readonly Vector3 card = Rgb(0xD9A066), cream = Rgb(0xFFF0D2);
    /// <summary>
    /// The straps are slightly bigger than the box and sunk by .004, so that their faces do not
    /// coincide with its own and flicker.
    /// </summary>
    static readonly Mesh parcel = new Shape()
        .Box(.5f, .36f, .46f, 0xD9A066, .02f)
        .At(0, -.004f).Box(.12f, .37f, .47f, Team)
        .At(0, -.004f).Box(.51f, .37f, .11f, Team)
        .Mesh();
    static readonly Mesh sail = new Shape()
        .At(0, .62f).Lathe(8, (.5f, 0, TeamStriped), (.44f, .2f, TeamStriped), (.22f, .36f, TeamStriped), (.05f, .4f, Cream))
        .At().Rod(new(.22f, .36f, .2f), new(.4f, .64f, .26f), .012f, Cream, sides: 3).Rod(new(-.22f, .36f, .2f), new(-.4f, .64f, .26f), .012f, Cream, sides: 3)
        .Rod(new(.22f, .36f, -.2f), new(.4f, .64f, -.26f), .012f, Cream, sides: 3)
        .Rod(new(-.22f, .36f, -.2f), new(-.4f, .64f, -.26f), .012f, Cream, sides: 3)
        .Mesh();

    protected override void Draw(Joint root, float part)
    {
        if (part < landing)
        {
            // Falls from 1 to 0 at landing and drives both height and shadow: at part .36 it is
            // .5, so the parcel hangs at 1.6.
            float left = 1 - part / landing;
            Lay(root, Bits.Disc, .25f + .2f * left, Rgb(0x2B2242), .35f * (1 - left), 0);
            root.At(.15f * MathF.Sin(part * 9), 3.2f * left, 0, roll: 8 * MathF.Sin(part * 9 + 1)).Draw(parcel).Draw(sail);
            return;
        }
        // Stretches the rest of the life to 0 to 1: part .86 gives .5.
        float burst = (part - landing) / (1 - landing);
        Lay(root, Bits.Ring, .3f + .7f * burst, cream, 1 - burst);
        for (int i = 0; i < 10; i++)
        {
            bool isSmoke = i % 2 == 0;
            var at = Around(i * Golden, .2f + .8f * burst, .15f + 1.6f * burst * (1 - burst));
            Put(root, isSmoke ? Bits.Smoke : Bits.Shard, at, .2f * (1 - burst), isSmoke ? cream : card, i + burst * 5);
        }
    }
}
