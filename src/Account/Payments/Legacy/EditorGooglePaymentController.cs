/*
 * Plays a billing service without a store: init reports at once that billing is supported, and an
 * inventory query is answered after one second with products made up from the ids that were asked
 * for. The last part of an id is the price in whole units, and Describe turns it into an
 * EmulatorSKU in the payment provider's default currency. Purchases and consumes go through
 * Refuse, which answers them after the same delay with purchaseFailedEvent. The remaining calls
 * only write to the log or return a constant.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments.Legacy;

/// <summary>Stands in for the billing plug-in where there is none: it reads prices from the products' ids and sells nothing.</summary>
/// <param name="payment">Names the currency.</param>
public sealed partial class EditorGooglePaymentController(IPaymentProvider payment) : IGooglePaymentController
{
    const string name = nameof(EditorGooglePaymentController);
    const int refusalCode = 666;
    static readonly TimeSpan delay = TimeSpan.FromSeconds(1);

    public event Action? billingSupportedEvent;
    public event Action<List<IGooglePurchase>, List<ISKUInfo>>? queryInventorySucceededEvent;
    public event Action<string, int>? purchaseFailedEvent;

    // The mock billing never raises these events.
    public event Action<string>? billingNotSupportedEvent { add { } remove { } }
    public event Action<string>? queryInventoryFailedEvent { add { } remove { } }
    public event Action<string, string>? purchaseCompleteAwaitingVerificationEvent { add { } remove { } }
    public event Action<IGooglePurchase>? purchaseSucceededEvent { add { } remove { } }
    public event Action<IGooglePurchase>? consumePurchaseSucceededEvent { add { } remove { } }
    public event Action<string>? consumePurchaseFailedEvent { add { } remove { } }

    public void enableLogging(bool shouldEnable) => Log.Trace($"{name}.enableLogging()");
    public void setAutoVerifySignatures(bool shouldVerify) => Log.Trace($"{name}.setAutoVerifySignatures()");
    public void unbindService() => Log.Trace($"{name}.unbindService()");
    public bool areSubscriptionsSupported() => true;

    public void init(string? publicKey)
    {
        Log.Trace($"{name}.init()");
        // Raised before init returns, so a listener has to subscribe before it calls init.
        billingSupportedEvent?.Invoke();
    }

    public void queryInventory(string[] skus)
    {
        Log.Trace($"{name}.queryInventory( skus:{string.Join(", ", skus)} )");
        // The list of purchases is empty, and ids without a readable price are left out, so the
        // answer can hold fewer products than were asked for. The event is read when the delay is
        // over, which lets a listener subscribe even after the call.
        MarloTasksUtilities.Delay(delay).Done(() => queryInventorySucceededEvent?.Invoke([], [.. skus.Select(Describe).OfType<ISKUInfo>()]));
    }

    public void purchaseProduct(string sku, string developerPayload) => Refuse(nameof(purchaseProduct));
    public void consumeProduct(string sku) => Refuse(nameof(consumeProduct));
    public void consumeProducts(string[] skus) => Refuse(nameof(consumeProducts));

    void Refuse(string operation)
    {
        Log.Trace($"{name}.{operation}()");
        MarloTasksUtilities.Delay(delay).Done(() => purchaseFailedEvent?.Invoke("Purchase not supported in Editor mode", refusalCode));
    }

    /// <summary>Null for an id that does not end in a price.</summary>
    EmulatorSKU? Describe(string sku) =>
        int.TryParse(Price().Match(sku).Groups[1].Value, CultureInfo.InvariantCulture, out int price)
            ? new(sku, payment.DefaultCurrency, price)
            : null;

    /// <summary>
    /// Takes the digits behind a dot at the very end of the id: "coins.5" gives 5, while "coins5"
    /// and "coins.5a" do not match. More digits than an int can hold make TryParse fail, and such
    /// an id counts as one without a price.
    /// </summary>
    [GeneratedRegex(@"\.(\d+)$")]
    private static partial Regex Price();

    public sealed class EmulatorSKU(string sku, string? currency, int wholePrice) : ISKUInfo
    {
        public string? title { get; set; }
        public string? price { get; set; } = wholePrice.ToString(CultureInfo.InvariantCulture);
        public SKUType type { get; set; } = SKUType.INAPP;
        public string? description { get; set; } = "Mock SKU for " + sku;
        public string productId { get; set; } = sku;
        public string? priceCurrencyCode { get; set; } = currency;
        /// <summary>
        /// The long factor makes this a 64-bit multiplication: a price of 5 becomes 5,000,000, and
        /// 3,000 becomes 3,000,000,000, which an int could not hold.
        /// </summary>
        public long priceAmountMicros { get; set; } = wholePrice * 1_000_000L;
    }
}
