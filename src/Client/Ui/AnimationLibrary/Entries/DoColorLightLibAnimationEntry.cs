using Engine;
using Halden.Ui.Components;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Leaves a sliced image its material for the duration, then takes it away.</summary>
public sealed class DoColorLightLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput)
    {
        if (Find<PxSlicedFilledImage>(target, "Animation fade apply only on image") is not { } image) return null;
        return new Sequence(target.Object).Pause(duration).Append(() => image.material = null);
    }
}
