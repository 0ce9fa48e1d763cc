/*
 * Draws a still pole with a turning reel, a line and a kite in the air. The value leave, from
 * m.Shot, raises the kite and spins the reel in the same movement, while gust sways line and kite
 * together. The tail is left to Units.Kite.Tail, which gets the joint of the sail.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A reel on a pole and a kite that pulls at its line.</summary>
[Figure("kite_line")]
public sealed class KiteLine : TowerFigure
{
    readonly Mesh pole = new Shape()
        .Lathe(6, (.36f, 0, WoodDark), (.3f, .08f, Wood), (.09f, .12f, WoodLight), (.06f, .62f, WoodLight), (.09f, .63f, Brass), (.07f, .7f, Brass))
        .Settle().Mesh();

    /// <summary>
    /// The roll lays the reel's axle along x, so that the pitch in Body spins it about its own
    /// axis.
    /// </summary>
    readonly Mesh reel = new Shape()
        .At(roll: 90)
        .Lathe(8,
            (.19f, -.13f, Team), (.19f, -.09f, Team), (.11f, -.08f, Cream),
            (.11f, .08f, Team), (.19f, .09f, Team), (.19f, .13f, Team))
        .At(.13f, .1f).Box(.1f, .04f, .04f, Brass)
        .Mesh();
    readonly Mesh line = new Shape().Rod(new(0, 0, 0), new(0, 0, 1), .011f, White, sides: 3).Mesh();
    readonly Mesh kite = Units.Kite.Sail().Mesh();
    readonly Mesh bow = Units.Kite.Bow().Mesh();

    public override float Height => 1.7f;

    protected override void Body(Joint body, Motion m)
    {
        float leave = Arc(m.Shot, .8f), gust = Wave(m.Time, .45f);
        body.Draw(pole);
        body.At(0, .3f, -.12f, pitch: m.Time * 40 + 400 * leave).Draw(reel);
        // The line is one unit long, so .62 is its length; the pitch of -52 raises its end to
        // about y 1.17, near the sail.
        body.At(0, .68f, 0, yaw: 6 * gust, pitch: -52).Stretch(1, 1, .62f).Draw(line);
        float height = 1.12f + .03f * Wave(m.Time, .8f) + .35f * leave;
        var sail = body.At(.05f * gust, height, .22f, yaw: 180 + 8 * gust, pitch: -42, roll: 9 * gust, scale: 1.05f)
            .Draw(kite);
        Units.Kite.Tail(sail, bow, m.Time, 3);
    }
}
