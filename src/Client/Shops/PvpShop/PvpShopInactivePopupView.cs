/*
 * Draws the popup with title, explanation, countdown and buttons. The presenter calls ApplyState
 * on each show, which picks the texts and fixes the moment of opening; from then on a tick each
 * second renews the time left. Both buttons raise onClose, and the presenter does the closing.
 */
using Engine;
using Halden.Common;
using Halden.Services.Localization;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PvpShop;

[Template("pvp_shop_inactive_popup")]
public sealed class PvpShopInactivePopupView : Popup
{
    public enum StateEnum { Default, Closed }

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Text titleLabel = Heading(), descLabel = Sentence(), timerLabel = Label("", 48);
    readonly KitButton closeContainer = Close(), button = new(Tone.Blue, "general_btn_ok");
    double timerRealTime;

    public event Action? onClose;

    /// <summary>
    /// Escape goes to the OK button because the close button is hidden in the Closed state.
    /// </summary>
    public override Button? EscapeButton => button;
    public override Button? EnterButton => button;

    /// <param name="time">Seconds until the shop opens.</param>
    public void ApplyState(StateEnum state, float time)
    {
        var (titleKey, descKey) = state switch
        {
            StateEnum.Default => ("pvp_shop_popup_closed_title", "pvp_shop_popup_closed_description"),
            StateEnum.Closed => ("pvp_shop_popup_expired_title", "pvp_shop_popup_expired_description"),
            _ => throw new ArgumentOutOfRangeException(nameof(state), state, "Unknown state"),
        };
        // In the Closed state only OK is left to leave the popup.
        closeContainer.Object.Active = state == StateEnum.Default;
        titleLabel.Value = localizationService.LocalizedOrKey(titleKey);
        descLabel.Value = localizationService.LocalizedOrKey(descKey);
        // The seconds become a fixed moment on the clock, so a late or missed tick doesn't add up
        // to an error: at 1000 with 90 seconds left it is 1090, and at 1030 the label shows 60.
        timerRealTime = clock.Real + time;
        UpdateTimer();
    }

    public void UpdateTimer() =>
        timerLabel.Value = Helper.GetTimeLocalizedFormat((float)Math.Max(0, timerRealTime - clock.Real), localizationService);

    public void OnButtonClick() => onClose?.Invoke();

    protected override Component Content() =>
        Column(32,
            TitleBar(titleLabel),
            Row(0, Icon("shop_coin", 200, 6)),
            descLabel,
            Row(0, Chip("timer", timerLabel, 80)),
            button.Height(124),
            closeContainer);

    protected override void Created()
    {
        button.Clicked += OnButtonClick;
        closeContainer.Clicked += OnButtonClick;
        Object.Add(new EverySecond(UpdateTimer));
    }
}
