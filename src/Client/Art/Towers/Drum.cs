/*
 * Draws a drum with two sticks that hang on the drum's own joint, so they tilt and squash with it.
 * Make builds the shell and its cord once. In Body the beat from m.Shot flattens the drum and
 * overrides the idle swing of the sticks, which comes from m.Time.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Towers;

/// <summary>A drum that quickens the troops around it.</summary>
[Figure("drum")]
public sealed class Drum : TowerFigure
{
    readonly Mesh drum = Make();
    readonly Mesh stick = new Shape().Rod(new(0, 0, 0), new(0, 0, -.46f), .03f, WoodLight).At(0, 0, -.48f).Ball(.075f, Cream).Mesh();

    public override float Height => 1.2f;

    protected override void Body(Joint body, Motion m)
    {
        float beat = Kick(m.Shot);
        // The drum widens by 5% in two directions as it loses 8% in height, so its volume stays
        // nearly the same.
        var drum = body.At(pitch: -8).Stretch(1 + .05f * beat, 1 - .08f * beat, 1 + .05f * beat).Draw(this.drum);
        // Both sticks fall with the beat and mark time between two.
        float left = MathF.Abs(Wave(m.Time, 1)), right = MathF.Abs(Wave(m.Time + .25f, 1));
        // At beat 1 the swing drops out and the tip lies at -8 degrees, down by the skin.
        drum.At(.4f, .76f, .12f, yaw: 62, pitch: -8 + 26 * left * (1 - beat)).Draw(stick);
        drum.At(-.4f, .76f, .12f, yaw: -62, pitch: -8 + 26 * right * (1 - beat)).Draw(stick);
    }

    static Mesh Make()
    {
        var shape = new Shape()
            .Lathe(10,
                (.4f, 0, Brass), (.42f, .09f, Team), (.42f, .5f, Brass), (.44f, .59f, Brass),
                (.37f, .6f, Cream), (.22f, .602f, Team), (.15f, .603f, Cream));
        for (int i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos((i + .5f) * MathF.Tau / 10);
            var (nextSin, nextCos) = MathF.SinCos((i + 1.5f) * MathF.Tau / 10);
            // Even cords rise from .1 to .5 and odd ones fall back, so an even count is needed for
            // the zigzag to close.
            float from = i % 2 == 0 ? .1f : .5f, to = .6f - from;
            shape.At().Rod(new(.42f * sin, from, .42f * cos), new(.42f * nextSin, to, .42f * nextCos), .018f, Cream);
        }
        return shape.Settle().Mesh();
    }
}
