/*
 * Once the delay is over, the scale is set to one before the punch is played, so a scale left by
 * an earlier animation does not carry into the swing.
 */
using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Swells by toV3 and swings back, num times a second.</summary>
public sealed class DoPunchLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput) =>
        AfterDelay(target)
            .Append(() => target.Rect.Scale = Vector2.One)
            .Append(target.Rect.PunchScale(savedData.toV3.AsVector2(), Seconds(customDuration), savedData.num).Ease(curve));
}
