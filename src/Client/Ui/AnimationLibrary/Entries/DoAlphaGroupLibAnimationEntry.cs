using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Waits at the alpha "start", then fades from "from" to "to"; with isCondition back to what it was.</summary>
public sealed class DoAlphaGroupLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput)
    {
        if (Find<Group>(target, "Animation fade apply only on canvas group!") is not { } group) return null;
        float before = group.Alpha, seconds = Seconds(customDuration);
        if (!fromCurrentValues) group.Alpha = savedData.start;
        var sequence = AfterDelay(target)
            .Append(() => group.Alpha = fromCurrentValues ? before : savedData.from)
            .Append(group.FadeTo(savedData.to, seconds).Ease(curve));
        return savedData.isCondition ? sequence.Append(group.FadeTo(before, seconds)) : sequence;
    }
}
