/*
 * Holds the data of a signed-in player, which Json.NET fills in from the marked properties, beside
 * two credentials that come through the constructor. Reading the JSON is only the first step:
 * OnDeserialized has to be called afterwards with a factory. It completes the application and
 * turns the raw payment entries into providers; until then PaymentProviders is empty.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Providers;

namespace Quillfen.Kinlay.Sdk;

/// <summary>One player, signed in. It holds credentials: never log it.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class Session(string authString, string? authSig)
{
    public string AuthString { get; } = authString;
    public string? AuthSig { get; } = authSig;

    /// <summary>
    /// Required.Always makes Json.NET throw when the field is missing or null, so the empty
    /// defaults here and below show only before the JSON is read.
    /// </summary>
    [JsonProperty("sid", Required = Required.Always)] public string Id { get; private set; } = "";
    [JsonProperty("distr", Required = Required.Always)] public Distribution Distr { get; private set; }
    [JsonProperty("platform", Required = Required.Always)] public Platform Platform { get; private set; }
    [JsonProperty("project", Required = Required.Always)] public Project Project { get; private set; } = new();
    [JsonProperty("instance", Required = Required.Always)] public ProjectInstance Instance { get; private set; } = new();
    [JsonProperty("application", Required = Required.Always)] public Application Application { get; private set; } = new();
    /// <summary>Opens the connections to the game's servers.</summary>
    [JsonProperty("request_auth", Required = Required.Always)] public string? RequestAuth { get; set; }
    [JsonProperty("user", Required = Required.Always)] public User User { get; private set; } = new();
    [JsonProperty("payload")] public JObject? Payload { get; private set; }
    [JsonProperty("provider_data")] public JToken? ProviderData { get; private set; }
    /// <summary>The push token that the account service knows.</summary>
    [JsonProperty("push_token")] public string? PushToken { get; set; }
    [JsonProperty("reftype")] public Referrer? Referrer { get; private set; }
    [JsonProperty("platform_config")] public PlatformConfig? PlatformConfig { get; private set; }
    /// <summary>
    /// Stays raw JSON because the factory builds the provider from the entry; null counts as an
    /// empty list.
    /// </summary>
    [JsonProperty("payment_services")] JObject[]? PaymentServices { get; set; }

    /// <summary>The first one is used.</summary>
    public IPaymentProviderInner[] PaymentProviders { get; private set; } = [];

    /// <summary>Makes the providers that the session names.</summary>
    internal void OnDeserialized(Factory factory, PaymentCommonComponents paymentCommonComponents, ProviderCommonComponents providerCommonComponents)
    {
        Application.OnDeserialized(factory, providerCommonComponents);
        // Select is lazy: the providers are made on the next line, where duplicates and the nulls
        // of failed entries drop out.
        var created = (PaymentServices ?? []).Select(service => CreatePaymentProvider(factory, service, paymentCommonComponents));
        List<IPaymentProviderInner> providers = [.. created.OfType<IPaymentProviderInner>().Distinct()];
        // The first provider is the one used, so on mobile the store moves to the front: [other,
        // Google] becomes [Google, other]. Without a store the order stays.
        if (Platform.isMobile() && StoreAmong(providers) is { } store)
        {
            providers.Remove(store);
            providers.Insert(0, store);
        }
        PaymentProviders = [.. providers];
    }

    /// <summary>
    /// A Google store wins over an Apple one, even if the Apple one stands earlier in the list.
    /// </summary>
    static IPaymentProviderInner? StoreAmong(List<IPaymentProviderInner> providers) =>
        providers.Find(one => one.Provider is PaymentProviderType.Google or PaymentProviderType.GoogleIABv2) ??
        providers.Find(one => one.Provider is PaymentProviderType.Apple or PaymentProviderType.AppleIAPv2);

    static IPaymentProviderInner? CreatePaymentProvider(Factory factory, JObject service, PaymentCommonComponents components)
    {
        // A broken entry costs only its own provider, not the whole session.
        try
        {
            return factory.CreatePaymentProvider(service, components);
        }
        catch (Exception error)
        {
            Log.Exception(error, "Exception while deserializing PaymentProvider data");
            return null;
        }
    }
}
