/*
 * Moves the target along two joined cubic Bézier curves. Begin notes the starting place and
 * tabulates the path's length up to each sample; the function it returns turns the tween's
 * progress into a distance, StepAt finds the step at that distance, and PointAt gives the place.
 */
using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Flies along one fixed path of two curves, at an even speed.</summary>
public sealed class DoPathLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    const int resolution = 10;

    // For each curve its end, then its two control points.
    static readonly Vector2[][] curves =
    [
        [new(-200, 300), new(-100, 100), new(-200, 200)],
        [new(400, 500), new(-200, 500), new(300, 500)],
    ];

    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput) =>
        new Tween(target.Object, duration, () => Begin(target.Rect)).Ease(Ease.Linear);

    static Action<float> Begin(RectTransform rect)
    {
        var start = rect.LocalPosition;
        // Two curves of 10 steps need 21 entries: the first stays 0 and the last holds the whole
        // length.
        float[] lengths = new float[curves.Length * resolution + 1];
        for (int step = 1; step < lengths.Length; step++)
            lengths[step] = lengths[step - 1] + Vector2.Distance(PointAt(start, step - 1), PointAt(start, step));
        return part => rect.LocalPosition = PointAt(start, StepAt(lengths, part * lengths[^1]));
    }

    static float StepAt(float[] lengths, float way)
    {
        // With lengths 0, 10, 30, a way of 20 gives 1 + 10 / 20 = 1.5.
        int step = 0;
        while (step < lengths.Length - 2 && lengths[step + 1] < way) step++;
        return step + (way - lengths[step]) / (lengths[step + 1] - lengths[step]);
    }

    static Vector2 PointAt(Vector2 start, float step)
    {
        // Step 15 is curve 1 at t = 0.5. Step 20 would give index 2, so the cap keeps curve 1 and
        // t becomes 1, its end.
        int index = Math.Min((int)step / resolution, curves.Length - 1);
        float t = step / resolution - index, u = 1 - t;
        var from = index == 0 ? start : curves[index - 1][0];
        var points = curves[index];
        return u * u * u * from + 3 * u * u * t * points[1] + 3 * u * t * t * points[2] + t * t * t * points[0];
    }
}
