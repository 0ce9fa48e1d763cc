using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>Sells for real money, as long as a player is signed in.</summary>
public sealed class MarloPaymentManager
{
    MarloPaymentProvider? paymentProvider;
    IPaymentProvider? payment;

    /// <summary>A product of the store, whether it can be bought now, and why not.</summary>
    public event Action<string, bool, string?>? StoreItemAvailableToPurchaseChanged;
    public event Action<ItemPurchaseSucceededData>? ItemPurchaseSucceeded;

    MarloPaymentProvider Provider => paymentProvider
        ?? throw new MarloPaymentException("Perhaps MarloManager is not authorized yet or no suitable PaymentProvider found");

    public void Init(IMarloServerData serverData, IKinlaySDK kinlay, MarloHttpConnection http)
    {
        if (!MarloVerify.HasPaymentServices(kinlay)) return;
        payment = kinlay.Payment!;
        paymentProvider = MarloPaymentProviderFactory.Create(serverData, kinlay, http);
        paymentProvider.StoreItemAvailableToPurchaseChanged += OnAvailabilityChanged;
        payment.ItemPurchaseSucceeded += OnPurchaseSucceeded;
    }

    public void Uninit()
    {
        if (paymentProvider == null) return;
        paymentProvider.Uninit();
        paymentProvider = null;
        payment!.ItemPurchaseSucceeded -= OnPurchaseSucceeded;
    }

    /// <summary>Brings the catalogue in the server data up to date.</summary>
    /// <param name="extraHttpArgs">What the backend shall know beside the currency.</param>
    public async MarloTask<LoadInfoResult> LoadInfo(Dictionary<string, string>? extraHttpArgs, CancellationToken token) =>
        await Provider.LoadInfo(extraHttpArgs, token);

    /// <param name="extraData">Goes with the payment.</param>
    public async MarloTask<BuyResult> Buy(MarloPaymentItem? item, JObject extraData, CancellationToken token) => await Provider.Buy(item, extraData, token);

    public bool CheckItemStoreIsAvailable(MarloPaymentItem item) => Provider != null && item.IsAvailableToPurchase();

    void OnAvailabilityChanged(string product, bool isAvailable, string? error) => StoreItemAvailableToPurchaseChanged?.Invoke(product, isAvailable, error);
    void OnPurchaseSucceeded(ItemPurchaseSucceededData data) => ItemPurchaseSucceeded?.Invoke(data);
}
