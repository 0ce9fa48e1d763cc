/*
 * Shows an object by fading its Group, added if missing, up to full alpha.
 */
using Engine;
using Halden.App;

namespace Halden.Ui.Animations;

/// <summary>A button fades in.</summary>
public sealed class ButtonAnimation : BaseAnimation
{
    public float fadeTime = .3f;

    public override Tween Animate(SceneObject go, bool ignoreTimeScale)
    {
        var group = go.GetOrAddComponent<Group>();
        // Set before the object is activated, so it does not flash up opaque.
        group.Alpha = 0;
        go.Active = true;
        return group.DoFadeWithDestroy(1, fadeTime).Follow(Clock(ignoreTimeScale));
    }
}
