using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>Loads the catalogue and buys its items where no store has prices of its own.</summary>
public class MarloPaymentProvider<TUser, TProduct, TProductItem>
    where TUser : MarloUser where TProduct : MarloPaymentProduct<TProductItem> where TProductItem : MarloPaymentItem, new()
{
    public const int MAX_PRICE = 9999;

    readonly IMarloServerData<TUser, TProduct, TProductItem> data;
    readonly IMarloHttpConnection http;
    readonly MarloPaymentCurrency defaultCurrency;

    public MarloPaymentProvider(IMarloServerData<TUser, TProduct, TProductItem> data, IKinlaySDK kinlay, IMarloHttpConnection http)
    {
        this.data = data;
        this.http = http;
        Kinlay = kinlay;
        Payment = kinlay.Payment!;
        defaultCurrency = new(Payment.DefaultCurrency, ExchangeRate: 1);
        MarloHelper.Log($"{Kind}: Default currency: {defaultCurrency.Id}");
    }

    /// <summary>A product of the store, whether it can be bought now, and why not.</summary>
    public event Action<string, bool, string?>? StoreItemAvailableToPurchaseChanged;

    /// <summary>The store's, once it is known.</summary>
    public MarloPaymentCurrency Currency
    {
        get => field ?? defaultCurrency;
        protected set
        {
            field = value;
            UpdateCurrency();
        }
    }

    protected IKinlaySDK Kinlay { get; }
    protected IPaymentProvider Payment { get; }
    protected TProduct[] Products => data.Social?.Payment?.GetProducts() ?? [];
    protected string Kind => GetType().Name.Split('`')[0];

    public virtual void Init() { }
    public virtual void Uninit() { }

    public virtual async MarloTask<LoadInfoResult> LoadInfo(Dictionary<string, string>? extraArgs, CancellationToken token)
    {
        extraArgs ??= [];
        extraArgs.TryAdd("currency", defaultCurrency.Id ?? "");
        var form = new Dictionary<string, string> { ["data"] = MarloHelper.Serialize(extraArgs) };
        var response = await http.RegisterRequest(MarloConstants.ApiRequests.PAYMENT_INFO, form, token: token);
        if (response.HttpErrorMessage() is { } error) return new() { ErrorText = error };
        token.ThrowIfCancellationRequested();
        try
        {
            data.Social!.Payment = MarloHelper.Deserialize<PaymentData<TProduct, TProductItem>>(response.Body?.AsText() ?? "")
                ?? throw new JsonException("The reply is empty");
        }
        catch (JsonException exception)
        {
            return new() { ErrorText = $"Got exception while parsing {MarloConstants.ApiRequests.PAYMENT_INFO} response: {exception}" };
        }
        UpdateCurrency();
        return new() { Success = true, LocalCurrencyAppliedSuccessfully = true };
    }

    public async MarloTask<BuyResult> Buy(TProductItem? item, JObject extraData, CancellationToken token)
    {
        if (item == null) throw new MarloPaymentException($"{Kind}.Buy() item cannot be null");
        var answer = new MarloTaskCompletionSource<BuyResult>();
        var request = CreateRequest(item, extraData, response => answer.TrySetValue(new(response)));
        ComposePaymentRequest(item, request);
        token.ThrowIfCancellationRequested();
        Payment.Buy(request, token);
        using var cancelling = token.Register(() => answer.TrySetError(Cancelled("Canceled by cancellation token")));
        var result = await answer.ResultTask;
        if (token.IsCancellationRequested) throw Cancelled("Buying process was canceled by cancellation token");
        return result;

        OperationCanceledException Cancelled(string message) => new(message, token);
    }

    /// <summary>Answers a caller who waits for the catalogue with a callback.</summary>
    public virtual void OnHttpLoadInfoSuccess(Action<LoadInfoResult>? callback) => callback?.Invoke(new() { Success = true });

    /// <summary>Adds how the account service calls the item, where its price does not say enough.</summary>
    protected virtual void ComposePaymentRequest(TProductItem item, PaymentRequest request) { }

    protected void ChangeAvailability(string product, bool isAvailable, string? error) =>
        StoreItemAvailableToPurchaseChanged?.Invoke(product, isAvailable, error);

    PaymentRequest CreateRequest(TProductItem item, JObject extraData, Action<IPaymentResponse> onComplete) => new()
    {
        Amount = (float)item.Price,
        Currency = defaultCurrency.Id,
        Title = item.Title,
        Descr = item.Descr,
        Image = string.IsNullOrEmpty(item.ProductImage) ? null : http.FormatUri(item.ProductImage).ToString(),
        Payload = ComposePayload(item, extraData),
        OnComplete = onComplete,
    };

    JObject ComposePayload(TProductItem item, JObject extraData)
    {
        var payload = new JObject { ["localprice"] = item.LocalPrice, ["localcurrency"] = item.Currency?.Id, ["product"] = item.ProductID };
        if (data.Dev && data.GetSandbox() is { Length: > 0 } sandbox) payload["sandbox"] = sandbox;
        payload.Merge(extraData);
        return payload;
    }

    void UpdateCurrency()
    {
        foreach (var product in Products)
        {
            product.MaxPrice = MAX_PRICE;
            product.Currency = Currency;
        }
    }
}
