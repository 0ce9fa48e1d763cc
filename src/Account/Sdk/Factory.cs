using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Engine.Android;
using Quillfen.Kinlay.Engine.IOS;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Profiles;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Providers.Apple;
using Quillfen.Kinlay.Providers.Google;
using Quillfen.Kinlay.Providers.Practice;
using Quillfen.Kinlay.WebView;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Sdk;

/// <summary>
/// Makes all providers, one of each kind: the provider that logs in is the one that the session names later.
/// </summary>
public sealed class Factory(DeviceHelper device, IMockPaymentDialog mockPaymentDialog, Scope scope) : IDefaultBindGlobal
{
    readonly Dictionary<ProviderType, ISocialProviderInner> providers = [];
    readonly Dictionary<PaymentProviderType, IPaymentProviderInner> paymentProviders = [];
    readonly Dictionary<string, object?> factories = [];
    bool isForDev;

    /// <summary>What makes each kind of provider, by the name of its type. A kind that is not here cannot be used.</summary>
    public Dictionary<string, Func<Factory, object>> Registry { get; } = new()
    {
        ["FakeSN"] = factory => new FakeSNProviderFactory(factory),
        ["MarloGuest"] = factory => new MarloGuestProviderFactory(factory),
        ["Guest"] = factory => new GuestProviderFactory(factory),
        ["Google"] = factory => new GoogleProviderFactory(factory, scope),
        ["AppleID"] = factory => new AppleIDProviderFactory(factory, scope),
        ["GoogleIABv2"] = _ => scope.Get<GoogleIABv2ProviderFactory>(),
        ["Fake"] = _ => new FakeProviderFactory(mockPaymentDialog),
        ["Stub"] = _ => new StubProviderFactory(),
    };

    public DeviceHelper Device { get; } = device;

    /// <summary>Has to be set before the first sign-in.</summary>
    public SignInRoute SignInRoute { get; set; }
    /// <summary>Makes a new provider each time.</summary>
    public bool DisableCachedProviders { get; set; }
    /// <summary>Stands for every payment provider.</summary>
    public IPaymentProviderInner? TestPaymentProvider { get; set; }

    public ISocialProviderInner? CreateProvider(ProviderType providerType, ProviderCommonComponents components)
    {
        if (!DisableCachedProviders && providers.TryGetValue(providerType, out var provider))
        {
            Log.Trace("Factory.CreatedProvider (taken from cache) " + provider.GetType().Name);
            provider.CommonComponents = components;
            return provider;
        }
        Log.Trace("Factory.CreateProvider " + providerType);
        provider = FindFactory<IProviderFactory>(providerType.ToString())?.CreateProvider();
        if (!Log.AssertNotNull(provider, "Cannot create provider with type " + providerType)) return null;
        if (provider is Provider made) made.Id = providerType;
        provider!.CommonComponents = components;
        providers[providerType] = provider;
        return provider;
    }

    /// <param name="data">A provider as a session describes it.</param>
    public ISocialProviderInner CreateProvider(JObject data, ProviderCommonComponents components)
    {
        var type = Tools.JSONDeserialize<ProviderType>(data["id"]);
        var provider = CreateProvider(type, components) ?? throw new NotSupportedException($"Nothing signs in with {type}.");
        Tools.JSONPopulate(data, provider);
        return provider;
    }

    public IPaymentProviderInner? CreatePaymentProvider(PaymentProviderType providerType, PaymentCommonComponents paymentComponents)
    {
        if (TestPaymentProvider != null) return TestPaymentProvider;
        var type = providerType switch
        {
            PaymentProviderType.Apple => PaymentProviderType.AppleIAPv2,
            PaymentProviderType.Google => PaymentProviderType.GoogleIABv2,
            _ => providerType,
        };
        if (!DisableCachedProviders && paymentProviders.TryGetValue(type, out var provider))
        {
            Log.Trace($"Factory.CreatePaymentProvider by type {type} (taken from cache) {provider.GetType().Name}");
            provider.UpdatePaymentComponents(paymentComponents);
            return provider;
        }
        Log.Trace($"Factory.CreatePaymentProvider by type {type}");
        provider = FindFactory<IPaymentProviderFactory>(type.ToString())?.CreatePaymentProvider(paymentComponents);
        if (provider == null)
        {
            Log.Warning($"Factory.CreatePaymentProvider: There is no factory for payment type {type}.");
            return null;
        }
        if (provider is PaymentProvider made) made.Provider = type;
        Log.Trace($"Factory.CreatePaymentProvider by type {type}, result = {provider.GetType().Name}");
        paymentProviders[type] = provider;
        return provider;
    }

    /// <param name="data">A payment service as a session describes it.</param>
    public IPaymentProviderInner? CreatePaymentProvider(JObject data, PaymentCommonComponents paymentComponents)
    {
        var provider = CreatePaymentProvider(Tools.JSONDeserialize<PaymentProviderType>(data["pay_provider"]), paymentComponents);
        if (provider != null) Tools.JSONPopulate(data, provider);
        return provider;
    }

    /// <param name="platform">Is not consulted: each provider's factory knows its own gateways.</param>
    public IProviderGateway? CreateGateway(ISocialProviderInner provider, Platform platform, ProviderCommonComponents? components)
    {
        var gateway = FindFactory<IProviderFactory>(provider.Id.ToString())?.CreateGateway(components);
        Log.AssertNotNull(gateway, "Cannot create gateway with type " + provider.Id);
        Log.Trace("Factory.CreateGateway() result = " + gateway?.GetType().Name);
        return gateway;
    }

    public InitAndLoginParams CreateProviderInitParams(ProviderType provider, LoginType loginType) =>
        FindFactory<IProviderFactory>(provider.ToString())?.CreateInitParams(loginType) ?? new DummyInitAndLoginParams(provider, loginType);

    public IProviderMixin? CreateProviderMixin(ISocialProviderInner provider) =>
        provider.Id == ProviderType.Guest ? new GuestProviderMixin(provider, Device, CreateProviderMixinSettings(provider.Id))
        : KinlayEngineUtils.GetPlatform is Platform.ANDROID or Platform.IOS ? new MobileProviderMixin(provider, Device)
        : null;

    public static GuestProviderMixinSettings? CreateProviderMixinSettings(ProviderType providerType) =>
        providerType == ProviderType.Guest ? new(KinlaySettings.Config?.Guest.ClientToken) : null;

    /// <summary>Null for the one network that needs a holder of its own, which is not part of this program.</summary>
    public static ProfileRequestHolder? CreateProfileRequestHolder(ProfileRequestHolderInitParam initParams, ProfileRequestHolderSettings settings) =>
        settings.ProviderType == ProviderType.Vkontakte
            ? TypesUtils.AssemblyCreateObjectOfType<ProfileRequestHolder>(
                "VkontakteProfileRequestHolder", "Quillfen.Kinlay.Providers", "Kinlay.ProviderVkontakte", initParams, settings)
            : new(initParams, settings);

    public static IDevice CreateDevice(Scope scope, Platform platform) => platform switch
    {
        Platform.ANDROID => new Engine.Android.Device(scope.Get<AndroidBridge>()),
        Platform.IOS => new Engine.IOS.Device(scope.Get<IOSBridge>()),
        _ => scope.Get<SystemInfoDevice>(),
    };

    public IWebViewAdapter CreateWebViewAdapter(string? editorRedirectUrl)
    {
        if (KinlayEngineUtils.IsEditor || !KinlayEngineUtils.GetPlatformIsMobile) return new EditorWebViewAdapter { RedirectUrl = editorRedirectUrl };
        var plugin = new PracticeWebView(scope.Get<IRequestResponseManager>(), scope.Get<PracticeSignIn>(), scope.Get<IPracticeAccountFront>());
        return new AndroidWebViewAdapter(plugin);
    }

    /// <summary>Providers made for development are no use outside of it, nor the other way round.</summary>
    public void UpdateCache(bool cacheIsForDevProviders)
    {
        if (cacheIsForDevProviders == isForDev) return;
        isForDev = cacheIsForDevProviders;
        if (providers.Count == 0) return;
        Log.Trace($"Factory.UpdateCache({isForDev}). Cache for providers is reset.");
        providers.Clear();
    }

    /// <summary>Each name is tried once.</summary>
    T? FindFactory<T>(string name) where T : class
    {
        try
        {
            if (factories.TryAdd(name, null)) factories[name] = Registry.GetValueOrDefault(name)?.Invoke(this);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        return factories[name] as T;
    }
}
