/*
 * Builds a large base that falls apart in stages and poses it from m.Damage and m.Time. The meshes
 * are made once, when the figure is created; Pose only chooses among them and places them. It
 * draws the terrace, then a turret or a smoking stump at each corner, then either the keep with
 * its turning key or the ruin with the key lying beside it. Nothing is remembered between calls,
 * so the same Motion gives the same picture.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>The base of a side, three cells wide, wound up by a great key. Damage 0 to 3: whole, at two thirds, at one third, destroyed.</summary>
[Figure("nexus")]
public sealed class Nexus : Figure
{
    readonly Mesh terrace = new Shape()
        .Lathe(8, (1.52f, 0, StoneDark), (1.52f, .1f, Team), (1.38f, .2f, Stone), (1.16f, .2f, StoneDark), (1.14f, .28f, Cream))
        .At(0, 0, 1.44f).Box(.74f, .12f, .34f, Stone, .03f).At(0, .1f, 1.3f).Box(.74f, .14f, .34f, Stone, .03f)
        .Mesh();

    readonly Mesh keep = new Shape()
        .Lathe(8, (.8f, 0, Cream), (.72f, .7f, Cream))
        .Lathe(8,
            (.7f, .64f, TeamDark), (.94f, .6f, Cream), (.94f, .67f, TeamStriped), (.54f, 1, Brass),
            (.53f, 1.06f, TeamStriped), (.3f, 1.3f, Brass), (.25f, 1.3f, BrassDark), (.23f, 1.42f, Brass),
            (.3f, 1.46f, Brass), (.12f, 1.55f, Brass))
        .At(0, 0, .76f, pitch: -8).Plate(.1f, WoodDark, (-.26f, 0), (.26f, 0), (.26f, .32f), (.14f, .46f), (-.14f, .46f), (-.26f, .32f))
        .At(0, 0, .8f, pitch: -8).Plate(.1f, Wood, (-.19f, 0), (.19f, 0), (.19f, .3f), (.1f, .38f), (-.1f, .38f), (-.19f, .3f))
        .At(0, .3f, -.74f, pitch: -82).Lathe(10, (.2f, 0, Brass), (.2f, .05f, Brass)).Lathe(10, (.15f, .04f, Cream), (.15f, .07f, White))
        .At(0, .3f, -.83f, pitch: 8).Box(.025f, .12f, .02f, Ink).At(.03f, .29f, -.83f, pitch: 8, roll: -70).Box(.025f, .09f, .02f, Ink)
        .Add(Windows(), Matrix4x4.Identity)
        .Settle(.6f).Mesh();

    readonly Mesh ruin = new Shape()
        .Lathe(8, (.82f, 0, StoneDark), (.76f, .36f, Cream), (.62f, .36f, IronDark), (.56f, .1f, Ink))
        .At(.35f, .2f, -.5f, 20, 20).Box(.42f, .3f, .22f, Cream, .03f).At(-.5f, .2f, .25f, 70, -20).Box(.4f, .4f, .22f, Cream, .03f)
        .At(.15f, .24f, .15f, 30, 35).Box(.8f, .1f, .56f, Team, .02f).At(-.3f, .2f, -.35f, 10, -30).Box(.6f, .1f, .5f, TeamDark, .02f)
        .Settle().Mesh();

    readonly Mesh turret = new Shape()
        .Lathe(6, (.25f, 0, Cream), (.2f, .56f, Cream))
        .Lathe(6,
            (.2f, .5f, TeamDark), (.34f, .5f, Cream), (.34f, .56f, TeamStriped),
            (.05f, 1.06f, Brass), (.06f, 1.14f, Brass), (0, 1.24f, Brass))
        .Settle(.5f).Mesh();

    readonly Mesh stump = new Shape()
        .Lathe(6, (.25f, 0, Cream), (.22f, .32f, StoneDark), (.15f, .32f, IronDark), (.13f, .2f, Ink))
        .At(.24f, 0, -.2f, 30, 20).Box(.18f, .12f, .16f, Cream, .02f).At(-.16f, .02f, -.3f, 70, 20).Box(.24f, .07f, .22f, Team, .01f)
        .Settle().Mesh();

    readonly Mesh smoke = new Shape().Ball(.7f, StoneDark, 1).Mesh();

    readonly Mesh key = new Shape()
        .Lathe(6, (.1f, 0, BrassDark), (.09f, .3f, Brass)).At(0, .26f).Box(.2f, .5f, .17f, Brass, .03f)
        .At(.25f, .52f, -.065f, pitch: 90).Lathe(10, Loop).At(-.25f, .52f, -.065f, pitch: 90).Lathe(10, Loop)
        .Mesh();

    /// <summary>
    /// A ring's cross-section, as radius and height: .28 outside, .12 inside, .13 thick. The last
    /// point repeats the first, which closes the ring. The key places each loop at z -.065, half
    /// that thickness, to centre it on the stem; change the two together.
    /// </summary>
    static (float, float, Paint)[] Loop => [(.28f, 0, Brass), (.28f, .13f, Brass), (.12f, .13f, BrassDark), (.12f, 0, BrassDark), (.28f, 0, Brass)];

    public override float Height => 3.4f;
    public override Vector3 Hit => new(0, .8f, 0);
    public override Vector3 FieldScale => new(.94f, .72f, .94f);
    /// <summary>Under attack it is hit all the time, and must keep its colours.</summary>
    public override float FlashStrength => .12f;

    public override void Pose(Joint root, Motion m)
    {
        root.Draw(terrace);
        for (int i = 0; i < 4; i++)
        {
            // The yaws come to 135, 315, 585 (225) and 765 (45), so the second turret to fall
            // stands diagonally opposite the first. The turn is made before the step of 1.2, which
            // therefore leads outward from the middle.
            var corner = root.At(yaw: 135 + i * 180 + i / 2 * 90).At(0, .18f, 1.2f);
            // Damage / 3 is a whole-number division and adds 1 only at damage 3. Damage 0, 1, 2
            // and 3 thus fell 0, 1, 2 and 4 turrets.
            if (i >= m.Damage + m.Damage / 3) corner.Draw(turret);
            else for (int puff = 0; puff < 4; puff++)
            {
                // A puff lives two seconds, the four are a quarter of a life apart, and i * .1
                // keeps the corners out of step. The sine in the scale is 0 at both ends of age,
                // which hides the jump from the top back to the bottom.
                float age = (m.Time * .5f + puff * .25f + i * .1f) % 1;
                if (puff == 0) corner.Draw(stump);
                corner.At(.13f * Wave(age + puff * .4f), .3f + 1.2f * age, scale: (.2f + .05f * puff) * MathF.Sin(age * MathF.PI)).Draw(smoke);
            }
        }
        if (m.Damage == 3)
        {
            root.At(y: .24f).Draw(ruin);
            root.At(-.2f, .5f, -1.1f, 30, 75).Draw(key);
            return;
        }
        root.At(y: .26f).Draw(keep);
        // The key tilts 9 degrees for each step of damage, here 0, 9 or 18, and goes round once in
        // nine seconds.
        root.At(0, 1.78f, yaw: m.Time * 40, roll: m.Damage * 9).Draw(key);
    }

    /// <summary>
    /// Returns a Shape rather than a Mesh because the keep adds it to its own parts before it is
    /// meshed.
    /// </summary>
    static Shape Windows()
    {
        var windows = new Shape();
        // Degrees round the keep, counted from the -z side. The clock sits at 0, so no window goes
        // there, and the door is on the +z side.
        foreach (int turn in (ReadOnlySpan<int>)[-90, -45, 45, 90])
        {
            var (sin, cos) = MathF.SinCos(turn * MathF.PI / 180);
            windows.At(sin * .72f, .1f, -cos * .72f, -turn, 8).Plate(.05f, Spark, (-.07f, 0), (.07f, 0), (.07f, .24f), (0, .33f), (-.07f, .24f));
        }
        return windows;
    }
}
