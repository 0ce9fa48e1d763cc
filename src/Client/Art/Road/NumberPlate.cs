/*
 * Draws a number on a tilted brass plate with cut corners. When the type is first used, Write
 * turns the pen strokes of each digit into a mesh and Cut gives the outline of the plate; all
 * plates share these meshes. Stand draws the plate, then picks a mesh for each character of Text
 * and sets them in a centred row.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Road;

/// <summary>The brass plate at the front of a region's foot.</summary>
public sealed class NumberPlate : RoadPiece
{
    const float digitWidth = .5f;

    /// <summary>Each digit is one stroke, in a box of 4 by 6.</summary>
    static readonly (float X, float Y)[][] strokes =
    [
        [(2, 6), (.4f, 5), (.2f, 3), (.4f, 1), (2, 0), (3.6f, 1), (3.8f, 3), (3.6f, 5), (2, 6)],
        [(.6f, 4.6f), (2.2f, 6), (2.4f, 5.6f), (2.4f, 0)],
        [(.2f, 4.5f), (.8f, 5.7f), (2, 6), (3.3f, 5.6f), (3.7f, 4.4f), (3, 3), (.3f, .4f), (.5f, 0), (4, 0)],
        [(.3f, 5.2f), (1.8f, 6), (3.3f, 5.5f), (3.4f, 4.1f), (1.7f, 3.1f), (3.5f, 2.4f), (3.6f, .9f), (2, 0), (.2f, .8f)],
        [(3, 0), (3, 5.7f), (2.6f, 6), (0, 2.1f), (.2f, 1.7f), (4.2f, 1.7f)],
        [(3.7f, 6), (.9f, 6), (.7f, 5.7f), (.5f, 3.5f), (2.2f, 3.8f), (3.6f, 3), (3.7f, 1.2f), (2.1f, 0), (.2f, .7f)],
        [(3.3f, 5.9f), (1.6f, 5.6f), (.4f, 3.8f), (.3f, 1.4f), (1.9f, 0), (3.6f, .9f), (3.6f, 2.7f), (2.1f, 3.6f), (.5f, 2.7f)],
        [(.1f, 6), (3.6f, 6), (3.8f, 5.6f), (1.4f, 0)],
        [(2, 3.2f), (.5f, 4.5f), (2, 6), (3.5f, 4.5f), (2, 3.2f), (.3f, 1.5f), (2, 0), (3.7f, 1.5f), (2, 3.2f)],
        [(.7f, .1f), (2.4f, .4f), (3.6f, 2.2f), (3.7f, 4.6f), (2.1f, 6), (.4f, 5.1f), (.4f, 3.3f), (1.9f, 2.4f), (3.5f, 3.3f)],
    ];

    /// <summary>
    /// Static fields are set from top to bottom, so strokes has to stay above this one. A mesh's
    /// index is its digit.
    /// </summary>
    static readonly Mesh[] digits = [.. strokes.Select(Write)];
    static readonly Mesh plate = new Shape()
        .Plate(.12f, BrassDark, Cut(.74f, .58f))
        .At(z: -.03f).Plate(.12f, Brass with { Glow = .7f }, Cut(.64f, .48f))
        .Mesh();

    public string Text { get; set; } = "";
    public Vector3 Color { get; set; } = WoodDark.Shade(.55f).Color.AsVector3();
    /// <summary>Of the number; the plate is always there.</summary>
    public float Alpha { get; set; } = 1;

    protected override void Stand(Joint root)
    {
        // The stretch by 1 / Tall undoes the one from RoadPiece before the plate is tilted, so it
        // keeps its proportions.
        var face = root.At(0, .3f, -RoadLayout.FootRadius - .1f).Stretch(1, 1 / Tall, 1).At(pitch: 62).Draw(plate);
        face = face with { Look = new(Color, Alpha, Matter: Matter.Glow) };
        // Text may hold only '0' to '9', because the character less '0' is the index. Three digits
        // lie at -.5, 0 and .5.
        for (int i = 0; i < Text.Length && Alpha > 0; i++)
            face.At((i - (Text.Length - 1) / 2f) * digitWidth, 0, -.12f).Draw(digits[Text[i] - '0']);
    }

    /// <summary>With a round joint at each point, as a pen leaves it.</summary>
    static Mesh Write((float X, float Y)[] stroke)
    {
        const float pen = .07f;
        // Centres the box of 4 by 6 and shrinks it to about .39 by .59, narrower than digitWidth:
        // (2, 6) becomes (0, .294).
        Vector3[] points = [.. stroke.Select(point => new Vector3(point.X - 2, point.Y - 3, 0) * .098f)];
        var shape = new Shape();
        for (int i = 1; i < points.Length; i++) shape.Rod(points[i - 1], points[i], pen, TeamGlow, sides: 6);
        foreach (var point in points) shape.At(point.X, point.Y).Ball(pen * 1.08f, TeamGlow);
        return shape.Mesh(false);
    }

    /// <summary>
    /// x and y are half the plate's size and must exceed cut: Cut(.64f, .48f) starts at (-.44,
    /// -.48).
    /// </summary>
    static (float, float)[] Cut(float x, float y)
    {
        const float cut = .2f;
        return
        [
            (-x + cut, -y), (x - cut, -y), (x, -y + cut), (x, y - cut),
            (x - cut, y), (-x + cut, y), (-x, y - cut), (-x, -y + cut),
        ];
    }
}
