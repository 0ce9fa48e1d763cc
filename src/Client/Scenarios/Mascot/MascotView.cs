using Engine;
using Halden.Common;
using Halden.Scenarios.Overlay;
using Halden.Services.Audio;
using Halden.Ui;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Scenarios.Mascot;

/// <summary>The large bubble, whose tip points at the mascot.</summary>
[Template("mascot")]
public class MascotView : BaseView, ITickable
{
    const float popTime = .22f, nudge = 10, lowHeight = .12f;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;
    protected readonly Text tooltipLabel = new("", new("Roboto-Medium", 40, Colors.Ink)) { Wraps = true };
    readonly Stack movableRect = Layers();
    readonly Image onwardSign = Node(68, Tone.Yellow.Top, Tone.Yellow.Bottom).With(Icon("forward", 36, 0, Tone.Yellow.Label).Pin(.5f, .5f));

    float height = .3f;

    public event Action? onClick;

    /// <summary>The middle of the screen belongs to a window, and the bubble stands below it.</summary>
    public bool IsLow
    {
        get;
        set
        {
            field = value;
            Place();
        }
    }

    protected virtual float Picture => 360;
    protected virtual float TextSize => 44;

    /// <param name="raycastEnabled">All but the bubble is darkened, and every tap is the bubble's.</param>
    /// <param name="anchorY">From the lower edge of the screen, 0, to the upper one, 1; null leaves the bubble where it is.</param>
    public void ApplyText(string text, bool raycastEnabled, float? anchorY)
    {
        height = anchorY ?? height;
        Place();
        tooltipLabel.Value = text;
        audioController.PlaySound(AudioConstant.windowOpen);
        movableRect.Rect.Scale = new(.85f);
        movableRect.Rect.ScaleTo(1, popTime).Ease(Ease.OutBack).Follow(Timing.Unscaled);
        if (raycastEnabled) tutorialPresenter.EnableFade(Object, () => onClick?.Invoke());
        else
        {
            tutorialPresenter.DisableFade(Object);
            tutorialPresenter.SetFadeLayer(Object);
        }
    }

    /// <summary>Shows a sign while a tap leads on. Beside a small bubble another step may be waiting for that tap.</summary>
    public void Tick()
    {
        onwardSign.Object.Active = tutorialPresenter.CatchesTaps;
        onwardSign.Rect.AnchoredPosition = new(-56 + nudge * Ease.PingPong(2 * clock.Unscaled), 0);
    }

    protected override Component Build()
    {
        Object.Add(new Group { CatchesTaps = false }); // Taps are the overlay's, or those of what lies behind.
        onwardSign.Object.Active = false;
        tooltipLabel.Style = tooltipLabel.Style with { Size = TextSize };
        var bubble = Layers(tooltipLabel, onwardSign.Pin(1, 0)).Pad(44, 36, 44, 44).Grow().On(new Bubble(Side.Left, Picture * .3f));
        return Layers(movableRect.With(Row(10, Illustration("cards/duck", Picture), bubble)).Width(1000).Pin(.5f, height)).OnStage();
    }

    protected override void Destroyed() => tutorialPresenter.DisableFade(Object);

    void Place()
    {
        var rect = movableRect.Rect;
        float anchor = IsLow ? lowHeight : height;
        rect.AnchorMin = rect.AnchorMin with { Y = anchor };
        rect.AnchorMax = rect.AnchorMax with { Y = anchor };
    }
}

/// <summary>The small bubble.</summary>
[Template("mascot_mini")]
public sealed class MiniMascotView : MascotView
{
    protected override float Picture => 260;
    protected override float TextSize => 40;
}
