using Engine;

namespace Halden.Ui.AnimationLibrary.Entries;

/// <summary>Writes the label's own text letter by letter.</summary>
public sealed class DoAlphaCharLibAnimationEntry(LibAnimationData data) : LibAnimationEntry(data)
{
    public override Tween? Animate(Component target, bool fromCurrentValues, float customDuration, object? animationInput)
    {
        if (Find<Text>(target, "Animation fade apply only on text label!") is not { } label) return null;
        string text = label.Value;
        var typing = label.TypeTo(text, duration).Ease(curve);
        // Else the next typing would take the stump for the whole text.
        typing.Killed += () => label.Value = text;
        return typing;
    }
}
