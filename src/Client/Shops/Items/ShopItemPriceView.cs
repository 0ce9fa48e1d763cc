/*
 * Draws one price in one of four looks: a sum in a currency, free, already purchased, or a store
 * price given as text. Both ApplyPrice methods first call Begin, which clears what the last price
 * left, and then set background, text and icon for their look. The parent tile reads CanPurchase
 * to decide if the offer can be paid. A notification mark follows currentNotificationId and is
 * worked out again on each change event that names this id.
 */
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Notifications;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.Items;

/// <summary>One price on a tile: the store's, an amount of a currency, free, a film, or paid already. The tile takes the tap.</summary>
public sealed class ShopItemPriceView : Widget
{
    const float labelSize = 36, adAnimationScale = 1.2f, adAnimationScaleSpeed = .3f;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GuiNotificationController guiNotificationController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Image backgroundImage = new(), icon = Icon("soft", 44), purchasedCheckmark = Icon("check", 37, 0, Colors.Growth);
    readonly Text label = Label("");
    readonly OldPrice discountContainer = new();
    readonly Component mark = Mark("!", x: -6, y: 4);
    string? currentNotificationId;

    /// <summary>
    /// False until a price is applied, and for one that is purchased already.
    /// </summary>
    public bool CanPurchase { get; private set; }

    /// <param name="realPrice">As the store writes it.</param>
    public void ApplyPrice(string realPrice)
    {
        // A store price has no notification, so the mark goes off.
        Begin(notificationId: null, canPurchase: true);
        ShowKey(Tone.Yellow, realPrice);
    }

    public void ApplyPrice(PriceModel price, string? notificationId)
    {
        Begin(notificationId, canPurchase: !price.IsPurchased);
        // Purchased is asked first, so a free price that has been taken shows as sold and not as
        // free.
        if (price.IsPurchased) ShowPurchased(price);
        else if (price.IsFree) ShowFree(price);
        else ShowAmount(price);
    }

    protected override Component Build()
    {
        var content = Row(10, purchasedCheckmark, icon, label).Pad(12, 0, 12, 7);
        return Layers(backgroundImage.Fill(), content.Fill(), discountContainer.Pin(.5f, 1, 0, 6), mark).Height(86);
    }

    protected override void Enabled() => eventDispatcher.Subscribe<OnGuiNotificationChanged>(OnGuiNotificationChanged);
    protected override void Disabled() => eventDispatcher.Unsubscribe<OnGuiNotificationChanged>(OnGuiNotificationChanged);

    /// <summary>Takes away all that the last price has left.</summary>
    void Begin(string? notificationId, bool canPurchase)
    {
        currentNotificationId = notificationId;
        CanPurchase = canPurchase;
        // The advert icon pulses without end, so its tween must be stopped before the scale is put
        // back.
        icon.Object.KillTweens();
        icon.Rect.Scale = Vector2.One;
        ShowIcon(null);
        purchasedCheckmark.Object.Active = false;
        discountContainer.Hide();
        ShowMark();
    }

    void ShowPurchased(PriceModel price)
    {
        backgroundImage.Sprite = Well(17, .5f);
        label.Value = localizationService.LocalizedOrKey("sold");
        label.Style = Label("", 31, Colors.Growth).Style;
        // A paid price gets a tick beside its currency; a free one shows a gift or advert icon
        // instead.
        purchasedCheckmark.Object.Active = !price.IsFree;
        ShowIcon(price.IsFree ? new VectorIcon(price.IsAdvert ? "advert" : "gift", Colors.Growth) : CurrencyIcon(price));
    }

    void ShowFree(PriceModel price)
    {
        ShowKey(Tone.Lime, localizationService.LocalizedOrKey(LocalizationKeys.free));
        if (!price.IsAdvert) return;
        ShowIcon(new VectorIcon("advert", Tone.Lime.Label));
        // One swing takes (1.2 - 1) / .3, about .67 seconds, and Yoyo runs it back and forth.
        icon.Rect.ScaleTo(adAnimationScale, (adAnimationScale - 1) / adAnimationScaleSpeed).Ease(Ease.InOutSine).Repeat(Rounds.Yoyo);
    }

    void ShowAmount(PriceModel price)
    {
        // The items are summed into one number, 100 and 50 giving 150, while the icon comes from
        // the first currency.
        int amount = price.GetItems().Sum(item => item.count);
        ShowKey(Tone.Blue, GuiHelpers.ToNumberString(amount));
        ShowIcon(CurrencyIcon(price));
        // Comes after ShowIcon, because it takes the sprite set there.
        discountContainer.Show(amount, price.Discount, icon.Sprite);
    }

    void ShowKey(Tone tone, string text)
    {
        backgroundImage.Sprite = new ButtonFace(tone);
        label.Value = text;
        label.Style = Label(tone, "", labelSize).Style;
    }

    void ShowIcon(Sprite? sprite)
    {
        icon.Sprite = sprite;
        icon.Object.Active = sprite != null;
    }

    Sprite? CurrencyIcon(PriceModel price) =>
        walletController.GetCurrencyIcon(price.GetCurrencies().FirstOrDefault());

    void OnGuiNotificationChanged(OnGuiNotificationChanged change)
    {
        if (change.NotificationIds.Contains(currentNotificationId)) ShowMark();
    }

    /// <summary>
    /// No id means no mark, and the controller isn't asked.
    /// </summary>
    void ShowMark() =>
        mark.Object.Active = !string.IsNullOrEmpty(currentNotificationId) && guiNotificationController.GetNotification(currentNotificationId);
}
