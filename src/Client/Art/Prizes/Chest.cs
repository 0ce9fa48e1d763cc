/*
 * Draws the chests, which differ only in their three paints. The constructor builds box and lid
 * once; Pose draws them from the motion it is given and keeps nothing between calls. While Shot is
 * infinite the chest is shut and shakes now and then. Once Shot is finite the lid swings up, and
 * coins and gems are drawn inside, placed relative to the box.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Prizes;

/// <summary>A chest. Opened, it throws back its lid and shows what it holds.</summary>
public abstract class Chest : Figure
{
    readonly Mesh box, lid;
    readonly Mesh coin = new Shape().Lathe(8, (.13f, 0, BrassDark), (.13f, .04f, Gold)).Mesh();
    readonly Mesh[] gems = [Gem(0x45E6FE), Gem(0xC99BFF), Gem(0xFF7FB0)];

    protected Chest(Paint body, Paint trim, Paint jewel)
    {
        box = new Shape()
            .Box(1.3f, .5f, .86f, body, .03f).At(.46f).Box(.14f, .52f, .9f, trim, .02f).At(-.46f).Box(.14f, .52f, .9f, trim, .02f)
            .At(0, .44f).Box(1.35f, .1f, .91f, trim, .02f).At(0, .5f).Box(1.16f, .045f, .72f, Ink)
            .At(0, .16f, -.45f).Box(.26f, .3f, .08f, trim, .02f).At(0, .24f, -.5f).Box(.06f, .12f, .03f, Ink).Settle(.3f, .6f).Mesh();
        // The lid's origin is its hinge.
        lid = new Shape()
            .At(0, 0, -.43f, yaw: 90).Plate(1.3f, body, Arch(1))
            .At(.46f, 0, -.43f, yaw: 90).Plate(.14f, trim, Arch(1.06f))
            .At(-.46f, 0, -.43f, yaw: 90).Plate(.14f, trim, Arch(1.06f))
            .At(0, .02f, -.43f).Box(1.35f, .07f, .91f, trim, .02f)
            .At(0, -.02f, -.89f).Box(.26f, .26f, .08f, trim, .02f)
            .At(0, .12f, -.95f, pitch: 90).Lathe(4, (.1f, -.02f, jewel), (.05f, .03f, jewel))
            .At(0, -.02f, -.43f).Box(1.2f, .016f, .76f, 0x5A3F6B).Mesh();
    }

    protected static Paint Gold => 0xFEDC1B;

    public override float Height => 1.1f;

    public override void Pose(Joint root, Motion m)
    {
        // Shot is infinite by default and becomes finite when the animator has been told to open.
        bool isOpen = !float.IsInfinity(m.Shot);
        // The chest fidgets until it is opened.
        float knock = isOpen ? 0 : MathF.Max(0, Wave(m.Time, .35f) - .75f) * 4;
        // A wave of .75 or less gives a knock of 0, so the chest rests most of the time; a wave of
        // 1 gives a knock of 1 and lifts it by .03.
        var chest = root.At(0, .03f * knock, 0, yaw: 180, roll: 2.5f * knock * Wave(m.Time, 5)).Draw(box);
        chest.At(0, .54f, .43f, pitch: isOpen ? 104 * Pop(m.Shot, .5f) : 4 * knock).Draw(lid);
        if (!isOpen) return;
        for (int i = 0; i < 90; i++)
        {
            // Turning by 2.4 radians and going outwards with the square root spreads the coins
            // evenly over an oval. The heap sinks from .74 in the middle to about .5 at the edge.
            float turn = i * 2.4f, far = MathF.Sqrt(i / 90f), heap = .5f + .24f * (1 - far * far);
            chest.At(.54f * far * MathF.Sin(turn), heap, .32f * far * MathF.Cos(turn), yaw: i * 57, pitch: 10 + i * 29 % 40).Draw(coin);
        }
        for (int i = 0; i < 7; i++)
        {
            float x = -.42f + i * .14f, y = .68f + .1f * MathF.Sin(i), z = -.12f + .1f * (i % 3);
            chest.At(x, y, z, roll: i * 47 % 60 - 30, pitch: i * 31 % 40 - 20, scale: 1.1f).Draw(gems[i % 3]);
        }
    }

    /// <summary>
    /// The lid seen from its end. The trim uses 1.06 so that its bands stand out from the body,
    /// which uses 1.
    /// </summary>
    static (float, float)[] Arch(float k) =>
    [
        (-.43f * k, 0), (.43f * k, 0),
        (.43f * k, .12f * k), (.32f * k, .3f * k), (.14f * k, .38f * k),
        (-.14f * k, .38f * k), (-.32f * k, .3f * k), (-.43f * k, .12f * k),
    ];

    static Mesh Gem(uint color)
    {
        var paint = new Paint(Paint.Rgb(color), Glow: .4f);
        return new Shape().Lathe(6, (0, -.15f, paint), (.11f, .02f, paint.Shade(1.1f)), (.06f, .1f, paint.Shade(1.2f))).Mesh();
    }
}

/// <summary>
/// Figures finds a figure by this id, which must be unique, and creates it without arguments.
/// </summary>
[Figure("chest_wood")]
public sealed class WoodenChest() : Chest(Wood, 0x8E8AA8, Brass);

[Figure("chest_silver")]
public sealed class JadeChest() : Chest(0x4DB394, Cream, Brass);

[Figure("chest_gold")]
public sealed class GoldenChest() : Chest(0xFFBE3A, 0x9152E0, new Paint(Paint.Rgb(0x45E6FE), Glow: .5f));
