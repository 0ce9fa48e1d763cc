/*
 * Stands between the shops and the payment provider: it looks up items, writes their prices for
 * the player and runs purchases. LoadService has to succeed first, since lookups only see goods
 * that the provider has loaded. Prices go through CurrencySymbolService as the last step, so codes
 * turn into signs. PurchaseItem blocks nothing by itself but keeps a throbber up until the
 * provider has answered.
 */
using System.Globalization;
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data;
using Halden.Services.Localization;
using Halden.Shops.Offers;
using Halden.Ui;
using Quillfen.Kinlay.Backend;
using Quillfen.Stratum.Logging;

namespace Halden.SignIn.Payments;

/// <summary>What the shops ask about goods that cost real money.</summary>
public sealed class PaymentService : IService
{
    [ZInject] readonly CurrencySymbolService currencySymbolService = null!;
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly IPlatformPaymentProvider paymentProvider = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    public async Task LoadService(CancellationToken token)
    {
        // Another player may have another store.
        paymentProvider.Reset();
        // Reset has to come first, or Initialize would return the earlier success. A load that
        // fails stops the service from starting.
        if (!await paymentProvider.Initialize()) throw new InvalidOperationException("Cannot init payments");
    }

    public MarloPaymentItem? GetItem(string product, string productId) => paymentProvider.GetProductItem(product, productId);
    /// <summary>
    /// Uses GetItem and not Find, so asking about an unknown item writes no warning.
    /// </summary>
    public bool IsItemExist(ShopItemModel model) => GetItem(model.ProductName ?? "", model.ProductId ?? "") != null;

    /// <summary>As the player reads it; empty for what the store does not know.</summary>
    public string GetRealPrice(string productName, string productId) => Find(productName, productId) switch
    {
        null => "",
        { Price: 0 } => localizationService.LocalizedOrKey(LocalizationKeys.free),
        var item => currencySymbolService.ReplaceDisplayRealPriceCurrencies(item.GetDisplayLocalPrice()),
    };

    /// <summary>The price before a discount of so many percent; empty where there is none to tell.</summary>
    public string GetDiscountPrice(string productName, string productId, float discount)
    {
        // A discount of 100 would divide by zero below, and a larger one would give a negative
        // price.
        if (discount >= 100 || Find(productName, productId) is not { } item) return "";
        // The local price is what remains after the discount: at 25 percent off, 7.49 gives 100 /
        // 75 * 7.49 = 9.9867, shown as 9.99.
        double price = 100 / (100 - (double)discount) * item.LocalPrice;
        // Above 100 the cents are dropped, so 149.98 becomes 150.
        price = Math.Round(price, price > 100 ? 0 : 2);
        // The number has a point in any language and no trailing zeros, and the currency's id
        // follows without a space, as in "9.99USD", before the signs are put in.
        return currencySymbolService.ReplaceDisplayRealPriceCurrencies(price.ToString(CultureInfo.InvariantCulture) + item.Currency?.Id);
    }

    /// <param name="paymentId">The game server's number of this purchase.</param>
    public async Task<bool> PurchaseItem(ShopOfferModel offer, uint paymentId)
    {
        guiController.SetThrobber(this);
        try
        {
            bool isBought = await paymentProvider.BuyProduct(offer.Id, offer.PurchaseUid, offer.ProductName ?? "", offer.ProductId ?? "", paymentId);
            if (isBought) EngineConsole.Log($"<color=yellow> Successfully purchased '{offer.Id} (payment {paymentId})'");
            else EngineConsole.LogError($"<color=red> Failed to purchase '{offer.Id}' (payment {paymentId})");
            // False covers deferred and cancelled purchases as well as failed ones.
            return isBought;
        }
        finally
        {
            // Runs after an exception too, so the throbber can't stay up.
            guiController.RemoveThrobber(this);
        }
    }

    MarloPaymentItem? Find(string productName, string productId)
    {
        var item = GetItem(productName, productId);
        if (item == null) EngineConsole.LogWarning($"Failed to get price for product {productName} with id {productId}");
        return item;
    }
}
