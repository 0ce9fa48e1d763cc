/*
 * Shows a rocket leaving its ramp and the next one coming up, all worked out from m.Shot, the time
 * since the last shot. Body has three spans: flight up to .45, an empty ramp up to 1.4, then the
 * new rocket. The smoke runs beside these on its own clock until 1.2.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A toy rocket on its ramp. It leaves with all its smoke, and the next one is pushed up.</summary>
[Figure("rocket")]
public sealed class Rocket : TowerFigure
{
    readonly Mesh ramp = new Shape()
        .Lathe(8, (.38f, 0, Iron), (.34f, .1f, IronDark), (.2f, .1f, Ink))
        .At(.29f, .08f, .16f).Box(.07f, .62f, .07f, Brass, .015f)
        .At(.2f, .62f, .16f).Box(.2f, .06f, .08f, BrassDark, .015f)
        .At(-.29f, .08f, .16f).Box(.07f, .34f, .07f, Brass, .015f)
        .Settle().Mesh();

    readonly Mesh rocket = Toy().Mesh();
    readonly Mesh flame = new Shape().Lathe(6, (0, -.5f, Ember), (.13f, -.12f, Spark), (.09f, 0, Spark)).Mesh();
    readonly Mesh smoke = new Shape().Ball(1, White, 1).Mesh();

    public override Vector3 Muzzle => new(0, 1.1f, 0);

    /// <summary>
    /// Returns the unfinished Shape, so a caller can add parts or mesh it. The place is left at the
    /// window, so call At before adding more.
    /// </summary>
    public static Shape Toy()
    {
        var rocket = new Shape()
            .Lathe(8,
                (.12f, 0, IronDark), (.16f, .06f, Cream), (.25f, .34f, Cream), (.24f, .62f, Brass),
                (.235f, .68f, Team), (.14f, .94f, Team), (0, 1.14f, Team));
        // The fins stand 120 degrees apart, and the start at 30 puts one straight behind the
        // window and the other two to either side of it.
        for (int i = 0; i < 3; i++) rocket.At(yaw: 30 + i * 120).Plate(.05f, Team, (.14f, .1f), (.42f, -.06f), (.42f, .16f), (.22f, .42f));
        return rocket.At(0, .46f, -.235f, pitch: 90).Lathe(8, (.1f, -.03f, Brass), (.1f, .03f, Brass))
            .At(0, .46f, -.265f, pitch: 90).Lathe(8, (.065f, -.01f, Ice), (.065f, .01f, Ice));
    }

    protected override void Body(Joint body, Motion m)
    {
        const float gone = .45f, next = 1.4f;
        body.Draw(ramp);
        if (m.Shot < gone)
        {
            float rise = m.Shot / gone;
            // Height grows with the square of rise and size shrinks with its cube, so the rocket
            // is still large halfway: at rise .5 it is at .57 with scale .83. It reaches size 0
            // just as this span ends. The flame shares the joint and shrinks too.
            body.At(y: .12f + 1.8f * rise * rise, scale: .95f * (1 - rise * rise * rise)).Draw(rocket).Draw(flame);
        }
        else if (m.Shot > next)
        {
            // The new rocket starts .9 too low and is fully up after .625.
            float age = m.Shot - next, sunk = 1 - Math.Clamp(age * 1.6f, 0, 1);
            body.At(y: .12f - .9f * sunk, roll: -5 + Wave(m.Time, .3f), scale: .95f * Pop(age)).Draw(rocket);
        }
        for (int i = 0; m.Shot < 1.2f && i < 6; i++)
        {
            float age = Math.Clamp(m.Shot / 1.2f, 0, 1), far = .2f + .35f * age;
            // 1.05 radians is about a sixth of a turn, so six puffs make a ring. The square root
            // brings them to full size early, at age .25, and leaves the rest for fading.
            body.At(far * MathF.Sin(i * 1.05f), .1f + .15f * age, far * MathF.Cos(i * 1.05f), scale: .2f * MathF.Sin(MathF.PI * MathF.Sqrt(age))).Draw(smoke);
        }
    }
}
