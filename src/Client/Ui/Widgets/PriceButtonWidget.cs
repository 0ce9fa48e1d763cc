using Engine;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Wallet;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Widgets;

/// <summary>
/// A button that shows what something costs and whether the player can pay it.
/// Too little soft or hard currency leaves it usable, so that its owner can offer more.
/// </summary>
/// <param name="tone">Its colour for a price in the game's currencies.</param>
/// <param name="caption">Stands before the price, as "Upgrade".</param>
public sealed class PriceButtonWidget(Tone? tone = null, string? caption = null, float size = 36) : Widget, ILateTickable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Tone tone = tone ?? Tone.Blue;
    readonly Text captionLabel = Label(tone ?? Tone.Blue, caption ?? "", size);
    readonly Text priceLabel = Label(Tone.Blue, "", size);
    readonly Image priceIcon = Picture(size * 1.25f);
    readonly OldPrice oldPriceContainer = new(size * .7f);
    readonly Component notificationContainer = Mark("!");
    readonly KitButton button = new(tone ?? Tone.Blue);
    bool isDirty = true;
    string? realPrice;
    PriceModel? price;

    public event Action<PriceButtonWidget, PriceModel?>? onClick;
    /// <summary>After each refresh: owners add what this button does not show, as the part of a price that is cards.</summary>
    public event Action<PriceButtonWidget, PriceModel?>? onApplied;

    public KitButton Button => button;

    public void SetPrice(PriceModel price)
    {
        this.price = price;
        realPrice = null;
        isDirty = true;
    }

    /// <param name="realPrice">As the store writes it.</param>
    public void SetPrice(string realPrice)
    {
        this.realPrice = realPrice;
        price = null;
        isDirty = true;
    }

    public void SetNotification(bool hasNotify) => notificationContainer.Object.Active = hasNotify;

    public void LateTick()
    {
        if (!isDirty) return;
        isDirty = false;
        Refresh();
    }

    protected override Component Build()
    {
        captionLabel.Object.Active = caption != null;
        SetNotification(false);
        button.Show(captionLabel, priceIcon, priceLabel);
        return Layers(button.Fill(), oldPriceContainer.Pin(.5f, 1), notificationContainer).Height(92);
    }

    protected override void Enabled()
    {
        button.Clicked += Click;
        eventDispatcher.Subscribe<OnMoneyChanged>(OnMoneyChanged);
        eventDispatcher.Subscribe<OnUserCardChanged>(OnUserCardChanged);
        isDirty = true;
    }

    protected override void Disabled()
    {
        button.Clicked -= Click;
        eventDispatcher.Unsubscribe<OnMoneyChanged>(OnMoneyChanged);
        eventDispatcher.Unsubscribe<OnUserCardChanged>(OnUserCardChanged);
    }

    void Click() => onClick?.Invoke(this, price);
    void OnMoneyChanged(OnMoneyChanged change) => isDirty |= price?.GetCurrencies().Contains(change.Type) == true;

    void OnUserCardChanged(OnUserCardChanged change)
    {
        bool IsChangedCard(ItemData item) => item.type == RewardTypeEnum.CardExp && item.item == change.CardId.Value;
        isDirty |= price?.GetItems().Any(IsChangedCard) == true;
    }

    void Refresh()
    {
        oldPriceContainer.Hide();
        bool isBlocked = false;
        if (realPrice != null) Show(realPrice, Tone.Yellow);
        else if (price is { IsFree: true } && price.GetItems().Length == 0) ShowFree();
        // Each item writes its amount; what the last one says is shown, and one that blocks is enough.
        else foreach (var item in price?.GetItems() ?? []) isBlocked |= Apply(item);
        button.IsInteractable = !isBlocked;
        onApplied?.Invoke(this, price);
    }

    /// <summary>Returns whether the player lacks the item and pressing the button would not help him to get it.</summary>
    bool Apply(ItemData item)
    {
        switch (item.type)
        {
            case RewardTypeEnum.CardExp: return !userInventoryController.CanSpendOneItem(item);
            case RewardTypeEnum.Free:
            case RewardTypeEnum.Currency when item.count < 1:
                ShowFree();
                return false;
            case RewardTypeEnum.Currency:
                var icon = Assetry.LoadSprite(walletController.GetCurrencyIconPath(item.currencyItem) ?? "");
                bool isEnough = userInventoryController.CanSpendOneItem(item);
                Show(GuiHelpers.ToNumberString(item.count), tone, icon);
                if (!isEnough) priceLabel.Color = tone.HasLightLabel ? Colors.Short : Tone.Red.Side;
                oldPriceContainer.Show(item.count, price!.Discount, icon);
                return !isEnough && item.currencyItem is CurrencyTypeEnum.CasinoToken or CurrencyTypeEnum.PvpShop;
            default: throw new ArgumentOutOfRangeException("type", item.type, "Unknown price type");
        }
    }

    void ShowFree()
    {
        var icon = price is { IsAdvert: true } ? new VectorIcon("advert", Tone.Lime.Label) : null;
        Show(localizationService.LocalizedOrKey("general_price_free"), Tone.Lime, icon);
    }

    void Show(string text, Tone tone, Sprite? icon = null)
    {
        button.Tone = tone;
        priceLabel.Value = text;
        priceLabel.Style = Label(tone, "", size).Style;
        priceIcon.Object.Active = icon != null;
        priceIcon.Sprite = icon;
    }

    static Image Picture(float size) => new Image { CatchesTaps = false }.Size(size, size);
}
