using Engine;

namespace Halden.Ui.AnimationLibrary;

public static class AnimationHelper
{
    /// <summary>The tween of a named animation, paused. None for an unknown name, or a target that lacks what it animates.</summary>
    /// <param name="customDuration">0 for the animation's own.</param>
    public static Tween? GetCustomAnimation(
        Component target, string name, bool fromCurrentValues = false, float customDuration = 0, object? animationInput = null)
    {
        var entry = GUIConstants.animationPacks.FirstOrDefault(entry => entry.name == name)?.Copy();
        var tween = entry?.Animate(target, fromCurrentValues, customDuration, animationInput)?.Follow(Timing.Unscaled);
        tween?.IsPaused = true;
        return tween;
    }

    /// <param name="loops">Negative for ever.</param>
    internal static Tween SetLoops(this Tween tween, int loops, Rounds loopType) =>
        tween.Repeat(loopType, loops < 0 ? int.MaxValue : Math.Max(1, loops));
}
