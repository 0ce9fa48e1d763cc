/*
 * Finds the target's Image and tweens its colour over the entry's own duration; without an Image,
 * Find logs the warning and Animate returns null.
 */
using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Tints an image with the hexadecimal colour in str.</summary>
public sealed class DoColorChangeLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput) =>
        Find<Image>(target, "Animation fade apply only on image!")?.ColorTo(GUIUtils.HexToColor(savedData.str), duration).Ease(curve);
}
