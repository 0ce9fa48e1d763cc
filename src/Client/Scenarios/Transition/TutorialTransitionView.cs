using Engine;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Transition;

/// <summary>An iris over the whole window. It is not seen until it is first closed or opened.</summary>
[Template("tutorial_transition")]
public sealed class TutorialTransitionView : BaseView
{
    const float showAnimationTime = 1, hideAnimationTime = 1, maxScale = 23;

    readonly Darkness mask = new(Colors.Outline);
    readonly Stack aperture = Layers();
    Tween? tween;

    /// <param name="enable">True closes the iris, false opens it.</param>
    public void EnableTransition(bool enable)
    {
        tween?.Complete();
        mask.Object.Active = true;
        var hole = aperture.Rect;
        hole.SizeDelta = new(Rect.Size.Length() / maxScale); // At its largest it clears the corners of any window.
        hole.Scale = new(enable ? maxScale : 0);
        tween = enable
            ? hole.ScaleTo(0, showAnimationTime)
            : hole.ScaleTo(maxScale, hideAnimationTime).Then(() => mask.Object.Active = false);
        tween.Follow(Timing.Unscaled);
    }

    protected override Component Build()
    {
        aperture.Pin(.5f, .5f).Rect.Fits = false;
        mask.Open(aperture.Rect, isRound: true);
        mask.Object.Active = false;
        return Layers(mask.Fill(), aperture);
    }
}
