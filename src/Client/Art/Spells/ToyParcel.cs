/*
 * Draws a taped parcel that shakes in short bursts; the bow is a mesh of its own, hung on the
 * parcel's joint, so it follows each shake and can also lift off a little.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>A parcel that can't keep still.</summary>
[Figure("toy_parcel")]
public sealed class ToyParcel : Figure
{
    readonly Mesh box = new Shape()
        .Box(.66f, .46f, .6f, 0xD9A066, .02f).At(0, -.005f).Box(.15f, .475f, .615f, Team).At(0, -.005f).Box(.675f, .475f, .14f, Team)
        .At(-.2f, .24f, -.31f).Box(.16f, .11f, .015f, Cream).At(.26f, .36f, -.31f, roll: 8).Box(.12f, .1f, .015f, Ember)
        .Settle(.2f, .5f).Mesh();

    readonly Mesh bow = new Shape()
        .Tube(5, .05f, .05f, Team,
            new(0, 0, 0), new(.13f, .13f, .02f), new(.29f, .15f, .02f), new(.3f, .04f, 0), new(.12f, 0, 0))
        .Tube(5, .05f, .05f, Team,
            new(0, 0, 0), new(-.13f, .13f, .02f), new(-.29f, .15f, .02f), new(-.3f, .04f, 0), new(-.12f, 0, 0))
        .Tube(4, .045f, .03f, TeamDark, new(0, .02f, 0), new(.1f, .02f, -.14f), new(.16f, -.01f, -.26f))
        .Tube(4, .045f, .03f, TeamDark, new(0, .02f, 0), new(-.1f, .02f, -.14f), new(-.16f, -.01f, -.26f))
        .At(0, .03f).Ball(.08f, Team, 1)
        .Mesh();

    public override void Pose(Joint root, Motion m)
    {
        // The lid lifts as if pushed from inside.
        float knock = MathF.Max(0, Wave(m.Time, .5f) - .6f) * 2.5f * MathF.Abs(Wave(m.Time, 3));
        // knock is 0 until the slow wave passes .6, which leaves a rest between bursts; at 1 it
        // gives (1 - .6) * 2.5 = 1, times the fast wave.
        var parcel = root.At(0, .03f * knock, yaw: 14, roll: 4 * knock * Wave(m.Time, 3)).Draw(box);
        // Adds its own lift to the parcel's, so at a knock of 1 the bow rises twice as far as the
        // box.
        parcel.At(y: .49f + .03f * knock).Draw(bow);
    }
}
