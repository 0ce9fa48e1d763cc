/*
 * Builds a thimble figure with a slingshot and plays its shot: the pouch snaps ahead, then is
 * drawn back with a new button in it. Legs hang from the root, head and sling from the coat. The
 * two bands are one mesh of length 1 that Body turns and stretches anew from each tip of the fork
 * to the pouch, so they meet wherever the pouch goes.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A thimble on legs with a slingshot larger than itself. It shoots buttons.</summary>
[Figure("slinger")]
public sealed class Slinger : UnitFigure
{
    readonly Mesh leg = new Shape().At(0, -.13f).Box(.08f, .13f, .12f, WoodDark, .015f).Mesh();

    readonly Mesh coat = new Shape()
        .Lathe(8, (.16f, 0, Team), (.12f, .13f, Cream), (.12f, .16f, Team), (.1f, .2f, Team))
        .At(0, .08f, .14f, pitch: 80).Lathe(6, (.03f, 0, Cream), (.03f, .015f, Cream))
        .Settle(.1f, .6f).Mesh();

    readonly Mesh head = new Shape()
        .Lathe(8, (.1f, 0, Skin), (.13f, .13f, Skin), (.175f, .13f, Iron), (.17f, .17f, White), (.14f, .34f, Team), (.08f, .38f, Team))
        .At(.05f, .07f, .12f).Ball(.024f, Ink).At(-.05f, .07f, .12f).Ball(.024f, Ink)
        .Mesh();

    readonly Mesh fork = new Shape()
        .Tube(5, .035f, .035f, Wood, new(0, -.2f, 0), new(0, .06f, 0), new(.09f, .14f, 0), new(.14f, .32f, 0))
        .Tube(5, .035f, .03f, Wood, new(0, .05f, 0), new(-.09f, .14f, 0), new(-.14f, .32f, 0))
        .At(.14f, .27f).Lathe(5, (.045f, 0, Team), (.045f, .05f, Team)).At(-.14f, .27f).Lathe(5, (.045f, 0, Team), (.045f, .05f, Team))
        .Mesh();

    readonly Mesh band = new Shape().Rod(new(0, 0, 0), new(0, 0, 1), .018f, 0xE2604E, sides: 4).Mesh();
    readonly Mesh button = Button().Mesh();

    public override float Height => .95f;
    public override Vector3 Muzzle => new(.2f, .5f, .3f);
    public override Vector3 Hit => new(0, .3f, 0);

    /// <summary>
    /// The disc is .03 thick and starts at -.015, so its middle lies at the origin and Body can put
    /// it right at the pouch.
    /// </summary>
    public static Shape Button() => new Shape()
        .At(0, 0, -.015f, pitch: 90).Lathe(9, (.085f, 0, Cream), (.085f, .03f, Cream), (.065f, .031f, Team), (.02f, .022f, Team));

    protected override void Body(Joint root, Motion m)
    {
        float step = Wave(m.Time, 1.5f) * m.Walk, snap = Kick(m.Shot, .3f);
        // After the shot it draws again, slowly.
        float drawn = Math.Clamp((m.Shot - .3f) * 2.5f, 0, 1) * (1 - .5f * m.Walk);
        root.At(-.065f, .14f, pitch: 38 * step).Draw(leg);
        root.At(.065f, .14f, pitch: -38 * step).Draw(leg);
        // The coat stands turned by -14; head and sling add 14 again and so look ahead.
        var body = root.At(y: .12f + .025f * MathF.Abs(step), roll: 6 * step, yaw: -14).Draw(coat);
        Wind(body.At(y: .18f, yaw: 14, pitch: 3 * Wave(m.Time, .5f) - 8 * snap).Draw(head).At(0, .36f, -.02f, scale: .85f), m);
        var sling = body.At(.2f, .2f, .2f, pitch: 10 - 25 * snap, yaw: 14, scale: 1.1f).Draw(fork);
        var pouch = new Vector3(0, .26f, -.22f * drawn + .08f * snap);
        for (int side = -1; side <= 1; side += 2)
        {
            // Drawn fully, the pouch is at (0, .26, -.22). From the tip at x .14 the way is (-.14,
            // -.04, -.22): length .264, yaw -147.5, pitch 8.7. The pitch is negated because a
            // positive one lowers the end along z. The way is at least .14 long, since the pouch
            // stays at x 0, so it has a direction.
            var way = pouch - new Vector3(.14f * side, .3f, 0);
            float yaw = float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
            float pitch = -float.RadiansToDegrees(MathF.Atan2(way.Y, new Vector2(way.X, way.Z).Length()));
            sling.At(.14f * side, .3f, 0, yaw, pitch).Stretch(1, 1, way.Length()).Draw(band);
        }
        // The button shows once Shot passes .38 when standing. At Walk 1 the draw is halved, which
        // delays it to .46.
        if (drawn > .2f) sling.At(pouch.X, pouch.Y, pouch.Z).Draw(button);
    }
}
