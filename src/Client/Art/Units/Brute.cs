/*
 * Draws a heavy walker that swings its limbs as it goes and strikes with both fists.
 * UnitFigure.Pose places it and handles its death, then calls Body. Body gets one step value from
 * m.Time and m.Walk and one strike value from m.Shot, and drives every limb from these. Head, key
 * and arms hang from the boulder's joint; the legs do not.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A boulder with fists: huge, slow, and bent forward when it strikes.</summary>
[Figure("brute")]
public sealed class Brute : UnitFigure
{
    /// <summary>
    /// Within this class the name hides the paint called Stone in the Palette.
    /// </summary>
    public static readonly Paint Stone = 0xB3ACC2;

    /// <summary>
    /// Hangs below its origin, which is the hip, so that a pitch swings the foot.
    /// </summary>
    readonly Mesh leg = new Shape().At(0, -.14f).Box(.17f, .15f, .21f, Stone.Shade(.7f), .03f).Mesh();

    readonly Mesh boulder = new Shape()
        .At(0, .24f, 0, yaw: 20).Ball(.31f, Stone, 1, .86f)
        .At(0, .1f, 0).Lathe(8, (.29f, 0, Team), (.325f, .09f, Team), (.3f, .1f, Brass), (.3f, .13f, Brass))
        .At(.2f, .38f, .02f, roll: -32).Lathe(7, (.17f, 0, Team), (.14f, .09f, Team), (.05f, .13f, Brass))
        .At(-.2f, .38f, .02f, roll: 32).Lathe(7, (.17f, 0, Team), (.14f, .09f, Team), (.05f, .13f, Brass))
        .Settle(.12f, .6f).Mesh();

    readonly Mesh head = new Shape()
        .At(0, .07f).Ball(.13f, Stone.Shade(1.12f), 0).At(0, .02f, .1f).Box(.16f, .05f, .06f, Stone.Shade(.75f), .01f)
        .At(.05f, .08f, .11f).Box(.05f, .04f, .04f, Spark).At(-.05f, .08f, .11f).Box(.05f, .04f, .04f, Spark)
        .At(0, .12f, .02f).Lathe(6, (.12f, 0, Team), (.08f, .07f, Team))
        .Mesh();

    readonly Mesh arm = new Shape()
        .Rod(new(0, 0, 0), new(0, -.16f, .07f), .075f, Stone.Shade(.8f))
        .At(0, -.25f, .12f, yaw: 30).Ball(.17f, Stone).At(0, -.16f, .08f, pitch: -28).Hoop(7, .12f, .04f, .06f, Team).Mesh();

    public override float Height => 1.25f;
    public override float MarkScale => 1.45f;
    public override Vector3 Hit => new(0, .45f, 0);

    protected override void Body(Joint root, Motion m)
    {
        // Walk is a factor, so at 0 the step is 0 and legs, arms and roll come to rest.
        float step = Wave(m.Time, .8f) * m.Walk, strike = Kick(m.Shot, .6f);
        root = root.At(scale: .95f);
        // The legs hang from root and not from the body, so its roll and forward bend leave the
        // feet alone.
        root.At(-.13f, .14f, pitch: 28 * step).Draw(leg);
        root.At(.13f, .14f, pitch: -28 * step).Draw(leg);
        // Abs lifts the body on the left step and on the right one, twice in each swing.
        var body = root.At(y: .1f + .02f * MathF.Abs(step), roll: 7 * step, pitch: 20 * strike).Draw(boulder);
        body.At(0, .44f, .13f, yaw: 12 * Wave(m.Time, .3f)).Draw(head);
        Wind(body.At(0, .42f, -.17f, pitch: -30, scale: 1.2f), m, 90);
        // Each arm swings against the leg on its own side. The strike has the same sign for both
        // arms, so the fists go forward and up together.
        body.At(.35f, .36f, .02f, pitch: 26 * step - 120 * strike, roll: 12).Draw(arm);
        body.At(-.35f, .36f, .02f, pitch: -26 * step - 120 * strike, roll: -12).Draw(arm);
    }
}
