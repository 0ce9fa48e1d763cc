/*
 * Draws a stable that rocks, with a horse's head at its opening. Roof and horse hang on the joint
 * the stable was drawn at, so the rocking carries them along. A gallop value from m.Shot adds a
 * faster rocking to the idle one and pushes the head further out.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A stable on rockers, from which a horse looks out.</summary>
[Figure("horse_stable")]
public sealed class HorseStable : TowerFigure
{
    readonly Mesh stable = new Shape()
        .At(0, .1f, .06f).Box(.66f, .36f, .52f, Wood, .03f)
        .At(0, .08f, -.22f).Box(.5f, .2f, .06f, WoodLight, .015f)
        .At(0, .14f, -.255f, roll: 21).Box(.46f, .04f, .02f, Cream)
        .At(0, .14f, -.255f, roll: -21).Box(.46f, .04f, .02f, Cream)
        .At(0, .28f, -.205f).Box(.46f, .18f, .02f, Ink)
        .At().Tube(5, .055f, .055f, Team, Rocker(.3f)).Tube(5, .055f, .055f, Team, Rocker(-.3f))
        .Settle(.4f).Mesh();

    /// <summary>
    /// The yaw of 90 turns the profile's x into -z, so its peak near x .065 comes to lie under the
    /// ridge beam at z -.06.
    /// </summary>
    readonly Mesh roof = new Shape()
        .At(yaw: 90).Plate(.8f, Team, (-.36f, -.04f), (-.28f, -.04f), (.06f, .22f), (.36f, -.1f), (.42f, -.06f), (.07f, .31f))
        .At(0, .27f, -.06f).Box(.84f, .07f, .1f, Brass, .02f)
        .Mesh();

    readonly Mesh horse = Units.Horse.Head().Mesh();

    protected override void Body(Joint body, Motion m)
    {
        float gallop = Arc(m.Shot, .8f);
        var house = body.At(y: .03f, pitch: 2.5f * Wave(m.Time, .35f) + 9 * gallop * Wave(m.Time, 2)).Draw(stable);
        house.At(0, .49f, .06f).Draw(roof);
        float nod = Wave(m.Time, .5f), glance = Wave(m.Time, .17f);
        // The yaw of 180 turns the head to the front, and the glance swings it 14 degrees to
        // either side of that.
        house.At(0, .33f + .03f * nod, -.2f - .1f * gallop, yaw: 180 + 14 * glance, pitch: 10 * nod, scale: 1.3f)
            .Draw(horse);
    }

    static Vector3[] Rocker(float x) => [new(x, .14f, -.46f), new(x, .05f, -.28f), new(x, .02f, 0), new(x, .05f, .28f), new(x, .14f, .46f)];
}
