/*
 * Draws the popup in which a player sees an item and picks one of up to two prices. The presenter
 * calls ApplyItem, which clears the previous item, sets title, discount and prices, and then waits
 * for the rewards section to load. A click on a price goes through OnPurchaseClick to onPurchase,
 * and the close button raises onClose; the view itself buys nothing. Price buttons, their amount
 * strips and the sold marks are parallel arrays, in which an index stands for the same index among
 * the item's prices.
 */
using Engine;
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Services.Localization;
using Halden.SignIn.Payments;
using Halden.Ui.Kit;
using Halden.Ui.Notifications;
using Halden.Ui.Widgets;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PurchaseConfirm;

[Template("purchase_confirm_popup")]
public sealed partial class PurchaseConfirmPopupView : Popup
{
    /// <summary>
    /// Shared by the price buttons and the sold marks, so the row keeps its height when one stands
    /// in for the other.
    /// </summary>
    const float buttonHeight = 124;

    [ZInject] readonly GuiNotificationController guiNotificationController = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PaymentService paymentService = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly WalletController walletController = null!;
    readonly Text titleLabel = Heading();
    readonly KitButton closeButton = Close();
    readonly SaleBadge discountContainer = new();
    /// <summary>
    /// Its active state also tells EnterButton whether there are prices: while it is hidden, Enter
    /// closes the popup.
    /// </summary>
    readonly Stack buttonsContainer = Row(28);
    // One of each for a price; the button or the mark shows.
    readonly PriceButtonWidget[] priceButtons = [new(size: 48), new(size: 48)];
    readonly PurchaseConfirmPopupPriceButtonBehaviour[] priceButtonBehaviours = [new(), new()];
    readonly PurchaseContainer[] purchasedContainers = [new(), new()];

    /// <summary>With the place of the price in the row; the store's price comes without a model.</summary>
    public event Action<int, PriceModel?>? onPurchase;
    public event Action? onClose;

    public override Button? EscapeButton => closeButton;

    /// <summary>Enter chooses no price among several.</summary>
    public override Button? EnterButton =>
        !buttonsContainer.Object.Active ? closeButton
        : priceButtons.Where(button => button.IsEnabled).ToArray() is [var only] ? only.Button
        : null;

    /// <param name="priceItem">None when the popup only informs.</param>
    public async Task ApplyItem(
        string itemId, string? itemName, string? itemIcon, ItemData[] rewards,
        ShopItemModel? priceItem, string?[] notificationIds, CancellationToken token)
    {
        // The popup can be filled again while it is open, so whatever the last item switched on
        // has to go first.
        ClearItem();
        Object.Name = $"purchase_confirm_{itemId}";
        // The name may be a localization key or plain text, since LocalizedOrKey falls back to
        // what it was given; a missing name is derived from the rewards.
        string titleKey = string.IsNullOrEmpty(itemName) ? rewardsController.GetDefaultNameKeyByRewards(rewards) : itemName;
        titleLabel.Value = localizationService.LocalizedOrKey(titleKey);
        // Prices are set before the first wait, so they can be used while the pictures load and
        // even if that load fails.
        if (priceItem != null)
        {
            ApplyDiscount(priceItem);
            ApplyPrices(priceItem, notificationIds);
        }
        try
        {
            // Cancellation passes on to the caller. Any other failure is logged and costs the
            // rewards section alone, not the popup.
            await ApplyRewards(itemId, itemIcon, rewards, this.GetTokenWithDestroy(token));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            EngineConsole.LogError($"Failed to show purchase confirm reward '{rewards.FirstOrDefault()}'");
            EngineConsole.LogException(error);
        }
    }

    public void ClearItem()
    {
        Object.Name = "purchase_confirm_none";
        titleLabel.Value = "<unknown>";
        cardCountLabel.Value = "N/A";
        currencyCountLabel.Value = "N/A";
        currencyCountLabel.Color = Colors.Cream;
        // Each of these is switched on again by the method that fills it, so a part added to the
        // popup that does not suit every item belongs in this list.
        Component[] parts = [cardContainer, randomCardsContainer, chestContainer, currencyContainer, buttonsContainer, discountContainer];
        foreach (var part in parts) part.Object.Active = false;
    }

    public void ApplyPrices(ShopItemModel item, string?[] notificationIds)
    {
        // ClearItem hides just the row around these, so the buttons and marks of the previous item
        // are hidden here one by one.
        foreach (var part in priceButtons.Concat<Component>(purchasedContainers)) part.Object.Active = false;
        if (item.IsReal)
        {
            priceButtons[0].SetPrice(paymentService.GetRealPrice(item.ProductName ?? "", item.ProductId ?? ""));
            // A store price uses the first button and has no limit to show. The -1 makes SetAmount
            // write "99+", which stays unseen because hasAmount is false.
            ShowButton(0, hasAmount: false, amount: -1, notificationId: null);
        }
        else
        {
            // Prices beyond the second are not shown. The index is taken before empty prices are
            // skipped, so with a null first price the second still sits on button 1 and reports
            // index 1, as the presenter's result requires.
            foreach (var (index, price) in item.GetPrices().Take(priceButtons.Length).Index())
            {
                if (price == null) continue;
                if (price.IsPurchased)
                {
                    // A free price gets the gift icon without a checkmark, a paid one the icon of
                    // its currency with one.
                    purchasedContainers[index].Show(GetPurchasedIcon(price), hasCheckmark: !price.IsFree);
                    continue;
                }
                priceButtons[index].SetPrice(price);
                // The list of notification ids may be shorter than the prices; a missing id gives
                // null and no mark.
                ShowButton(index, item.HasAmount(index), item.GetAmount(index), notificationIds.ElementAtOrDefault(index));
            }
        }
        buttonsContainer.Object.Active = true;
    }

    public Sprite? GetPurchasedIcon(PriceModel price)
    {
        // Tested first because the line below needs at least one currency in the price.
        if (price.IsFree) return new VectorIcon("gift", Colors.Growth);
        return walletController.GetCurrencyIcon(price.GetCurrencies()[0]);
    }

    public void OnPurchaseClick(PriceButtonWidget button, PriceModel? price)
    {
        // The position in the array is the index of the price, which is why the buttons must keep
        // their order.
        int index = Array.IndexOf(priceButtons, button);
        if (index < 0) EngineConsole.LogError($"Unknown button {button.Object.Name}");
        else onPurchase?.Invoke(index, price);
    }

    protected override Component Content()
    {
        for (int i = 0; i < priceButtons.Length; i++)
        {
            priceButtons[i].Named($"price_{i}").With(priceButtonBehaviours[i].Pin(.5f, 0));
            // Button and mark of the same price are neighbours in the row, and at most one of them
            // is active, so the prices keep their order from left to right.
            buttonsContainer.With(priceButtons[i].Height(buttonHeight).Grow(), purchasedContainers[i].Grow());
        }
        var title = TitleBar(titleLabel);
        return Column(32, title, BuildRewards(), buttonsContainer.Pad(0, 8, 0, 0), discountContainer.Pin(0, 1, 96, -192), closeButton);
    }

    protected override void Created()
    {
        closeButton.Clicked += () => onClose?.Invoke();
        // The handlers are attached here and not in ApplyItem, which runs for each item and would
        // add them again.
        foreach (var button in priceButtons) button.onClick += OnPurchaseClick;
    }

    void ApplyDiscount(ShopItemModel item)
    {
        // The first price with a discount above zero sets the badge, even if a later one is
        // cheaper; null prices fail the comparison. Discount goes in as the badge's fraction.
        if (item.GetPrices().FirstOrDefault(price => price?.Discount > 0) is not { } cheaper) return;
        discountContainer.Fraction = cheaper.Discount;
        discountContainer.Object.Active = true;
    }

    void ShowButton(int index, bool hasAmount, int amount, string? notificationId)
    {
        priceButtons[index].SetNotification(notificationId != null && guiNotificationController.GetNotification(notificationId));
        priceButtons[index].Object.Active = true;
        priceButtonBehaviours[index].SetAmount(hasAmount, amount);
    }

    /// <summary>Stands in the place of a price that is paid already.</summary>
    public sealed class PurchaseContainer : Widget
    {
        readonly Image icon = Icon("gift", 56), checkmark = Icon("check", 48, 0, Colors.Growth);

        public void Show(Sprite? sprite, bool hasCheckmark)
        {
            icon.Sprite = sprite;
            checkmark.Object.Active = hasCheckmark;
            Object.Active = true;
        }

        protected override Component Build() =>
            Row(12, checkmark, icon, Label("sold", 40, Colors.Growth)).On(Well(24, .5f)).Height(buttonHeight);
    }
}
