/*
 * Holds what payment providers have in common: the settings read from JSON, one shared
 * initialisation, the common components and the event for a sold product. Init runs the subclass's
 * DoInit and keeps its result; Buy is left to subclasses, which have to look at Initialized and
 * LastInitResult first. Only members marked with JsonProperty are read from JSON, so filling the
 * object again leaves the state of the initialisation alone.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Payments;

/// <summary>The life of every payment provider. Each session may fill it anew.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class PaymentProvider(PaymentCommonComponents components) : IPaymentProviderInner
{
    public event Action<ItemPurchaseSucceededData>? ItemPurchaseSucceeded;

    /// <summary>The number of the payment service at the backend.</summary>
    [JsonProperty("id")] public int Id { get; private set; }
    [JsonProperty("pay_provider")] public PaymentProviderType Provider { get; internal set; }
    [JsonProperty("currencies")] public string[]? Currencies { get; private set; }
    [JsonProperty("default_currency")] public string? DefaultCurrency { get; private set; }
    [JsonProperty("name")] public string? Name { get; private set; }
    [JsonProperty("sku_list")] public string[]? SkuList { get; protected set; }
    [JsonProperty("products_prefix")] public string? ProductsPrefix { get; private set; }
    [JsonProperty("products")] public JObject? Products { get; private set; }

    public bool Initializing { get; private set; }
    /// <summary>
    /// Also true after DoInit has returned a failure, so LastInitResult.Success tells whether the
    /// provider can be used.
    /// </summary>
    public bool Initialized { get; private set; }
    public bool AuthorizedSuccess { get; private set; }
    public Result? LastInitResult { get; private set; }
    public PaymentCommonComponents CommonComponents { get; private set; } = components;
    public PaymentInitParams? InitParams { get; private set; }
    private protected string Kind => GetType().Name;

    /// <summary>Starts once; a failure is final and later callers get it too.</summary>
    public async MarloTask<Result> Init(PaymentInitParams? initParams)
    {
        if (Initializing)
        {
            Log.Warning($"{Kind}.Init(): Already Initializing, waiting...");
            // A finished start is then shared, and this caller's parameters are ignored. If DoInit
            // threw, this caller goes on and starts it again.
            await MarloTasksUtilities.WaitWhile(() => Initializing);
        }
        if (Initialized)
        {
            Log.Trace($"{Kind}.Init(): Already initialized");
            return LastInitResult!;
        }
        Log.Trace($"{Kind}.Init()");
        InitParams = initParams;
        Initializing = true;
        try
        {
            LastInitResult = await DoInit(initParams);
            // Set after the result, so whoever sees true finds LastInitResult filled. An exception
            // from DoInit skips this line, and a later Init can try again.
            Initialized = true;
            Log.Trace($"{Kind}.InitComplete() ");
            return LastInitResult;
        }
        finally
        {
            // Needed after an exception too, or callers in WaitWhile would wait for ever.
            Initializing = false;
        }
    }

    public abstract void Buy(PaymentRequest requestParams, CancellationToken token);

    public void KinlayAuthorizedWithSuccess() => DoKinlayAuthorizedWithSuccess();
    public void KinlayAuthorizedWithError(ApiError error) => DoKinlayAuthorizedWithError(error);

    public void UpdatePaymentComponents(PaymentCommonComponents components)
    {
        var previous = CommonComponents;
        // Swapped before the hook runs: an override finds the new components in CommonComponents
        // and the old ones in its argument.
        CommonComponents = components;
        DoUpdatePaymentComponents(previous);
    }

    protected abstract MarloTask<Result> DoInit(PaymentInitParams? initParams);
    protected virtual void DoKinlayAuthorizedWithSuccess() => AuthorizedSuccess = true;
    protected virtual void DoKinlayAuthorizedWithError(ApiError error) => AuthorizedSuccess = false;
    protected virtual void DoUpdatePaymentComponents(PaymentCommonComponents previous) { }

    protected void OnItemPurchaseSucceeded(ItemPurchaseSucceededData data)
    {
        Log.Trace("OnItemPurchaseSucceeded. " + data.ProductId);
        // Stamps this provider's type on a copy, so callers need not set it.
        ItemPurchaseSucceeded?.Invoke(data with { ProviderType = Provider });
    }
}
