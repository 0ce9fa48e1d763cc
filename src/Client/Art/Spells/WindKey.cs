using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>A clock spring, and an arrow that gives it one more turn.</summary>
[Figure("wind_key")]
public sealed class WindKey : Figure
{
    readonly Mesh spring = new Shape().Tube(4, .035f, .035f, Cream, Spiral(40, 14, .05f, .34f)).Ball(.08f, Team, 1).Mesh();
    readonly Mesh arrow = Arrow();

    public override float ShownTurn => 24;

    public override void Pose(Joint root, Motion m)
    {
        float turn = m.Time * .6f, quarter = MathF.Floor(turn) + Pop(turn % 1, .6f);
        root.At(y: .66f, pitch: 20, roll: -90 * quarter).Draw(spring).Draw(arrow);
    }

    /// <summary>Three quarters of a circle with a head.</summary>
    static Mesh Arrow()
    {
        var points = Spiral(14, 4.7f, .52f, .52f);
        var tip = points[^1] + Vector3.Normalize(points[^1] - points[^2]) * .32f;
        return new Shape().Tube(4, .05f, .085f, Ember, points).Rod(points[^1], tip, .2f, Ember, 0, 4).Mesh();
    }

    /// <summary>Upright and clockwise, from one radius to the other.</summary>
    static Vector3[] Spiral(int count, float radians, float from, float to)
    {
        var points = new Vector3[count];
        for (int i = 0; i < count; i++)
        {
            float part = i / (count - 1f);
            var (sin, cos) = MathF.SinCos(part * radians);
            points[i] = new Vector3(sin, cos, 0) * float.Lerp(from, to, part);
        }
        return points;
    }
}
