using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>Keeps the payment provider of the running session.</summary>
public sealed class MarloPaymentManager<TUser, TProduct, TProductItem> : IMarloPaymentManager<TProductItem>
    where TUser : MarloUser where TProduct : MarloPaymentProduct<TProductItem> where TProductItem : MarloPaymentItem, new()
{
    MarloPaymentProvider<TUser, TProduct, TProductItem>? paymentProvider;
    IPaymentProvider? payment;

    public event Action<string, bool, string?>? StoreItemAvailableToPurchaseChanged;
    public event Action<ItemPurchaseSucceededData>? ItemPurchaseSucceeded;

    MarloPaymentProvider<TUser, TProduct, TProductItem> Provider => paymentProvider
        ?? throw new MarloPaymentException("Perhaps MarloManager is not authorized yet or no suitable PaymentProvider found");

    public void Init(IMarloServerData<TUser, TProduct, TProductItem> serverData, IKinlaySDK kinlay, IMarloHttpConnection http)
    {
        if (!MarloVerify.HasPaymentServices(kinlay)) return;
        payment = kinlay.Payment!;
        paymentProvider = MarloPaymentProviderFactory.Create(serverData, kinlay, http);
        paymentProvider.Init();
        paymentProvider.StoreItemAvailableToPurchaseChanged += OnAvailabilityChanged;
        payment.ItemPurchaseSucceeded += OnPurchaseSucceeded;
    }

    public void Uninit()
    {
        if (paymentProvider == null) return;
        paymentProvider.Uninit();
        paymentProvider.StoreItemAvailableToPurchaseChanged -= OnAvailabilityChanged;
        paymentProvider = null;
        payment!.ItemPurchaseSucceeded -= OnPurchaseSucceeded;
    }

    public async MarloTask<LoadInfoResult> LoadInfo(Dictionary<string, string>? extraHttpArgs, CancellationToken token) =>
        await Provider.LoadInfo(extraHttpArgs, token);

    public async MarloTask<BuyResult> Buy(TProductItem? item, JObject extraData, CancellationToken token) =>
        await Provider.Buy(item, extraData, token);

    public bool CheckItemStoreIsAvailable(TProductItem? item) => Provider != null && item.IsAvailableToPurchase();

    void OnAvailabilityChanged(string product, bool isAvailable, string? error) => StoreItemAvailableToPurchaseChanged?.Invoke(product, isAvailable, error);
    void OnPurchaseSucceeded(ItemPurchaseSucceededData data) => ItemPurchaseSucceeded?.Invoke(data);
}
