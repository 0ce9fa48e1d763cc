/*
 * Builds a turtle whose four legs step in diagonal pairs under a rocking shell. The legs hang from
 * the root and keep out of the shell's movement, while head and key hang from the shell. A bite
 * pushes the head forward out of it.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Units;

/// <summary>A slow shell on short legs.</summary>
[Figure("turtle")]
public sealed class Turtle : UnitFigure
{
    /// <summary>
    /// Inside this class the name hides the Skin of Palette, so head and legs are painted with this
    /// one.
    /// </summary>
    public static readonly Paint Skin = 0x8FD06A;

    readonly Mesh shell = new Shape()
        .Lathe(8, (.29f, 0, Cream), (.33f, .05f, Brass), (.335f, .09f, TeamStriped), (.25f, .24f, TeamStriped), (.1f, .33f, Team))
        .Mesh();

    readonly Mesh head = new Shape()
        .At(0, 0, .06f).Ball(.13f, Skin, 1)
        .At(.055f, .045f, .165f).Ball(.026f, Ink)
        .At(-.055f, .045f, .165f).Ball(.026f, Ink)
        .At(0, -.03f, -.05f).Box(.12f, .1f, .16f, Skin.Shade(.9f))
        .Mesh();

    readonly Mesh leg = new Shape().At(0, -.09f).Box(.12f, .13f, .14f, Skin.Shade(.92f), .02f).Mesh();

    public override float Height => .75f;
    public override float MarkScale => 1.45f;
    public override Vector3 Hit => new(0, .2f, 0);

    protected override void Body(Joint root, Motion m)
    {
        float step = Wave(m.Time, .9f) * m.Walk, bite = Kick(m.Shot);
        for (int i = 0; i < 4; i++)
        {
            // For i from 0 to 3, side and front are (-1, -1), (1, -1), (-1, 1) and (1, 1). Their
            // product is equal for legs that lie diagonally, so these swing together.
            int side = i % 2 * 2 - 1, front = i / 2 * 2 - 1;
            root.At(.21f * side, .09f, .2f * front, pitch: 30 * step * side * front, yaw: 12 * side * front).Draw(leg);
        }
        var body = root.At(y: .1f + .012f * MathF.Abs(step), roll: 4 * step, yaw: 3 * step).Draw(shell);
        // A dead turtle withdraws into its shell.
        if (m.Dead < 0) body.At(0, .07f, .3f + .02f * Wave(m.Time, .3f) + .14f * bite, yaw: 10 * Wave(m.Time, .2f)).Draw(head);
        Wind(body.At(0, .29f, -.08f, pitch: -20), m, 90);
    }
}
