/*
 * Puts the target at its starting point as soon as Animate is called, holds it there for the
 * delay, then eases it home.
 */
using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Comes from startV3, a point in the interface's world, to its parent's pivot.</summary>
public sealed class DoMoveFromGlobalPointLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput)
    {
        var rect = target.Rect;
        rect.Position = savedData.startV3.AsVector2();
        // The jump is in world coordinates but the move in local ones, so zero fits any parent.
        var move = Motions.Change(
            rect.Object, Seconds(customDuration), () => rect.LocalPosition, place => rect.LocalPosition = place, Vector2.Zero, Vector2.Lerp);
        return AfterDelay(target).Append(move.Ease(curve));
    }
}
