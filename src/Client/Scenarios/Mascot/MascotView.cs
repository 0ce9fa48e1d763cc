using Engine;
using Halden.Scenarios.Overlay;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Mascot;

/// <summary>The large bubble. The words come out of the one who says them.</summary>
[Template("mascot")]
public class MascotView : BaseView
{
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;
    readonly Text tooltipLabel = new("", new("Roboto-Medium", 40, Colors.Ink)) { Wraps = true };
    readonly Stack movableRect = Layers();

    public event Action? onClick;

    protected virtual float Picture => 420;

    /// <param name="raycastEnabled">All but the bubble is darkened, and every tap is the bubble's.</param>
    /// <param name="anchorY">From the lower edge of the screen, 0, to the upper one, 1; null leaves the bubble where it is.</param>
    public void ApplyText(string text, bool raycastEnabled, float? anchorY)
    {
        if (anchorY is { } height)
        {
            var rect = movableRect.Rect;
            (rect.AnchorMin, rect.AnchorMax) = (rect.AnchorMin with { Y = height }, rect.AnchorMax with { Y = height });
            rect.AnchoredPosition = rect.AnchoredPosition with { Y = 0 };
        }
        tooltipLabel.Value = text;
        if (raycastEnabled) tutorialPresenter.EnableFade(Object, () => onClick?.Invoke());
        else
        {
            tutorialPresenter.DisableFade(Object);
            tutorialPresenter.SetFadeLayer(Object);
        }
    }

    protected override Component Build() =>
        Layers(movableRect.With(
            Row(10, Illustration("cards/duck", Picture), Layers(tooltipLabel).Pad(44, 36, 44, 36).Grow().On(new Bubble(Side.Left, Picture * .3f))))
        .Width(1000).Pin(.5f, .3f)).OnStage();

    protected override void Destroyed() => tutorialPresenter.DisableFade(Object);
}

/// <summary>The small bubble.</summary>
[Template("mascot_mini")]
public sealed class MiniMascotView : MascotView
{
    protected override float Picture => 260;
}
