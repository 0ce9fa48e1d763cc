/*
 * Builds a sequence of the delay, an optional jump and an eased move.
 */
using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Waits at startV3, then moves from fromV3 to toV3.</summary>
public sealed class DoLocalMoveLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput)
    {
        var rect = target.Rect;
        // Takes effect as soon as Animate is called, even if the tween is then paused; a zero
        // vector leaves the target in place.
        if (savedData.startV3 != Vector3.Zero) rect.AnchoredPosition = savedData.startV3.AsVector2();
        var sequence = AfterDelay(target);
        // Runs only after the delay, so the waiting place stays until then.
        if (savedData.fromV3 != Vector3.Zero) sequence.Append(() => rect.LocalPosition = savedData.fromV3.AsVector2());
        return sequence.Append(rect.MoveTo(savedData.toV3.AsVector2(), Seconds(customDuration)).Ease(curve));
    }
}
