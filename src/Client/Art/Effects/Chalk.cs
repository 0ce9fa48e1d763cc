/*
 * Draws a chalk ring stroke by stroke during the first .9 seconds, led by a stick, and then keeps
 * drawing the whole ring. It builds on Particles and borrows only helpers from Effect, whose age /
 * Life would stay 0 with an endless life.
 */
using System.Numerics;
using Engine;
using static Halden.Art.Palette;

namespace Halden.Art.Effects;

/// <summary>A ring that is drawn on the lawn with chalk, and stays until it is hidden.</summary>
[Template("effect_chalk")]
public sealed class Chalk() : Particles(float.PositiveInfinity)
{
    const float radius = 2.5f, drawingSeconds = .9f;
    const int strokes = 60;
    static readonly Vector3 white = Vector3.One;
    static readonly Mesh stroke = new Shape().Quad(new(-.5f, 0, -.5f), new(-.42f, 0, .5f), new(.5f, 0, .42f), new(.44f, 0, -.5f), TeamGlow).Mesh(false);
    static readonly Mesh stick = new Shape().Lathe(7, (.05f, 0, White), (.085f, .05f, White), (.09f, .36f, Team), (.09f, .6f, Team)).Mesh();

    protected override void Draw(Joint root, float age, int number)
    {
        float drawn = Math.Min(1, age / drawingSeconds);
        Effect.Lay(root, Bits.Disc, radius, white, .12f * drawn);
        // Strokes lie 6 degrees apart; at drawn .5 the first 30 are there. The remainders of i
        // vary size and distance without changing from frame to frame.
        for (int i = 0; i < strokes * drawn; i++)
        {
            float degrees = i * 360f / strokes;
            var at = Effect.Around(degrees, radius + .03f * (i % 3));
            var place = root.At(at.X, 0, at.Z, degrees).Stretch(.2f + .04f * (i % 4), 1, .1f + .03f * (i % 3));
            (place with { Look = new(white, .85f, Matter: Matter.Decal) }).Draw(stroke);
        }
        if (drawn == 1) return;
        var hand = Effect.Around(drawn * 360, radius);
        root.At(hand.X, 0, hand.Z, roll: -24, pitch: 14).Draw(stick);
    }
}
