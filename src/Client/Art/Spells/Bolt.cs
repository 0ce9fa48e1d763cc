/*
 * Draws a yellow bolt, made of two plates that meet at (.08, .5), standing over a flat ring; Pose
 * doesn't use the motion, so the figure keeps still.
 */
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Spells;

[Figure("bolt")]
public sealed class Bolt : Figure
{
    readonly Mesh bolt = new Shape()
        .Plate(.17f, new Paint(Paint.Rgb(0xFFD23A), Glow: .55f), (.02f, 0), (.3f, .56f), (.08f, .5f), (-.16f, .42f))
        .Plate(.17f, new Paint(Paint.Rgb(0xFFD23A), Glow: .55f), (-.28f, .4f), (.08f, .5f), (.26f, 1), (-.12f, 1)).Mesh();
    readonly Mesh ring = new Shape().Lathe(12, (.46f, 0, Spark), (.42f, .03f, Spark), (.3f, .03f, Spark), (.3f, 0, Spark), (.46f, 0, Spark)).Mesh();
    public override void Pose(Joint root, Motion m) { root.Draw(ring); root.At(0, .08f, yaw: 10, scale: 1.15f).Draw(bolt); }
}
