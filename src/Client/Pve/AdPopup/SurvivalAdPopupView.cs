/*
 * Compares the wait for a region without and with a film, and passes on the wish to watch one. The
 * presenter calls ApplyTime when the popup is shown; from then on Tick recounts both times about
 * once a second from the stored end of the wait. A click on the watch button raises onWatchClick,
 * and the presenter answers it by requesting and showing the film.
 */
using Engine;
using Halden.Common;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.AdPopup;

[Template("survival_ad_popup")]
public sealed class SurvivalAdPopupView : Popup, ITickable
{
    public const string ActionId = "survival_film";

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    readonly Text beforeTimeLabel = Label("", 60), afterTimeLabel = Label("", 60, Colors.Growth);
    readonly KitButton closeButton = new(Tone.Slate, "general_btn_cancel");
    readonly KitButton watchButton =
        new(Tone.Lime, Icon("advert", 60, 0, Tone.Lime.Label), Label(Tone.Lime, "survival_film_btn"));

    /// <summary>
    /// The end of the wait is a moment of clock.Real, the last update one of clock.Scaled; the two
    /// must not be compared with each other.
    /// </summary>
    double openRealTime, lastUpdateTime;
    float decreaseTime;

    public event Action<string>? onWatchClick;

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => watchButton;

    /// <param name="decreaseTime">The seconds that a film takes off.</param>
    public void ApplyTime(double openRealTime, float decreaseTime)
    {
        this.openRealTime = openRealTime;
        this.decreaseTime = decreaseTime;
        UpdateView();
    }

    public void UpdateView()
    {
        lastUpdateTime = clock.Scaled;
        float left = (float)Math.Max(0, openRealTime - clock.Real);
        beforeTimeLabel.Value = Helper.GetTimeLocalizedFormat(left, localizationService);
        // Both times stop at zero: with 90 seconds left and 60 taken off it shows 30, with 40 left
        // it shows 0.
        afterTimeLabel.Value = Helper.GetShortTimeLocalizedFormat(Math.Max(0, left - decreaseTime), localizationService);
    }

    public void Tick()
    {
        if (clock.Scaled - lastUpdateTime >= 1) UpdateView();
    }

    protected override Component Content() =>
        Column(44,
            Titled(Heading("survival_film_title")),
            Row(20, Time("survival_film_before", beforeTimeLabel), Icon("forward", 56), Time("survival_film_after", afterTimeLabel)),
            Row(28, closeButton.Grow(), watchButton.Grow(1.5f)).Height(124));

    protected override void Created()
    {
        closeButton.Object.Add(new CloseViewButton());
        watchButton.Clicked += OnWatchClick;
    }

    static Stack Time(string caption, Text label) =>
        Column(6, Small(caption, Colors.Sentence, 30), label).On(Well(20)).Height(180).Grow();

    void OnWatchClick()
    {
        // Locked at the first click, so that one popup does not ask for two films. Once the wait
        // is over, the click raises no event.
        watchButton.IsInteractable = false;
        if (openRealTime > clock.Real) onWatchClick?.Invoke(ActionId);
    }
}
