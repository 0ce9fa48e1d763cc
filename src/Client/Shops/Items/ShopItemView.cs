/*
 * Builds a shop tile and keeps it up to date with its item. ApplyItem clears the tile, stores the
 * item, applies discount, prices and availability, and then loads ribbon and reward side by side.
 * The stored currentItem drives what follows: ApplyAgain repeats the whole process from it when
 * the tile is enabled, the language changes, an advert is updated or a shown card changes. Change
 * the item through ApplyItem and ClearItem, as the timer, the taps and the events rely on that
 * field.
 */
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Services.Ads;
using Halden.Shops.PurchaseConfirm;
using Halden.SignIn.Payments;
using Halden.Ui.Components;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Events;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.Items;

/// <summary>
/// An offer of any shop as a tile: its reward, its prices, its discount. It only shows; whoever listens to it buys.
/// A subclass gives the same parts another layout.
/// </summary>
[Template("shop_item")]
public partial class ShopItemView : Widget
{
    const float unavailableAlpha = .5f;
    static readonly SKColor unavailableBackgroundColor = Colors.Sentence;

    [ZInject] readonly AdsService adsService = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly PaymentService paymentService = null!;
    [ZInject] readonly PurchaseConfirmPopupPresenter purchaseConfirmPopupPresenter = null!;
    protected readonly Text titleLabel = Label("", 31), discountTimerLabel = Small("", Colors.Cream);
    protected readonly Image backgroundImage = new(Tile()), ribbonImage = Picture();
    protected readonly SaleBadge discountContainer = new(104);
    protected readonly Stack discountTimeContainer = Row(0), pricesContainer = Row(12), soldContainer = Layers();
    readonly Stack boughtSign = Bought("sold"), unavailableSign = Row(0, Label("shop_unavailable", 31, Colors.Quiet)).On(Well(17, .5f));
    /// <summary>
    /// Two slots in all: an item with IsReal gives the first to the store price and has one left
    /// for others.
    /// </summary>
    readonly ShopItemPriceView[] priceElements = [new(), new()];
    /// <summary>
    /// Set by this class's Build. A subclass with its own Build leaves it null, hence the null
    /// check where it is used.
    /// </summary>
    Group? itemLook;
    ShopItemModel? currentItem;

    /// <summary>With the place from which the goods will fly.</summary>
    public event Action<ShopItemModel?, Vector2>? onClick;

    /// <summary>A tap also opens the popup that says what the item holds.</summary>
    protected virtual bool ShowDetailsOnClick => false;

    /// <summary>False where the item is a part of an offer and has no price of its own: it never looks sold.</summary>
    protected virtual bool HasPrices => true;

    public async Task ApplyItem(ShopItemModel item, CancellationToken token)
    {
        ClearItem();
        Object.Name = $"shop_item_{item.Id}";
        // Stored before the steps below, because UpdateDiscountTimer reads it.
        currentItem = item;
        if (HasPrices)
        {
            ApplyDiscount(item);
            // ApplyPrices runs first, as its result decides if the tile can be available.
            ApplyAvailability(item, isPayable: ApplyPrices(item));
        }
        // Loading is cancelled when the caller cancels or the tile's life ends, whichever comes
        // first.
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(token, Object.Life);
        await Task.WhenAll(ApplyRibbon(item, linked.Token), ApplyReward(item, linked.Token));
    }

    /// <summary>Title, prices and colours stay until the next item writes its own.</summary>
    public void ClearItem()
    {
        Object.Name = "shop_item_none";
        // From here the timer and the events find no item and do nothing.
        currentItem = null;
        Component[] parts =
        [
            cardContainer, randomCardsContainer, chestContainer, currencyContainer, patternImage,
            discountContainer, discountTimeContainer, ribbonImage,
        ];
        foreach (var part in parts) part.Object.Active = false;
    }

    protected override Component Build()
    {
        titleLabel.Style = titleLabel.Style with { LineHeight = 1.05f };
        cardContainer.With(
            baseCardView.Pin(.5f, 1, -44, -150),
            cardAmountLabel.Size(110, 56).Pin(.5f, 1, 82, -150),
            cardProgressBarView.Width(250).Pin(.5f, 0, 6, 128));
        currencyContainer.With(currencyImage.Size(190, 190).Pin(.5f, 1, 0, -138), currencyAmountLabel.Pin(.5f, 0, 0, 138));
        randomCardsContainer.With(randomCardsIconImage.Size(150, 150).Pin(.5f, 1, 0, -150), randomCardsAmountLabel.Pin(.5f, 0, 0, 134));
        chestContainer.With(chestIconImage.Size(226, 226).Pin(.5f, 1, 0, -160), chestAmountLabel.Pin(1, 0, -56, 138));
        var goods = Layers(
            patternImage.Fill(), cardContainer.Fill(), currencyContainer.Fill(), randomCardsContainer.Fill(), chestContainer.Fill(),
            Column(0, titleLabel).Pad(18, 16, 18, 0).Align(.5f, 1).Fill(),
            ribbonImage.Size(96, 96).Pin(0, 1, 36, -36),
            discountContainer.Pin(1, 1, -48, -102),
            discountTimeContainer.Pin(1, 1, -52, -170));
        // Dims the goods alone; background and prices lie outside this group.
        itemLook = goods.Object.Add(new Group());

        foreach (var element in priceElements) pricesContainer.With(element.Grow());
        soldContainer.With(boughtSign.Fill(), unavailableSign.Fill());
        discountTimeContainer.With(discountTimerLabel).Pad(12, 0, 12, 0).On(Strip(.85f));
        return Layers(
            backgroundImage.Fill(),
            goods.Fill(),
            pricesContainer.Size(280, 86).Pin(.5f, 0, 0, 57),
            soldContainer.Size(280, 80).Pin(.5f, 0, 0, 56)).Size(312, 372);
    }

    protected override void Created()
    {
        Object.Add(new DefaultButton()).Clicked += Click;
        Object.Add(new Culled(margin: 48));
        Object.Add(new EverySecond(UpdateDiscountTimer));
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnAdsRewardedViewUpdated>(OnAdsRewardedViewUpdated);
        eventDispatcher.Subscribe<OnUserCardChanged>(OnUserCardChanged);
        localizationService.Changed += ApplyAgain;
        // Catches up with events missed while disabled; with no item it does nothing.
        ApplyAgain();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnAdsRewardedViewUpdated>(OnAdsRewardedViewUpdated);
        eventDispatcher.Unsubscribe<OnUserCardChanged>(OnUserCardChanged);
        localizationService.Changed -= ApplyAgain;
    }

    void Click()
    {
        var details = purchaseConfirmPopupPresenter;
        // A popup that is loading or shown already is left alone, so quick taps don't open it
        // twice.
        if (ShowDetailsOnClick && currentItem is { } item && details is { IsLoading: false, IsShown: false })
            details.LoadAndShowWindow(item.Id, item.Name, item.Icon, item.Rewards, Object.Life).Forget();
        // Raised on each tap, also with a null item after ClearItem, so listeners must check. The
        // position is that of the currency container, whichever reward shows.
        onClick?.Invoke(currentItem, currencyContainer.Rect.Position);
    }

    void OnAdsRewardedViewUpdated()
    {
        if (currentItem is { IsAdvertisement: true }) ApplyAgain();
    }

    void ApplyAgain()
    {
        // Not awaited, so events return without waiting for pictures; the tile's life still ends
        // the loading.
        if (currentItem != null) ApplyItem(currentItem, CancellationToken.None).Forget();
    }

    void ApplyDiscount(ShopItemModel item)
    {
        // The largest discount counts: .1 and .3 give .3. DefaultIfEmpty gives 0 for an item
        // without prices, where Max alone would throw.
        float discount = item.GetPrices().Select(price => price.Discount).DefaultIfEmpty().Max();
        if (discount <= 0) return;
        discountContainer.Object.Active = true;
        discountContainer.Fraction = discount;
        discountTimeContainer.Object.Active = item.HasDiscountTime;
        // Written at once, or the label would show its last text until the next second.
        UpdateDiscountTimer();
    }

    void UpdateDiscountTimer()
    {
        if (currentItem == null || !discountTimeContainer.Object.Active) return;
        // Whole seconds, cut down and not below zero: an end at 100 with the clock at 97.5 gives
        // 2.
        discountTimerLabel.Value = Helper.FormatTimer((int)Math.Max(0, currentItem.DiscountUnscaledTimeEnd - clock.Unscaled));
    }

    /// <summary>True when one of them can still be paid.</summary>
    bool ApplyPrices(ShopItemModel item)
    {
        var prices = item.GetPrices();
        int firstSlot = item.IsReal ? 1 : 0;
        foreach (var (slot, element) in priceElements.Index())
        {
            // For a real item firstSlot is 1, so slot 0 gets index -1, the store price, and slot 1
            // gets prices[0]. Otherwise slot 0 gets prices[0], and with a single price slot 1 is
            // hidden.
            int index = slot - firstSlot;
            element.Object.Active = index < prices.Length;
            if (index < 0) element.ApplyPrice(paymentService.GetRealPrice(item.ProductName ?? "", item.ProductId ?? ""));
            else if (index < prices.Length) element.ApplyPrice(prices[index], item.GetNotificationId(index));
        }
        // Hidden elements keep CanPurchase from an earlier item, so Active must be asked too.
        return priceElements.Any(element => element.Object.Active && element.CanPurchase);
    }

    void ApplyAvailability(ShopItemModel item, bool isPayable)
    {
        // AdActionId is read only for adverts, where it must be set.
        bool isSold = item.IsSold(), lacksAdvert = item.IsAdvertisement && !adsService.IsAvailable(item.AdActionId!);
        bool isAvailable = isPayable && !isSold && item.IsAvailable && !lacksAdvert;
        pricesContainer.Object.Active = isAvailable;
        soldContainer.Object.Active = !isAvailable;
        // Sold wins: an item that is sold and also lacks its advert shows the bought sign.
        boughtSign.Object.Active = isSold;
        unavailableSign.Object.Active = !isSold;
        backgroundImage.Color = isAvailable ? SKColors.White : unavailableBackgroundColor;
        itemLook?.Alpha = isAvailable ? 1 : unavailableAlpha;
    }

    async Task ApplyRibbon(ShopItemModel item, CancellationToken token)
    {
        if (string.IsNullOrEmpty(item.HeaderRibbonIcon)) return;
        ribbonImage.Sprite = await Assetry.LoadAssetAsync<Sprite>(item.HeaderRibbonIcon, token);
        ribbonImage.Object.Active = true;
    }

    /// <summary>
    /// Pictures let taps through to the button on the tile.
    /// </summary>
    static Image Picture() => new() { CatchesTaps = false };
}
