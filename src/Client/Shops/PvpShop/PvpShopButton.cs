/*
 * Shows the shop's state and remaining time at home and opens the window that fits the state.
 * UpdateView reads the event's state into lastState, and colour, icon and click all follow that
 * stored value. Events drive UpdateView, while a tick each second renews only the time. The
 * subscription to user updates lasts from creation to destruction, the other two only while the
 * button is enabled.
 */
using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Services.Localization;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PvpShop;

/// <summary>The shop's key at home. It counts down to the end of the run, or to the next one.</summary>
public sealed class PvpShopButton : Widget
{
    const InGameEventTypeEnum shopEvent = InGameEventTypeEnum.PvpShop;
    /// <summary>To whatever stands at its left.</summary>
    const float gap = 24;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PvpShopInactivePopupPresenter pvpShopInactivePopupPresenter = null!;
    [ZInject] readonly PvpShopPresenter pvpShopPresenter = null!;
    readonly Image image = Icon("shop_coin", 76);
    readonly Text timerLabel = Outlined("", 26);
    readonly KitButton pvpShopButton = new(Tone.Slate) { Cut = 28 };
    InGameEventStateTypeEnum lastState;

    bool IsActive => lastState == InGameEventStateTypeEnum.Active;

    public void UpdateView()
    {
        // Read first, because IsActive below and the next click rely on the stored state.
        lastState = inGameEventsController.GetEventState(shopEvent);
        pvpShopButton.Tone = IsActive ? Tone.Blue : Tone.Slate;
        image.Filter = IsActive ? null : Group.Grey;
        UpdateTimer();
        Object.Active = pvpShopPresenter.IsPvpShopUnlocked();
    }

    public void UpdateTimer()
    {
        // Once the moment has passed the label stays at zero instead of turning negative, until an
        // event brings the next one.
        double left = Math.Max(0, inGameEventsController.GetNextChangeRealTime(shopEvent) - clock.Real);
        timerLabel.Value = Helper.GetTimeLocalizedFormat((float)left, localizationService);
    }

    public void OnClick()
    {
        if (!pvpShopPresenter.IsPvpShopUnlocked()) return;
        // The window's life is tied to this button's object by the token. In a state other than
        // these two a click does nothing.
        if (IsActive) pvpShopPresenter.LoadAndShowWindow(Object.Life).Forget();
        else if (lastState == InGameEventStateTypeEnum.Inactive)
            pvpShopInactivePopupPresenter.LoadAndShowWindow(isClosed: false, Object.Life).Forget();
    }

    public void OnPvpShopUpdated() => UpdateView();
    public void OnInGameEventUpdated() => UpdateView();
    public void OnUserUpdated() => UpdateView();

    protected override Component Build()
    {
        pvpShopButton.Show(Column(0, Row(0, image), Outlined("home_btn_duel_shop", 28).Height(32), timerLabel.Size(146, 32)));
        // The gap is part of the width: of 190 units the left 24 stay empty, and the key itself
        // keeps 166.
        return Layers(pvpShopButton.Fill(new Edges(gap, 0, 0, 0))).Size(166 + gap, 172);
    }

    protected override void Created()
    {
        pvpShopButton.Clicked += OnClick;
        Object.Add(new EverySecond(UpdateTimer));
        // Not in Enabled: the hidden button has to hear of the rating that brings it back.
        eventDispatcher.Subscribe<OnUserUpdated>(OnUserUpdated);
    }

    protected override void Destroyed() => eventDispatcher.Unsubscribe<OnUserUpdated>(OnUserUpdated);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnPvpShopUpdated>(OnPvpShopUpdated);
        eventDispatcher.Subscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
        // Makes up for shop and event updates that were triggered while the button was disabled
        // and not subscribed.
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnPvpShopUpdated>(OnPvpShopUpdated);
        eventDispatcher.Unsubscribe<OnInGameEventUpdated>(OnInGameEventUpdated);
    }
}
