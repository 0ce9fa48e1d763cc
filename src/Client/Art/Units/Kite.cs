using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A paper kite with a face and a temper. Its tail follows in bows.</summary>
[Figure("kite")]
public sealed class Kite : UnitFigure
{
    readonly Mesh sail = Sail().Mesh();
    readonly Mesh bow = Bow().Mesh();

    public override float ShownHeight => .6f;
    public override float Height => .55f;
    public override Vector3 Muzzle => new(0, 0, .3f);
    public override Vector3 Hit => default;
    protected override float Soles => 0;
    protected override bool Flies => true;

    /// <summary>It stands upright and its face looks along z.</summary>
    public static Shape Sail() => new Shape()
        .Plate(.03f, Team, (0, -.44f), (.34f, .08f), (0, .36f), (-.34f, .08f))
        // Two lighter quarters, the sticks, and a face.
        .At(z: .012f).Plate(.02f, Cream, (0, .08f), (.3f, .08f), (0, .32f)).Plate(.02f, Cream, (0, .08f), (-.3f, .08f), (0, -.39f))
        .At(z: -.012f).Plate(.02f, Cream, (0, .08f), (.3f, .08f), (0, .32f)).Plate(.02f, Cream, (0, .08f), (-.3f, .08f), (0, -.39f))
        .At().Rod(new(0, -.44f, .02f), new(0, .38f, .02f), .02f, WoodLight, sides: 4)
        .Rod(new(-.36f, .08f, .02f), new(.36f, .08f, .02f), .02f, WoodLight, sides: 4)
        .At(.11f, .1f, .045f, pitch: 90).Lathe(7, (.065f, -.01f, White), (.06f, .01f, White))
        .At(-.11f, .1f, .045f, pitch: 90).Lathe(7, (.065f, -.01f, White), (.06f, .01f, White))
        .At(.1f, .09f, .06f).Ball(.028f, Ink).At(-.1f, .09f, .06f).Ball(.028f, Ink);

    public static Shape Bow() => new Shape()
        .Plate(.03f, Team, (0, 0), (.11f, -.06f), (.11f, .06f))
        .Plate(.03f, Team, (0, 0), (-.11f, .06f), (-.11f, -.06f))
        .Ball(.03f, Brass);

    /// <summary>Bows on a line that swings behind the sail's lower tip.</summary>
    public static void Tail(Joint sail, Mesh bow, float time, int bows)
    {
        for (int i = 1; i <= bows; i++)
            sail.At(.05f * i * MathF.Sin(time * 5 - i), -.44f - .12f * i, -.05f * i, roll: 25 * MathF.Sin(time * 5 - i * 1.4f), scale: 1 - .12f * i).Draw(bow);
    }

    protected override void Body(Joint root, Motion m)
    {
        float gust = Wave(m.Time, .6f), strike = Kick(m.Shot);
        // It lies on the wind with its nose ahead, so that its whole sail shows from above.
        var place = root.At(y: .06f * Wave(m.Time, .9f), z: .14f * strike, yaw: 6 * gust, roll: 10 * gust * (1 + m.Walk));
        var kite = place.At(pitch: 108 + 26 * strike).At(yaw: 180).Draw(sail);
        Tail(kite, bow, m.Time, 4);
        Wind(kite.At(0, -.1f, .03f, pitch: 90, scale: .75f), m, 200);
    }
}
