/*
 * Describes the sign of each league as a chain of Shape calls and hands it to Trophy with a paint
 * for the foot; Trophy makes the mesh, sets it on the plinth and swings it. An At gives the place
 * of the pieces that follow it, measured from the sign's origin and not from the piece before. The
 * chain runs before the base constructor, so the helpers and paints it uses have to be static.
 * Faces and ornaments lie towards negative z, which is the front.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Prizes;

[Figure("league_paper")]
public sealed class PaperTrophy() : Trophy(new Shape()
    // A folded boat.
    .Plate(.34f, 0xF4F0FF, (-.28f, 0), (.28f, 0), (.52f, .3f), (-.52f, .3f))
    .At(z: -.1f).Plate(.05f, White, (-.3f, .12f), (.3f, .12f), (0, .74f)).At(z: .1f).Plate(.05f, 0xDAD3F2, (-.3f, .12f), (.3f, .12f), (0, .74f))
    .At(z: -.13f).Plate(.02f, 0x8FB7FF, (-.22f, .2f), (.22f, .2f), (.19f, .26f), (-.19f, .26f)), 0xB9B2D6);

/// <summary>
/// The two Ink balls lie about .32 from the axis, where the head is about .35 in radius, so they
/// are mostly sunk in and only their fronts show.
/// </summary>
[Figure("league_cork")]
public sealed class CorkTrophy() : Trophy(new Shape()
    .Lathe(9, (.2f, 0, Wood), (.21f, .3f, Wood.Shade(1.1f)), (.34f, .38f, WoodLight), (.36f, .56f, WoodLight), (.27f, .66f, Wood.Shade(1.1f)))
    .At(0, .12f).Hoop(9, .235f, .04f, .05f, Brass).At(0, .64f).Lathe(8, (.13f, 0, Brass), (.1f, .05f, BrassDark))
    .At(.13f, .45f, -.29f).Ball(.04f, Ink).At(-.13f, .45f, -.29f).Ball(.04f, Ink), Wood);

[Figure("league_felt")]
public sealed class FeltTrophy() : Trophy(Felt(), 0x8F5FB8)
{
    static Shape Felt()
    {
        var felt = new Shape().At(0, .42f).Plate(.2f, 0xC77FE0, Star(5, .46f, .25f)).At(0, .42f, -.04f, scale: .72f).Plate(.2f, 0xDDA2F0, Star(5, .46f, .25f));
        for (int i = 0; i < 10; i++)
        {
            // The half step puts the stitches at 18, 54, 90 degrees and so on, between the star's
            // corners, which are at multiples of 36.
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 10);
            // The roll is the same angle as the place, in degrees and negated, so each stitch
            // points away from the middle.
            felt.At(sin * .31f, .42f + cos * .31f, -.11f, roll: -i * 36 - 18).Box(.025f, .08f, .02f, Cream);
        }
        return felt.At(0, .42f, -.13f, pitch: 90).Lathe(8, (.09f, -.05f, Brass), (.08f, .01f, Brass));
    }
}

/// <summary>
/// Each tier starts below the top of the one under it (.36 under .46, .56 under .64), so no gap
/// shows. A side of eight takes 45 degrees, so the yaw of 22 sets the middle tier's corners between
/// those of the other two.
/// </summary>
[Figure("league_pine")]
public sealed class PineTrophy() : Trophy(new Shape()
    .Lathe(6, (.08f, 0, WoodDark), (.08f, .16f, WoodDark))
    .Lathe(8, (.2f, .14f, PineDark), (.36f, .18f, Pine), (.12f, .46f, Pine))
    .At(yaw: 22).Lathe(8, (.15f, .36f, PineDark), (.28f, .4f, PineLight), (.08f, .64f, PineLight))
    .At(yaw: 45).Lathe(8, (.1f, .56f, PineDark), (.19f, .59f, PineLight.Shade(1.15f)), (0, .84f, PineLight.Shade(1.15f)))
    .At(0, .86f).Plate(.07f, Spark, Star(5, .13f, .06f)), WoodLight);

/// <summary>
/// The plume starts at .56, a little below the hat's upper edge at .58, so that it seems to grow
/// out of it.
/// </summary>
[Figure("league_tin")]
public sealed class TinTrophy() : Trophy(new Shape()
    // A soldier's hat with a plume.
    .Lathe(9, (.33f, 0, TinDark), (.31f, .08f, Tin), (.26f, .12f, Tin), (.34f, .52f, Tin.Shade(1.08f)), (.35f, .58f, TinDark))
    .At(0, .02f, -.27f, pitch: -12).Box(.36f, .04f, .2f, TinDark, .015f)
    .At(0, .32f, -.31f, pitch: -8).Plate(.05f, Brass, Star(5, .15f, .07f))
    .At(0, .56f, -.24f).Tube(5, .07f, .04f, 0xFF9FC0, new(0, 0, 0), new(0, .18f, -.02f), new(.03f, .32f, .05f)),
    Tin.Shade(.84f));

/// <summary>
/// The pitch of 90 stands the upper hoop on its edge. Its lowest point, .74 less .1, reaches into
/// the bell, which ends at .67, and so joins the two.
/// </summary>
[Figure("league_copper")]
public sealed class CopperTrophy() : Trophy(new Shape()
    .Lathe(10, (.4f, .06f, CopperDark), (.4f, .12f, Copper), (.3f, .22f, Copper), (.25f, .5f, CopperLight), (.14f, .64f, CopperLight), (.05f, .67f, CopperDark))
    .At(0, .3f).Hoop(10, .3f, .05f, .05f, CopperLight.Shade(1.1f))
    .At(0, 0, 0).Ball(.1f, CopperDark)
    .At(0, .74f, 0, pitch: 90).Hoop(8, .1f, .04f, .05f, CopperDark), Copper);

/// <summary>
/// A pitch of -90 turns the lathe's axis from upwards to the front. The pieces lie at -.05, -.08
/// and -.14, each further forward than the last, or the star would hide them.
/// </summary>
[Figure("league_brass")]
public sealed class BrassTrophy() : Trophy(new Shape()
    .At(0, .44f).Plate(.14f, Brass, Star(9, .46f, .34f)).At(0, .44f, -.05f, pitch: 90).Hoop(10, .3f, .07f, .05f, BrassDark)
    .At(0, .44f, -.08f, pitch: -90).Lathe(8, (.13f, 0, BrassDark), (.11f, .05f, Brass)).At(0, .44f, -.14f).Ball(.06f, 0xFFE9A8), Brass);

/// <summary>
/// The spout starts at .3 from the axis, inside a body that is about .355 in radius at that height,
/// so its open end is hidden.
/// </summary>
[Figure("league_porcelain")]
public sealed class PorcelainTrophy() : Trophy(new Shape()
    // A teapot.
    .Lathe(10,
        (.16f, 0, White), (.34f, .14f, White), (.37f, .26f, blue), (.36f, .32f, White),
        (.22f, .5f, blue), (.2f, .53f, White), (.06f, .6f, blue), (.07f, .67f, Brass))
    .Tube(6, .08f, .04f, White, new(.3f, .2f, 0), new(.48f, .3f, 0), new(.54f, .5f, 0))
    .Tube(5, .035f, .035f, White,
        new(-.3f, .4f, 0), new(-.5f, .42f, 0), new(-.54f, .26f, 0), new(-.34f, .16f, 0)), 0xD6DEF5)
{
    static readonly Paint blue = 0x7FA4E8;
}

/// <summary>
/// The creature lies at z -.3, close to the crystal's surface, which is about .33 from the axis
/// there. Nearer the middle it would be hidden, as the crystal is drawn solid.
/// </summary>
[Figure("league_amber")]
public sealed class AmberTrophy() : Trophy(new Shape()
    .Lathe(6, (.12f, 0, Mana.Shade(.62f)), (.34f, .3f, Mana.Shade(.92f)), (.22f, .62f, Mana), (0, .9f, Mana.Shade(1.2f)))
    .At(.26f, 0, -.1f, roll: -26).Lathe(5, (.08f, 0, Mana.Shade(.6f)), (.13f, .16f, Mana.Shade(.85f)), (0, .4f, Mana))
    .At(-.26f, 0, -.06f, roll: 28).Lathe(5, (.07f, 0, Mana.Shade(.6f)), (.11f, .14f, Mana.Shade(.85f)), (0, .34f, Mana))
    // A creature caught in the amber.
    .At(0, .34f, -.3f, pitch: -14, roll: 20).Lathe(6, (.02f, -.1f, bug), (.06f, -.03f, bug), (.06f, .04f, bug), (.03f, .1f, bug)), BrassDark)
{
    static readonly Paint bug = 0x5A2A12;
}

/// <summary>
/// The two horns share one At and one first point, so their thick ends meet and look like a single
/// crescent. Its gap opens to the upper right, where the smaller star hangs.
/// </summary>
[Figure("league_moonstone")]
public sealed class MoonstoneTrophy() : Trophy(new Shape()
    .At(.03f, .46f).Tube(6, .12f, .015f, moon, Horn(1))
    .Tube(6, .12f, .015f, moon, Horn(-1))
    .At(.08f, .5f, -.02f).Plate(.06f, Spark, Star(4, .15f, .05f))
    .At(.3f, .72f).Plate(.05f, Spark, Star(4, .1f, .035f))
    .At(-.18f, .04f, 0).Ball(.16f, 0xE9E4FF).At(.05f, .06f, -.04f).Ball(.2f, White).At(.26f, .03f, 0).Ball(.14f, 0xE9E4FF), 0xA7A2E0)
{
    static readonly Paint moon = new(Paint.Rgb(0xCFE4FF), Glow: .45f);

    /// <summary>Half a crescent, from its thick middle to its tip.</summary>
    static Vector3[] Horn(int way)
    {
        var points = new Vector3[7];
        for (int i = 0; i < points.Length; i++)
        {
            // Both horns start at -2.2 radians, to the lower left, and go 6 steps of .38 in
            // opposite directions: to .08, which is straight up, and to -4.48, a little below the
            // right.
            var (sin, cos) = MathF.SinCos(-2.2f + way * i * .38f);
            points[i] = new(sin * .34f, cos * .34f, 0);
        }
        return points;
    }
}

/// <summary>
/// The tails are cones that narrow to nothing, with rolls of -38, -48 and -60 so that they fan out.
/// Their positive z keeps them behind the stars.
/// </summary>
[Figure("league_comet")]
public sealed class CometTrophy() : Trophy(new Shape()
    .At(-.12f, .36f, -.04f).Plate(.16f, Spark, Star(5, .34f, .17f)).At(-.12f, .36f, -.1f, scale: .6f).Plate(.12f, White with { Glow = 1 }, Star(5, .34f, .17f))
    .At(.02f, .5f, .03f, roll: -48).Lathe(5, (.17f, 0, Ember), (0, .66f, Ember))
    .At(-.1f, .6f, .04f, roll: -38).Lathe(5, (.1f, 0, Spell), (0, .5f, Spell))
    .At(.16f, .36f, .04f, roll: -60).Lathe(5, (.1f, 0, Spell), (0, .5f, Spell)), 0x6B5BC4);

/// <summary>
/// The pitch of -90 turns the dial, at .1 on the lathe's axis, to z -.1. The hands lie at -.12 and
/// the knob at -.13, in front of it. The last argument makes this sign swing by 14 instead of 9.
/// </summary>
[Figure("league_clockmaker")]
public sealed class ClockmakerTrophy() : Trophy(new Shape()
    .At(0, .46f, 0, pitch: -90).Lathe(12, (.42f, -.1f, BrassDark), (.46f, -.06f, Brass), (.46f, .06f, Brass), (.38f, .1f, Cream), (.36f, .09f, White))
    .At(0, .46f, -.12f).Box(.05f, .26f, .02f, Ink).At(.01f, .46f, -.12f, roll: -110).Box(.05f, .18f, .02f, Ink).At(0, .46f, -.13f).Ball(.045f, Ember)
    .At(0, .74f, -.1f).Box(.04f, .05f, .02f, Ink)
    .At(0, .13f, -.1f).Box(.04f, .05f, .02f, Ink)
    .At(.31f, .44f, -.1f).Box(.05f, .04f, .02f, Ink)
    .At(-.31f, .44f, -.1f).Box(.05f, .04f, .02f, Ink)
    // A crown, and a key to keep it going.
    .At(0, .9f)
    .Plate(.2f, Brass, (-.26f, 0), (.26f, 0), (.32f, .26f), (.14f, .12f), (0, .3f), (-.14f, .12f), (-.32f, .26f))
    .At(0, 1.2f).Ball(.05f, Spell)
    .At(.32f, 1.17f).Ball(.04f, Spell)
    .At(-.32f, 1.17f).Ball(.04f, Spell), 0xFFDF7A, 14);
