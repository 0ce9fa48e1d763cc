/*
 * Draws a bench on which a cog turns slowly and a hammer keeps beating. The beat comes from m.Time
 * and a harder stroke from m.Shot; Body joins the two in the hammer's pitch.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A bench with a hammer that never rests for long.</summary>
[Figure("workbench")]
public sealed class Workbench : TowerFigure
{
    readonly Mesh bench = new Shape()
        .At(.3f, 0, .22f).Box(.1f, .34f, .1f, WoodDark, .015f)
        .At(-.3f, 0, .22f).Box(.1f, .34f, .1f, WoodDark, .015f)
        .At(.3f, 0, -.22f).Box(.1f, .34f, .1f, WoodDark, .015f)
        .At(-.3f, 0, -.22f).Box(.1f, .34f, .1f, WoodDark, .015f)
        .At(0, .32f).Box(.84f, .09f, .62f, WoodLight, .02f).At(0, .4f).Box(.3f, .018f, .64f, Team).At(0, .2f, -.31f).Box(.3f, .21f, .02f, Team)
        // A vice on the left, a pot of green glue on the right.
        .At(-.32f, .41f, -.1f).Box(.12f, .14f, .1f, Iron, .015f)
        .At(-.32f, .41f, .06f).Box(.12f, .14f, .07f, Iron, .015f)
        .At().Rod(new(-.32f, .48f, -.3f), new(-.32f, .48f, .05f), .02f, Brass)
        .At(.31f, .41f, .18f).Lathe(8, (.09f, 0, Cream), (.1f, .12f, Leaf), (.07f, .125f, Leaf))
        .Settle().Mesh();

    readonly Mesh cog = new Shape()
        .At(pitch: 90).Plate(.06f, Brass, Cog(8, .17f, .125f))
        .At(0, .02f).Lathe(6, (.05f, 0, IronDark), (.05f, .03f, IronDark))
        .Mesh();

    /// <summary>
    /// The handle starts at the origin, so a pitch swings the head round the grip.
    /// </summary>
    readonly Mesh hammer = new Shape()
        .Rod(new(0, 0, 0), new(0, 0, .52f), .035f, Wood, .03f)
        .At(0, -.14f, .52f)
        .Lathe(6,
            (.09f, 0, Iron), (.09f, .07f, Iron), (.07f, .08f, Team),
            (.07f, .2f, Team), (.1f, .21f, Iron), (.09f, .29f, Iron))
        .Mesh();

    protected override void Body(Joint body, Motion m)
    {
        body.Draw(bench);
        // Three blows, then a pause; a mending makes them harder.
        float beat = m.Time * .55f % 1, raised = beat < .75f ? .5f - .5f * MathF.Cos(beat * MathF.Tau * 4) : 0, strike = Kick(m.Shot, .5f);
        body.At(.06f, .43f, 0, yaw: m.Time * 14).Draw(cog);
        // A beat lasts about 1.8 seconds. Raised peaks at beat .125, where the pitch is -70, and
        // is back to 0 at .25, where it is -12 and the blow falls. The third blow ends at .75,
        // just where the pause begins, so nothing jumps. Max, not a sum, keeps a stroke during a
        // beat from lifting the hammer too far.
        body.At(.36f, .55f + .1f * strike, -.3f, yaw: -50, pitch: -12 - 58 * MathF.Max(raised, strike)).Draw(hammer);
    }
}
