using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

/// <summary>A great key that gives itself one more turn.</summary>
[Figure("wind_key")]
public sealed class WindKey : Figure
{
    readonly Mesh key = new Shape()
        .Lathe(6, (.1f, -.1f, BrassDark), (.08f, .34f, Brass)).At(0, .28f).Box(.2f, .34f, .15f, Brass, .03f)
        .At(.24f, .46f, -.06f, pitch: 90).Hoop(10, .27f, .13f, .12f, Brass).At(-.24f, .46f, -.06f, pitch: 90).Hoop(10, .27f, .13f, .12f, Brass)
        .At(.24f, .46f).Ball(.08f, Team, 1).At(-.24f, .46f).Ball(.08f, Team, 1)
        .Mesh();

    readonly Mesh socket = new Shape().Lathe(8, (.24f, 0, Iron), (.2f, .08f, Team), (.13f, .1f, IronDark)).Mesh();
    readonly Mesh arrow = Arrow();

    public override float ShownTurn => -76;

    public override void Pose(Joint root, Motion m)
    {
        float turn = m.Time * .6f, quarter = MathF.Floor(turn) + Pop(turn % 1, .6f);
        root.Draw(socket);
        root.At(y: .18f, yaw: 28 + 90 * quarter).Draw(key);
        root.At(y: .1f, yaw: -60 + 90 * quarter).Draw(arrow);
    }

    /// <summary>Three quarters of a circle with a head.</summary>
    static Mesh Arrow()
    {
        var points = new Vector3[12];
        for (int i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * .4f);
            points[i] = new(.5f * sin, 0, .5f * cos);
        }
        return new Shape().Tube(4, .035f, .05f, Spark, points).Rod(points[^2], points[^1] + (points[^1] - points[^2]) * .9f, .13f, Spark, 0, 4).Mesh();
    }
}
