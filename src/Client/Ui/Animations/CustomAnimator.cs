using Engine;

namespace Halden.Ui.Animations;

/// <summary>Plays one animation on its own object from the beginning.</summary>
public sealed class CustomAnimator(BaseAnimation animation) : Component
{
    protected override void Created() => animation.Animate(Object, ignoreTimeScale: false);
}
