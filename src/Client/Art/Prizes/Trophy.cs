using Engine;

namespace Halden.Art.Prizes;

/// <summary>The sign of a league: something made of what gives the league its name, on a turned foot.</summary>
public abstract class Trophy(Shape sign, Paint foot, float swing = 9) : Figure
{
    readonly Mesh plinth = new Shape()
        .Lathe(8,
            (.5f, 0, foot.Shade(.72f)), (.52f, .07f, foot), (.42f, .12f, foot.Shade(.82f)),
            (.34f, .2f, foot), (.36f, .25f, foot), (.2f, .26f, foot))
        .Mesh();
    readonly Mesh sign = sign.Mesh();

    public override void Pose(Joint root, Motion m) =>
        root.Draw(plinth).At(y: .26f, yaw: 24 + swing * Wave(m.Time, .15f)).Draw(sign);

    /// <summary>The outline of a star, around its middle.</summary>
    protected static (float, float)[] Star(int points, float outer, float inner)
    {
        var outline = new (float, float)[points * 2];
        for (int i = 0; i < outline.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / outline.Length);
            float far = i % 2 == 0 ? outer : inner;
            outline[i] = (-sin * far, cos * far);
        }
        return outline;
    }
}
