/*
 * Builds a sequence of the delay, an optional jump in scale and an eased change to the final
 * scale.
 */
using System.Numerics;
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Waits at the scale startV3, then grows from fromV3 to toV3.</summary>
public sealed class DoScaleLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput)
    {
        var rect = target.Rect;
        // Takes effect at once, before the delay; a zero vector keeps the current scale.
        if (savedData.startV3 != Vector3.Zero) rect.Scale = savedData.startV3.AsVector2();
        var sequence = AfterDelay(target);
        // Left out for a zero vector, so the target then grows from the scale it has.
        if (savedData.fromV3 != Vector3.Zero) sequence.Append(() => rect.Scale = savedData.fromV3.AsVector2());
        return sequence.Append(rect.ScaleTo(savedData.toV3.AsVector2(), Seconds(customDuration)).Ease(curve));
    }
}
