/*
 * Two ways to draw a shot as a line. Trace remembers the start, calls Draw with the present end
 * while the life lasts, and its Stretch lays a unit mesh between two points. Beam does so once for
 * each of two layers, Lightning for a chain of short pieces.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>Light that somebody has gathered in a lens.</summary>
[Template("shot_beam")]
public sealed class Beam() : Trace(.4f)
{
    static readonly Vector3 light = Paint.Rgb(0xFFE27A).AsVector3();
    /// <summary>
    /// Radius 1 and length 1 along z, so the width given to Stretch is a radius.
    /// </summary>
    static readonly Mesh ray = new Shape().At(pitch: 90).Skin(6, (1, 0, TeamGlow), (1, 1, TeamGlow)).Mesh(false);

    protected override void Draw(Joint root, Vector3 from, Vector3 to, float part)
    {
        float width = .13f * (1 - part * part);
        Stretch(root, ray, from, to, width * .45f, root.Look with { Side = Vector3.One });
        Stretch(root, ray, from, to, width, new(light, .5f, Shine: .6f, Matter: Matter.Glow));
    }
}

/// <summary>A flash that takes another way in every moment.</summary>
[Template("shot_spark")]
public sealed class Lightning() : Trace(.35f)
{
    const float step = .38f, stray = .16f;
    static readonly Vector3 spark = Paint.Rgb(0xFFE27A).AsVector3();
    static readonly Mesh piece = new Shape().At(pitch: 90).Skin(4, (1, 0, TeamGlow), (1, 1, TeamGlow)).Mesh(false);

    protected override void Draw(Joint root, Vector3 from, Vector3 to, float part)
    {
        var look = root.Look with { Side = Vector3.Lerp(Vector3.One, spark, part) };
        // A distance of 3 gives 7 pieces, and a very short one still gives 1. turn steps from 0 to
        // 6, so the shape holds for .05 seconds at a time.
        int pieces = Math.Max(1, (int)(Vector3.Distance(from, to) / step)), turn = (int)(part * 7);
        var last = from;
        for (int i = 1; i <= pieces; i++)
        {
            var next = Vector3.Lerp(from, to, i / (float)pieces);
            var jitter = new Vector3(
                MathF.Sin(i * 5.1f + turn * 2.3f), MathF.Sin(i * 3.7f + turn * 4.1f), MathF.Cos(i * 4.3f + turn * 3.1f));
            // The last joint stays unshaken, so that the flash ends exactly at its target.
            if (i < pieces) next += stray * jitter;
            Stretch(root, piece, last, next, .06f * (1 - part * part), look);
            last = next;
        }
    }
}
