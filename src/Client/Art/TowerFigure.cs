using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art;

/// <summary>A tower stands on one cell, on a foot with its owner's colour. It springs up when it is activated and keels over when it falls.</summary>
public abstract class TowerFigure : Figure
{
    static readonly Lazy<Mesh> foot = new(() => new Shape()
        .Lathe(8, (.49f, 0, StoneDark), (.49f, .05f, Team), (.42f, .12f, Stone))
        .Mesh());

    public sealed override void Pose(Joint root, Motion m)
    {
        root.Draw(foot.Value);
        float fall = Math.Clamp(m.Dead, 0, 1);
        Body(root.At(y: .1f - .6f * fall * fall, roll: 16 * fall).Stretch(1, Pop(m.Age), 1), m);
    }

    public override float Height => 1.45f;
    public override Vector3 FieldScale => new(.82f, .72f, .82f);
    public override float MarkScale => 1.75f;

    protected abstract void Body(Joint body, Motion m);

    /// <summary>The outline of a cog wheel.</summary>
    protected static (float, float)[] Cog(int teeth, float outer, float inner)
    {
        var points = new (float, float)[teeth * 4];
        for (int i = 0; i < points.Length; i++)
        {
            var (sin, cos) = MathF.SinCos((i + (i % 2 == 0 ? .12f : -.12f)) * MathF.Tau / points.Length);
            float r = i % 4 < 2 ? outer : inner;
            points[i] = (cos * r, sin * r);
        }
        return points;
    }
}
