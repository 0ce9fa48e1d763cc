/*
 * Draws either a disc or a rectangle as a decal, depending on which of SetCircle and SetRect was
 * called last. Both store half extents, so for a circle half.X is the radius. Only the circle has
 * turning strokes; the rectangle has four still edges.
 */
using System.Numerics;
using Engine;
using Halden.Art.Effects;

namespace Halden.Match.Hand;

/// <summary>Shows on the ground how far a card will reach: pale, with short strokes that wander around its rim.</summary>
public sealed class BuildRadiusView : Visual
{
    const float strokeLength = .34f, strokeWidth = .07f, strokesPerCell = 11, degreesPerSecond = 12;

    [ZInject] readonly Clock clock = null!;
    Vector2 half;
    bool isRound;

    public Pose BuildTransform => Object.Pose;

    public void SetCircle(float radius)
    {
        half = new(radius);
        isRound = true;
    }

    public void SetRect(Vector2 size)
    {
        half = size / 2;
        isRound = false;
    }

    protected override void Draw(Joint root)
    {
        var pale = root with { Look = new(Vector3.Lerp(root.Look.Side, Vector3.One, .5f), .13f, Shine: .4f, Matter: Matter.Decal) };
        var bright = root with { Look = new(Vector3.One, .95f, Matter: Matter.Decal) };
        if (isRound)
        {
            pale.At(scale: half.X).Draw(Bits.Disc);
            // The count grows with the radius, so the spacing stays about .57: radius 2 gives 22
            // strokes on a rim of 12.57.
            int strokes = (int)(half.X * strokesPerCell);
            // One full turn takes 30 seconds.
            float turn = (float)(clock.Unscaled * degreesPerSecond % 360);
            for (int i = 0; i < strokes; i++) bright.At(yaw: i * 360f / strokes + turn).At(z: half.X).Stretch(strokeLength, 1, strokeWidth).Draw(Marks.Dash);
            return;
        }
        pale.Stretch(2 * half.X, 1, 2 * half.Y).Draw(Marks.Dash);
        // Each pass draws two edges, on opposite sides for -1 and 1.
        foreach (int way in (ReadOnlySpan<int>)[-1, 1])
        {
            bright.At(z: way * half.Y).Stretch(2 * half.X, 1, strokeWidth).Draw(Marks.Dash);
            bright.At(x: way * half.X).Stretch(strokeWidth, 1, 2 * half.Y).Draw(Marks.Dash);
        }
    }
}
