/*
 * Draws a kettle over a fire that does not turn with it. Lid and steam hang on the joint of the
 * pot, so they follow its aim and the tilt of a shot. The blow from m.Shot tips the pot and
 * strengthens the boiling that m.Time keeps going.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A fat kettle on a fire. Its lid hops, and its spout blows hot steam.</summary>
[Figure("kettle")]
public sealed class Kettle : TowerFigure
{
    readonly Mesh fire = new Shape()
        .At(yaw: 22).Lathe(4, (.3f, 0, IronDark), (.26f, .12f, Iron))
        .At(0, .02f, -.17f).Box(.26f, .09f, .1f, Ember)
        .Settle(.1f, .5f).Mesh();

    readonly Mesh pot = new Shape()
        .Lathe(10, (.22f, 0, CopperDark), (.38f, .1f, Team), (.41f, .2f, Copper), (.36f, .38f, Copper), (.26f, .47f, Ink), (.1f, .46f, Ink))
        .Tube(6, .1f, .055f, Copper, new(0, .16f, .34f), new(0, .22f, .5f), new(0, .42f, .58f), new(0, .52f, .68f))
        .At(0, .49f, .62f, pitch: 50).Hoop(6, .08f, .03f, .06f, Brass)
        .At()
        .Tube(5, .035f, .035f, BrassDark,
            new(-.34f, .36f, 0), new(-.36f, .66f, 0), new(-.2f, .82f, 0),
            new(.2f, .82f, 0), new(.36f, .66f, 0), new(.34f, .36f, 0))
        .At(-.13f, .82f, 0, roll: -90).Lathe(6, (.06f, 0, Wood), (.06f, .26f, Wood))
        .Mesh();

    readonly Mesh lid = new Shape().Lathe(10, (.27f, 0, Team), (.2f, .08f, Team), (.06f, .11f, Brass), (.08f, .17f, Brass), (.05f, .21f, Brass)).Mesh();
    readonly Mesh puff = new Shape().Ball(1, White with { Glow = .4f }, 1).Mesh();

    public override Vector3 Muzzle => new(0, .75f, .6f);

    public override float ShownAim => -70;

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(fire);
        // Cutting off the negative half of the wave lets the lid rest between hops. At the wave's
        // peak of 1, boil is .35 when idle, a hop of .035, and 1.35 at full blow, a hop of .135.
        float blow = Kick(m.Shot, .6f), boil = MathF.Max(0, Wave(m.Time, 2.3f)) * (.35f + blow);
        var kettle = body.At(y: .1f, yaw: m.Aim, pitch: 14 * blow).Draw(pot);
        kettle.At(y: .46f + .1f * boil, roll: 9 * boil).Draw(lid);
        for (int i = 0; i < 3; i++)
        {
            float age = (m.Time * .7f + i / 3f) % 1;
            // The puffs start just past the spout's end at y .52 and z .68. The sine shrinks them
            // to nothing at both ends of age, so their return to the spout is not seen.
            kettle.At(.05f * Wave(age + i * .3f), .56f + .3f * age, .7f + .12f * age, scale: .09f * MathF.Sin(age * MathF.PI)).Draw(puff);
        }
    }
}
