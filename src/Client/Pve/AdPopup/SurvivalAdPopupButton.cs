/*
 * Shows a button with the time that a film would take off the opening of a region, and leads to
 * the popup that offers the film. UpdateView decides whether the button is seen, on enabling and
 * again at either of the two ad events, while Tick only renews the time on it, about once a
 * second. A click hands over to SurvivalAdPopupPresenter, which shows the popup and runs the film.
 */
using Engine;
using Halden.Common;
using Halden.Services.Ads;
using Halden.Services.Localization;
using Halden.Shops.SlotMachine;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.AdPopup;

/// <summary>
/// Leads to the film that shortens an opening, and says by how much. It is seen while there is a film to show.
/// </summary>
public sealed class SurvivalAdPopupButton : Widget, ITickable
{
    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly SurvivalAdPopupPresenter popupPresenter = null!;

    readonly Text timeLabel = Label(Tone.Lime, "", 42);
    readonly KitButton filmButton;

    /// <summary>
    /// Scaled clock time of the last label update, from which Tick measures its second.
    /// </summary>
    double lastUpdateTime;

    public SurvivalAdPopupButton()
    {
        var icon = Icon("advert", 56, 0, Tone.Lime.Label);
        filmButton = new(Tone.Lime, icon, Label(Tone.Lime, "survival_film_title", 40), timeLabel) { Spacing = 20 };
    }

    public void UpdateView()
    {
        // Switches the inner button and not this widget, whose Enabled and Disabled hold the
        // subscriptions that bring the button back.
        filmButton.Object.Active =
            !string.IsNullOrEmpty(pveService.GetOpeningRegionId()) && adsService.IsAvailable(SurvivalAdPopupView.ActionId);
        UpdateTimer();
    }

    public void UpdateTimer()
    {
        lastUpdateTime = clock.Scaled;
        float saved = pveService.GetOpenRegionAdDecreaseTime();
        timeLabel.Value = "-" + Helper.GetShortTimeLocalizedFormat(saved, localizationService);
    }

    public void Tick()
    {
        if (clock.Scaled - lastUpdateTime >= 1) UpdateTimer();
    }

    protected override Component Build() => Column(0, filmButton.Height(108));

    protected override void Created() => filmButton.Clicked += () => popupPresenter.LoadAndShowWindow(Object.Life).Forget();

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnSlotsAdAvailableChanged>(UpdateView);
        eventDispatcher.Subscribe<OnAdsRewardedViewUpdated>(UpdateView);
        // Events raised while the widget was disabled did not reach it, so the state is read
        // afresh.
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnSlotsAdAvailableChanged>(UpdateView);
        eventDispatcher.Unsubscribe<OnAdsRewardedViewUpdated>(UpdateView);
    }
}
