/*
 * Shows the texts and the icon that belong to a currency, and passes its two buttons on as events
 * for the presenter. Apply derives the text keys from the currency's data name and decides whether
 * there is a shop to go to. Created ties the buttons to the events, so Apply itself adds no
 * handlers.
 */
using Engine;
using Halden.Data;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Quillfen.Stratum.Data;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.NotEnoughMoney;

[Template("not_enough_money_popup")]
public sealed class NotEnoughMoneyPopupView : Popup
{
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Image icon = Icon("soft", 150, 6);
    readonly Text titleLabel = Heading(), descLabel = Sentence();
    readonly KitButton closeButton = new(Tone.Slate, "general_btn_close"), shopButton = new(Tone.Blue, "");

    public event Action? onGotoShop, onClose;

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => shopButton;

    public void Apply(CurrencyTypeEnum currency)
    {
        string name = dataParser.GetEnumDataName(currency);
        // With the name soft, the keys would be no_soft_popup_title and no_soft_popup_description.
        // A currency therefore needs both texts under its data name.
        titleLabel.Value = localizationService.LocalizedOrKey($"no_{name}_popup_title");
        descLabel.Value = localizationService.LocalizedOrKey($"no_{name}_popup_description");
        icon.Sprite = new VectorIcon(currency == CurrencyTypeEnum.PvpShop ? "shop_coin" : name, null, 6);
        // Currencies not listed here, Unknown among them, throw.
        bool hasShop = currency switch
        {
            CurrencyTypeEnum.Soft or CurrencyTypeEnum.Hard or CurrencyTypeEnum.CasinoToken => true,
            CurrencyTypeEnum.PvpShop => false,
            _ => throw new ArgumentOutOfRangeException(nameof(currency), currency, "Unknown currency"),
        };
        // Without a shop one button is enough: closeButton is hidden, and shopButton takes the
        // closing label. It still raises onGotoShop, which for PvpShop only closes the popup.
        closeButton.Object.Active = hasShop;
        shopButton.Text = localizationService.LocalizedOrKey(hasShop ? "general_btn_to_shop" : "general_btn_close");
    }

    protected override Component Content() =>
        Column(36,
            Titled(titleLabel),
            Layers(icon.Pin(.5f, .5f)).Height(160),
            descLabel,
            Row(28, closeButton.Grow(), shopButton.Grow()).Height(124));

    protected override void Created()
    {
        shopButton.Clicked += () => onGotoShop?.Invoke();
        closeButton.Clicked += () => onClose?.Invoke();
    }
}
