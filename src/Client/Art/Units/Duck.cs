/*
 * Builds a toy duck on a cart and poses it from the motion it is given. The meshes are made once
 * per figure, and Body only places them on joints: wheels and bird hang from the cart, and the
 * winding key hangs from the bird, so each part follows the one below it. Toy gives the bird as a
 * shape, so a caller can add to it before making a mesh.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A duck on wheels that knows only one way.</summary>
[Figure("duck")]
public sealed class Duck : UnitFigure
{
    static readonly Paint yellow = 0xFFD84A, beak = 0xFF8A2A;

    readonly Mesh cart = new Shape().Box(.27f, .07f, .52f, Team, .02f).Mesh();
    readonly Mesh wheels = Axle();
    readonly Mesh duck = Toy().Mesh();

    public override float Height => .95f;
    public override Vector3 Hit => new(0, .3f, 0);

    /// <summary>The duck without its cart.</summary>
    public static Shape Toy() => new Shape()
        .At(0, .17f, -.02f, pitch: 90).Lathe(8, (.03f, -.31f, Team), (.15f, -.18f, yellow), (.21f, -.02f, yellow), (.17f, .14f, yellow), (.06f, .22f, yellow))
        .At(.19f, .09f, -.05f, yaw: 6, pitch: 12, roll: 14).Box(.06f, .19f, .31f, Team, .025f)
        .At(-.19f, .09f, -.05f, yaw: -6, pitch: 12, roll: -14).Box(.06f, .19f, .31f, Team, .025f)
        .At(0, .43f, .12f).Ball(.165f, yellow, 1).At(0, .385f, .29f, pitch: 6).Box(.14f, .05f, .15f, beak, .02f)
        .At(.085f, .48f, .245f).Ball(.03f, Ink).At(-.085f, .48f, .245f).Ball(.03f, Ink)
        .At(0, .54f, .1f, pitch: -12).Lathe(8, (.14f, 0, White), (.14f, .04f, White), (.15f, .05f, Team), (.1f, .11f, Team));

    protected override void Body(Joint root, Motion m)
    {
        // Angles are in degrees: at Time .5 and Walk 1 the wheels stand at 350. At Walk 0 both
        // roll and waddle are 0.
        float roll = m.Time * 700 * m.Walk, waddle = Wave(m.Time, 1.8f) * m.Walk, peck = Kick(m.Shot);
        var body = root.At(y: .05f).Draw(cart);
        body.At(0, .03f, .17f, pitch: roll).Draw(wheels);
        body.At(0, .03f, -.17f, pitch: roll).Draw(wheels);
        // The absolute value lifts the bird on both sides of a waddle: to .095 at 1 and at -1,
        // against .08 at 0.
        var bird = body.At(y: .08f + .015f * MathF.Abs(waddle), roll: 7 * waddle, pitch: 38 * peck, yaw: 4 * Wave(m.Time, .3f)).Draw(duck);
        Wind(bird.At(0, .36f, -.15f, pitch: -25), m);
    }

    static Mesh Axle() => new Shape()
        .At(.15f, roll: 90).Lathe(8, (.09f, -.03f, Cream), (.09f, .03f, Cream)).At(-.15f, roll: 90).Lathe(8, (.09f, -.03f, Cream), (.09f, .03f, Cream))
        .At(.19f).Box(.02f, .05f, .05f, Brass).At(-.19f).Box(.02f, .05f, .05f, Brass).Mesh();
}
