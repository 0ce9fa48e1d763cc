using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Payments;
using Quillfen.Kinlay.Profiles;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Viral;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Sdk;

/// <inheritdoc cref="IKinlaySDK"/>
public sealed class KinlaySDK : IKinlaySDKInner
{
    readonly Factory factory;
    readonly InitController controller;

    public KinlaySDK(
        Factory factory, Platform platform, IRequestResponseManager httpManager, IKinlayLogger logger,
        Distribution distr, string? clientType, bool dev, string? sandbox)
    {
        Log.Logger = logger;
        Log.Assert(platform != Platform.UNKNOWN, "Unknown platform!");
        this.factory = factory;
        controller = new(factory);
        HttpManager = httpManager;
        Platform = platform;
        Distr = distr;
        ClientType = clientType;
        ApplicationConfig = new() { Platform = platform, ClientType = clientType };
        ApiSession = new() { Sandbox = sandbox };
        Dev = dev;
        Common.Utils.JSBridge.DebugLog = dev;
        factory.UpdateCache(dev);
        PayloadSerializer = new(httpManager, ApiSession);
    }

    public Session? Session { get; private set; }
    public IRequestResponseManager HttpManager { get; }
    public PayloadSerializer PayloadSerializer { get; }
    public ApiRequestSession ApiSession { get; }
    public ApplicationConfig ApplicationConfig { get; }
    public Distribution Distr { get; }
    public Platform Platform { get; private set; }
    public string? ClientType { get; }
    public PlatformConfig? PlatformConfig { get; private set; }
    public Application? Application { get; private set; }
    public ProjectInstance? Instance { get; private set; }
    public Project? Project { get; private set; }
    public User? User { get; private set; }
    public ISocialProvider? Provider { get; private set; }
    public JObject? Payload { get; private set; }
    public Referrer? Referrer { get; private set; }
    public IPaymentProvider? Payment { get; private set; }
    public ProfileController? Profile { get; private set; }
    public PermissionController? Permission { get; private set; }
    public ViralController? Viral { get; set; }
    public bool AuthorizedSuccess { get; private set; }
    /// <summary>Is not consulted: the third version of the sign-in is the only one.</summary>
    public bool UseAuthV3 { get; set; }

    public bool Dev
    {
        get => ApiSession.IsDev;
        set
        {
            ApiSession.IsDev = value;
            KinlaySettings.IsDev = value;
        }
    }

    public Features? Features => Provider?.Features;
    public ILayoutController? Layout => Inner?.Layout;
    public Version ApiVersion => KinlayConstants.Versions.ApiVersion;

    public string? RequestAuth
    {
        get => Session?.RequestAuth;
        set { if (Session != null) Session.RequestAuth = value; }
    }

    ISocialProviderInner? Inner => Provider as ISocialProviderInner;

    public async MarloTask<InitAndLoginResult> InitAndLogin(InitAndLoginParams providerInitParams, CancellationToken token)
    {
        Log.Trace($"{nameof(KinlaySDK)}.InitAndLogin() Provider={providerInitParams.Provider}");
        Reset();
        var components = new ProviderCommonComponents
        {
            Http = HttpManager,
            Serializer = PayloadSerializer,
            Session = ApiSession,
            CustomCanvasOAuthController = providerInitParams.CustomCanvasOAuthController,
        };
        var provider = factory.CreateProvider(providerInitParams.Provider, components)
            ?? throw new NotSupportedException($"Nothing signs in with {providerInitParams.Provider}.");
        Provider = provider;
        var result = await controller.InitProvider(false, Platform, provider, providerInitParams, null, token);
        if (result.Success && !result.Cancelled) await InitStore(providerInitParams, result);
        return result;
    }

    public async MarloTask<ServerAuthorizeResult> LoadAuthForProject(JObject data, CancellationToken token)
    {
        var request = new ApiRequest<JObject>(ApiSession, KinlayConstants.ApiRequests.AUTH_REQUEST) { Data = data, IsSecret = true };
        var response = await HttpManager.RegisterRequest(HttpExtentions.ToHttpRequest(request), token);
        var reply = await HttpExtentions.ParseHttpMessageAsync<JObject>(response);
        var error = reply.Error ?? ErrorIn(reply.Data);
        var result = new ServerAuthorizeResult { Success = error == null, Data = reply.Data };
        if (error == null) return result;

        result.ErrorMessage = error.Message;
        result.ErrorCode = error.Code;
        result.ErrorData = (JArray?)error.Data;
        Log.Error($"Error while requesting auth: {error.Message}. Code: {error.Code}");
        (Payment as IPaymentProviderInner)?.KinlayAuthorizedWithError(error);
        if (Inner != null && error.Code != KinlayConstants.Http.ErrorCodes.ERR_AUTH_PROJECT_ERROR && response.Status == 200)
            result.CanTryReathorize = Inner.KinlayAuthorizedWithError(error).CanTryReauthorize;
        return result;
    }

    public async MarloTask<AuthorizeResult> Authorize(string authResult, string? authSig, CancellationToken token)
    {
        Log.Trace($"{nameof(KinlaySDK)}.Authorize()");
        var features = await FeaturesExtensions.LoadClientFeaturesAsync(token);
        Log.Assert(features.Success, features.ErrorMessage);
        Reset();
        Session = new(authResult, authSig);
        var session = Session;
        Tools.JSONPopulate(authResult, session);

        var components = new PaymentCommonComponents
        {
            HttpManager = HttpManager,
            ApiSession = ApiSession,
            PlatformConfig = PlatformConfig,
            ApplicationConfig = ApplicationConfig,
        };
        session.OnDeserialized(factory, components, new() { Http = HttpManager, Serializer = PayloadSerializer, Session = ApiSession });
        ApiSession.SessionId = session.Id;
        PayloadSerializer.Settings.UserId = session.User.Id;
        Adopt(session);
        components.PlatformConfig = PlatformConfig;
        Payment = session.PaymentProviders.FirstOrDefault() ?? factory.CreatePaymentProvider(PaymentProviderType.Stub, components);
        MakeControllers();

        var login = await controller.InitProvider(true, Platform, Inner!, null, (JObject?)session.Application.Data ?? [], default);
        components.Gateway = Provider!.Gateway;
        if (!login.Success && Platform is not (Platform.EXTCANVAS or Platform.DESKTOP))
            return new() { ErrorMessage = "Authorize success but initAndLoginResult.Success is false" };
        return await Finish();
    }

    public void Authorize(string authResult, string? authSig, Action<AuthorizeResult>? callback) => Authorize(authResult, authSig, CancellationToken.None)
        .Done(result => callback?.Invoke(result))
        .Fail(error => callback?.Invoke(new() { ErrorMessage = "Exception on Kinlay.Authorize: " + error }));

    public void Logout()
    {
        Log.Trace($"Kinlay.Logout from current provider({Provider?.Id})");
        Inner?.Logout();
    }

    /// <summary>Forgets the account; the session itself stays until the next one.</summary>
    public void Reset()
    {
        Log.Trace("Kinlay.Reset()...");
        if (Provider is { Logging: true })
        {
            Log.Trace("Logout for hanged provider " + Provider.Name);
            Inner?.Logout();
        }
        Provider = null;
        Payment = null;
        Application = null;
        Instance = null;
        Project = null;
        User = null;
        Payload = null;
        Profile = null;
        Permission = null;
        Viral = null;
        AuthorizedSuccess = false;
        RequestAuth = null;
    }

    /// <summary>An account of its own that is not signed in; it shares the providers.</summary>
    public IKinlaySDK Clone() => new KinlaySDK(factory, Platform, HttpManager, Log.Logger, Distr, ClientType, Dev, null);

    /// <summary>Starts the store early; its failure is no reason to keep the player out.</summary>
    async MarloTask InitStore(InitAndLoginParams initParams, InitAndLoginResult login)
    {
        PaymentProviderType? store = initParams.DoNotEarlyInitPaymentProviders ? null : Platform switch
        {
            Platform.ANDROID => PaymentProviderType.GoogleIABv2,
            Platform.IOS => PaymentProviderType.AppleIAPv2,
            _ => null,
        };
        if (store == null)
        {
            Log.Trace("No payment providers for early init. Finish login.");
            return;
        }
        var components = new PaymentCommonComponents
        {
            Gateway = Provider?.Gateway,
            PlatformConfig = PlatformConfig,
            ApiSession = ApiSession,
            ApplicationConfig = ApplicationConfig,
            HttpManager = HttpManager,
            ShouldUseOldPayment = initParams.ShouldUseOldPayment,
        };
        var result = await controller.InitPayment(factory.CreatePaymentProvider(store.Value, components), new(initParams.PaymentInitSKU));
        login.PaymentNotSupported = !result.Success;
        login.PaymentNotSupportedReason = result.ErrorMessage;
    }

    static ApiError? ErrorIn(JObject? reply)
    {
        try
        {
            return Tools.JSONDeserialize<ApiResponseBase>(reply)?.Error;
        }
        catch (Newtonsoft.Json.JsonException)
        {
            Log.Error("Unable to cast response to ApiResponseBase");
            return null;
        }
    }

    /// <summary>Takes over what the session says.</summary>
    void Adopt(Session session)
    {
        if (Platform == Platform.CANVAS && session.Platform is Platform.DESKTOP or Platform.EXTCANVAS)
        {
            ApplicationConfig.Platform = session.Platform;
            Platform = session.Platform;
        }
        else if (Platform != session.Platform || Distr != session.Distr)
            Log.Error($"should not happen; platform =  {Platform}, Session.patform = {session.Platform}, distr = {Distr}, Session.distr = {session.Distr}");
        PlatformConfig = session.PlatformConfig;
        Provider = session.Application.Provider;
        Application = session.Application;
        ApplicationConfig.ApplicationId = Application.Id;
        Instance = session.Instance;
        Project = session.Project;
        User = session.User;
        Payload = session.Payload;
        Referrer = session.Referrer ?? new();
    }

    void MakeControllers()
    {
        User.PhotoDimensions ??= Features?.AllPhotoDimensions;
        User.PhotoInvalidSubstrings ??= Features?.AllPhotoInvalidSubstrings;
        Profile = new(new(HttpManager, ApiSession, Provider), new(Provider!.Id, Application!.Id, Platform), Features?.Methods);
        Permission = new(this);
        Viral = new(this);
    }

    async MarloTask<AuthorizeResult> Finish()
    {
        var payment = Payment as IPaymentProviderInner;
        var paymentResult = payment == null ? null : await controller.InitPayment(payment, null);
        if (payment == null) Log.Warning("Authorization complete. Beware, no payment provider supplied by server.");
        AuthorizedSuccess = true;
        Inner!.KinlayAuthorizedWithSuccess();
        payment?.KinlayAuthorizedWithSuccess();
        PushRegistrarExtension.FinalizePushTokenOnAuthSuccess(this);
        return new() { Success = true, PaymentDisabled = paymentResult?.Success != true, PaymentDisabledReason = paymentResult?.ErrorMessage };
    }
}
