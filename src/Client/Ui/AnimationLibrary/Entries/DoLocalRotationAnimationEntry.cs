using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Turns the shorter way to the z of toV3, the one axis that the interface turns about.</summary>
public sealed class DoLocalRotationAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput) =>
        target.Rect.TurnTo(savedData.toV3.Z, Seconds(customDuration)).Ease(curve).Delay(delay).SetLoops(savedData.loops, savedData.loopType);
}
