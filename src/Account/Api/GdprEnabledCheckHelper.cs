/*
 * Asks the account service whether consent is needed, sending along a currency found on the device
 * when the caller names SKUs. Both GdprEnabledCheck overloads run GetCurrency first and then hand
 * their data to GdprEnabledHttpRequest, which turns the reply into a Result. GetCurrency prefers
 * the test currency, then a store that it creates on first need and keeps in a field for later
 * checks. A store that reports an error or answers too late does not end the check: the request
 * then goes out without a currency. OverrideCurrency acts on checks that reach GetCurrency after
 * it was called.
 */
using System.Globalization;
using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Api;

public interface IGdprEnabledCheckHelper
{
    /// <summary>Whether the player has to be asked for consent, by the project's rules.</summary>
    MarloTask<Result<bool>> GdprEnabledCheck(
        IRequestResponseManager http, int projectId, ProviderType providerType, string? clientType, string[]? skus, bool isDev, CancellationToken token);
    /// <summary>The same by the rules of an application.</summary>
    MarloTask<Result<bool>> GdprEnabledCheck(IRequestResponseManager http, string? appId, string[]? skus, bool isDev, CancellationToken token);
    /// <summary>Takes this currency for the player's and asks no store.</summary>
    void OverrideCurrency(string? currency);
}

/// <summary>
/// Asks the account service whether consent is needed before anybody is signed in.
/// The service decides by the currency of the player's store, else by the player's address.
/// </summary>
public sealed class GdprEnabledCheckHelper(Factory factory, Platform? platform = null, PaymentProviderType? paymentType = null)
    : IGdprEnabledCheckHelper, IDefaultBindGlobal
{
    /// <summary>
    /// Limit for each store step on its own: initialization and the SKU query may both use it up
    /// before the request is sent.
    /// </summary>
    const int patience = 10_000;
    /// <summary>
    /// Hides the constructor parameter of the same name, so the methods below see the platform with
    /// the engine's fallback already applied.
    /// </summary>
    readonly Platform platform = platform ?? KinlayEngineUtils.GetPlatform;
    /// <summary>
    /// While this is neither null nor empty, no store is created or asked.
    /// </summary>
    string? testCurrency;
    /// <summary>
    /// Filled by a constructor or by the first GetCurrency that needs it. It stays null where the
    /// platform has no store, and creation is then tried again at the next check.
    /// </summary>
    IMobilePaymentProvider? store;

    public GdprEnabledCheckHelper(Factory factory, string testCurrency, Platform? platform = null)
        : this(factory, platform) => this.testCurrency = testCurrency;

    /// <summary>
    /// A store given here is used as it is, so CreateStore and its choice by platform are not
    /// reached.
    /// </summary>
    public GdprEnabledCheckHelper(Factory factory, IMobilePaymentProvider store, Platform? platform = null)
        : this(factory, platform) => this.store = store;

    public async MarloTask<Result<bool>> GdprEnabledCheck(
        IRequestResponseManager http, int projectId, ProviderType providerType, string? clientType, string[]? skus, bool isDev, CancellationToken token)
    {
        // The test currency is read inside GetCurrency, so with null or empty skus not even that
        // one is sent.
        string? currency = skus is { Length: > 0 } ? await GetCurrency(skus, http) : null;
        var data = new JObject
        {
            ["platform"] = TextOf((int)platform),
            ["provider"] = TextOf((int)providerType),
            ["project"] = TextOf(projectId),
        };
        // Empty values are left out of the body altogether instead of being sent as empty text.
        if (!string.IsNullOrEmpty(currency)) data["cur"] = currency;
        if (!string.IsNullOrEmpty(clientType)) data["client_type"] = clientType;
        return await GdprEnabledHttpRequest(http, null, data, isDev, token);
    }

    public async MarloTask<Result<bool>> GdprEnabledCheck(IRequestResponseManager http, string? appId, string[]? skus, bool isDev, CancellationToken token)
    {
        string? currency = skus is { Length: > 0 } ? await GetCurrency(skus, http) : null;
        // Without a currency the data is null, and the request then has no body at all; the
        // application is named by the path alone.
        return await GdprEnabledHttpRequest(http, appId, currency == null ? null : new() { ["cur"] = currency }, isDev, token);
    }

    /// <summary>
    /// Null or empty gives the choice back to the store; one that was created earlier is used
    /// again.
    /// </summary>
    public void OverrideCurrency(string? currency) => testCurrency = currency;

    /// <summary>Nobody is signed in yet, so the call goes without a session.</summary>
    static async MarloTask<Result<bool>> GdprEnabledHttpRequest(IRequestResponseManager http, string? appId, JObject? data, bool isDev, CancellationToken token)
    {
        // ApiRequest asserts that it gets a session object, so one is passed that holds only
        // IsDev, which picks the host. Its SessionId stays null, and no "sid" is added to the
        // query.
        var request = new ApiRequest<JObject>(new() { IsDev = isDev }, GdprRequestUtils.BuildPath(appId)) { Data = data };
        var reply = await http.RegisterRequest<JObject, GdprResponse>(request, token);
        // A bad HTTP status and an unreadable body also arrive here as Error. A successful reply
        // that is empty or lacks the field counts as false, the default of GdprEnabled.
        return reply.Error is { } error
            ? Result<bool>.ErrorResult(error.Message, error.Code)
            : Result.SuccessResult<bool>(reply.GdprEnabled);
    }

    async MarloTask<string?> GetCurrency(string[] skus, IRequestResponseManager http)
    {
        if (!string.IsNullOrEmpty(testCurrency))
        {
            Log.Trace("Using test currency for GDPR check: " + testCurrency);
            return testCurrency;
        }
        store ??= CreateStore(http);
        if (store == null)
        {
            Log.Trace("Unable to create payment provider for current platform. GDPR will be checked with user's IP address");
            return null;
        }
        var currency = await GetCurrencyInner(store, skus);
        // The error ends in the log and is not returned, because the service can still decide by
        // address.
        if (!currency.Success) Log.Error($"Error while getting currency from PaymentProvider: {currency.ErrorMessage}. Requesting GDPR with user's IP address");
        return currency.Data;
    }

    IMobilePaymentProvider? CreateStore(IRequestResponseManager http)
    {
        // An explicit payment type wins over the platform. Platforms other than these two give
        // null, which leads to a check without a currency.
        var type = paymentType ?? platform switch
        {
            Platform.IOS => PaymentProviderType.AppleIAPv2,
            Platform.ANDROID => PaymentProviderType.GoogleIABv2,
            _ => null,
        };
        // A provider that is not a mobile one becomes null here, and GetCurrency treats that like
        // having no store.
        return type == null ? null : factory.CreatePaymentProvider(type.Value, new() { HttpManager = http }) as IMobilePaymentProvider;
    }

    static async MarloTask<Result<string>> GetCurrencyInner(IMobilePaymentProvider payment, string[] skus)
    {
        // Initialization has to be over before SKUs are requested. InTime gives null when a step
        // went through, and text when it failed or was late.
        if (await InTime(InitPaymentProvider(payment, skus), "Initialization timed out") is { Length: > 0 } failure) return Result<string>.ErrorResult(failure);
        // The task is kept in a variable because InTime passes on only the error text. Past the
        // next check it has ended in time, so reading its Result does not block.
        var query = payment.RequestSKU(skus);
        if (await InTime(ErrorOf(query), "RequestSKU timed out") is { Length: > 0 } refusal) return Result<string>.ErrorResult(refusal);
        if (query.Result.SKUs is not { Length: > 0 } products)
            return Result<string>.ErrorResult("List of SKUs is empty! Try to send another SKU items to constructor");
        // The first product with a code decides: codes "", "EUR", "USD" give "EUR". When no
        // product has one, the result is a success holding null, and no currency is sent.
        string? currency = products.Select(product => product.priceCurrencyCode).FirstOrDefault(code => !string.IsNullOrEmpty(code));
        Log.Trace("Currency selected for GDPR check: " + currency);
        return Result<string>.SuccessResult(currency);
    }

    static async MarloTask<string?> InitPaymentProvider(IMobilePaymentProvider payment, string[] skus)
    {
        // Init is called only on a PaymentProvider that is not initialized yet, so a store kept
        // from an earlier check is not set up twice.
        if (payment is not PaymentProvider { Initialized: false } provider) return null;
        var result = await provider.Init(new(skus));
        return result.Success ? null : "Error on initializing paymentProvider: " + result.ErrorMessage;
    }

    /// <summary>
    /// Reduces the query to its error text, so that InTime can put the same limit on it as on
    /// initialization.
    /// </summary>
    static async MarloTask<string?> ErrorOf(MarloTask<RequestSKUResult> query) => await query is { Success: false, ErrorMessage: var message } ? message : null;

    /// <summary>The store's answer, or the given text when it takes too long; the store itself works on.</summary>
    static async MarloTask<string?> InTime(MarloTask<string?> work, string late)
    {
        // Only the timeout becomes text; other exceptions go on to the caller of the check.
        try
        {
            return await work.OrTimeout(patience);
        }
        catch (TimeoutException)
        {
            return late;
        }
    }

    static string TextOf(int number) => number.ToString(CultureInfo.InvariantCulture);
}

public static class GdprRequestUtils
{
    /// <summary>
    /// Null or empty gives "/v4/gdpr", while "77" gives "/v4/gdpr/77".
    /// </summary>
    public static string BuildPath(string? appId) => "/v4/gdpr" + (string.IsNullOrEmpty(appId) ? "" : "/" + appId);
}
