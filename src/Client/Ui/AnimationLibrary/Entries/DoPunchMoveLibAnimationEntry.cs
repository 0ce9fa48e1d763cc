/*
 * After the delay the scale is set to one in a single step, then the place is punched for
 * customDuration, or for the entry's own duration when that is 0.
 */
using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Is knocked away by toV3 and swings back.</summary>
public sealed class DoPunchMoveLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput) =>
        AfterDelay(target)
            .Append(() => target.Rect.Scale = Vector2.One)
            .Append(target.Rect.Punch(savedData.toV3.AsVector2(), Seconds(customDuration)).Ease(curve));
}
