using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Pops out of its place and falls to one side, at most "from" away. Each item takes another way than the last.</summary>
public sealed class DoItemFalloutAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    static readonly float[] spread = [.25f, -.45f, .45f, -.25f, .6f, -.6f, .75f, -.75f, 1];

    [ThreadStatic] // One for each game, also where tests run several.
    static int cursor;

    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput)
    {
        float side = spread[cursor], distance = savedData.from, rise = distance * (1 - Math.Abs(side));
        cursor = (cursor + 1) % spread.Length;
        var rect = target.Rect;
        var source = rect.AnchoredPosition;
        var end = new Vector2(distance * side, rise);
        var top = end / 2 + new Vector2(0, rise);
        return new Tween(target.Object, Seconds(customDuration), () => Show).Ease(curve);

        void Show(float part)
        {
            rect.AnchoredPosition = source + (part < .5f ? top * 2 * part : Slerp(top, end, 2 * part - 1));
            rect.Scale = new(2 * (1 - Math.Abs(part - .5f)));
        }
    }

    /// <summary>Blends direction and length apart, which bends the way round the source.</summary>
    static Vector2 Slerp(Vector2 from, Vector2 to, float part)
    {
        float angle = float.Lerp(MathF.Atan2(from.X, from.Y), MathF.Atan2(to.X, to.Y), part);
        return new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * float.Lerp(from.Length(), to.Length(), part);
    }
}
