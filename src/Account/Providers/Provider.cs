using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Capabilities;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers;

/// <summary>
/// The life of every sign-in provider: it starts once, then logs in and out. A session that names it fills it from JSON.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class Provider : ISocialProviderInner
{
    public const string FeaturesResourcesName = KinlayConstants.ResourcesNames.FEATURES;

    const string aborted = "Cancellation token was canceled. Login process was aborted";

    readonly Factory factory;
    readonly IProviderMixin? mixin;
    bool autoLogin, needCallLogout;

    /// <param name="id">Chooses the mixin, which stays when the factory gives the provider another id.</param>
    protected Provider(Factory factory, ProviderType id, IProviderGateway? gateway = null)
    {
        this.factory = factory;
        Id = id;
        Gateway = gateway;
        mixin = factory.CreateProviderMixin(this);
    }

    public string Name => Id.ToString();
    [JsonProperty("id")] public ProviderType Id { get; internal set; }
    public Features? Features { get; private set; } = new();
    public IProviderGateway? Gateway { get; private set; }

    [JsonProperty("data")]
    public JToken? Data
    {
        get;
        private set
        {
            field = value;
            DataUpdated();
        }
    }

    public bool Initializing { get; private set; }
    public bool Initialized { get; private set; }
    public bool Logging { get; private set; }
    public bool LoggedIn { get; private set; }

    public PermissionProviderController? Permission { get; protected init; }
    public ViralProviderController? Viral { get; protected init; }
    public LayoutController? Layout { get; protected init; }
    public InitAndLoginParams? InitParams { get; private set; }
    public InitAndLoginResult? LastInitResult { get; private set; }
    public InitAndLoginResult? LastLoginResult { get; private set; }
    public ProviderCommonComponents? CommonComponents { get; set; }

    [JsonProperty("features")] JObject? ServerFeatures { get; set; }
    private protected string Kind => GetType().Name;

    public async MarloTask<InitAndLoginResult> Init(Platform platform, JObject? applicationData, InitAndLoginParams initParams)
    {
        Log.Trace($"{Kind}.Init()");
        if (Initializing)
        {
            Log.Warning($"{Kind}: Init() Already Initializing, waiting...");
            await MarloTasksUtilities.WaitWhile(() => Initializing);
        }
        autoLogin = applicationData != null;
        if (Initialized)
        {
            Log.Trace($"{Kind}: Init() Already Initialized. Returning last init result");
            UpdateInitAndLoginParamsWithoutInit(initParams);
            return LastInitResult!;
        }
        mixin?.Init(platform, applicationData, initParams);
        InitParams = initParams;
        FeaturesSupported.CurrentPlatform = platform;
        Initializing = true;
        try
        {
            Gateway ??= factory.CreateGateway(this, platform, CommonComponents);
            return InitComplete(await DoInit(platform, applicationData, initParams));
        }
        finally
        {
            Initializing = false;
        }
    }

    public async MarloTask<InitAndLoginResult> Login(CancellationToken token)
    {
        Log.Trace($"{Kind}.Login()");
        if (LastInitResult is not { Success: true }) throw new InvalidOperationException("Login called but last init result is null or failed");
        ThrowIfCancelled(token, "Cancellation token already canceled", "Cancellation token already canceled, Logging became false");
        if (Logging)
        {
            Log.Warning($"{Kind}: Init() login is already in proccess; waiting...");
            await MarloTasksUtilities.WaitWhile(() => Logging, token);
            ThrowIfCancelled(token, "Cancellation token canceled", aborted);
        }
        Logging = true;
        mixin?.Login(LastInitResult);
        if (autoLogin)
        {
            Log.Trace($"{Kind}.Login() autocomplete...");
            return LoginComplete(LastInitResult);
        }
        var result = await TryLogin(LastInitResult, token);
        ThrowIfCancelled(token, "Cancellation token canceled", aborted);
        if (!Logging) throw new OperationCanceledException($"{Kind}: while waiting for DoLogin, Logging became false");
        if (result.Success) needCallLogout = true;
        return LoginComplete(result);
    }

    public void Logout()
    {
        Log.Trace($"{Kind}.Logout() {(needCallLogout ? "" : "no need. skipping.")}");
        if (needCallLogout) DoLogout();
        needCallLogout = false;
        ResetlastLoginResult();
    }

    public void KinlayAuthorizedWithSuccess() => DoKinlayAuthorizedWithSuccess();

    public ProviderAuthFeedBack KinlayAuthorizedWithError(ApiError error)
    {
        ResetlastLoginResult();
        return DoKinlayAuthorizedWithError(error);
    }

    public void ResetlastLoginResult()
    {
        LastLoginResult = null;
        LoggedIn = false;
        Logging = false;
    }

    protected abstract MarloTask<InitAndLoginResult> DoInit(Platform platform, JObject? applicationData, InitAndLoginParams initParams);
    protected abstract MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token);
    protected virtual void DoLogout() { }
    protected virtual void DoKinlayAuthorizedWithSuccess() { }
    protected virtual void UpdateInitAndLoginParamsWithoutInit(InitAndLoginParams initParams) => InitParams = initParams;
    protected virtual void DataUpdated() { }

    protected virtual ProviderAuthFeedBack DoKinlayAuthorizedWithError(ApiError error)
    {
        Log.Trace($"{nameof(Provider)}.DoKinlayAuthorizedWithError() message {error.Message}. Code {error.Code}");
        return new(CanTryReauthorize: false);
    }

    /// <summary>The provider outlives a login that throws, and the next one must not wait for it.</summary>
    async MarloTask<InitAndLoginResult> TryLogin(InitAndLoginResult initResult, CancellationToken token)
    {
        try
        {
            return await DoLogin(initResult, token);
        }
        catch (Exception error)
        {
            LoginComplete(InitAndLoginResult.Failed(error.Message));
            throw;
        }
    }

    /// <summary>A failed start is final too: later callers get the same result.</summary>
    InitAndLoginResult InitComplete(InitAndLoginResult result)
    {
        Log.Trace($"{Kind}.InitComplete() {result}");
        mixin?.InitComplete(result);
        LastInitResult = result;
        Initializing = false;
        Initialized = true;
        Permission?.Init();
        Viral?.Init();
        Layout?.Init();
        return result;
    }

    InitAndLoginResult LoginComplete(InitAndLoginResult result)
    {
        Log.Trace($"{Kind}.LoginComplete() {result}");
        mixin?.LoginComplete(result);
        LastLoginResult = result;
        Logging = false;
        LoggedIn = result.Success;
        return result;
    }

    void ThrowIfCancelled(CancellationToken token, string result, string message)
    {
        if (!token.IsCancellationRequested) return;
        LoginComplete(InitAndLoginResult.Failed(result));
        throw new OperationCanceledException($"{Kind}: {message}", token);
    }

    [OnDeserialized]
    void CompleteFeatures(StreamingContext context)
    {
        Features = FeaturesExtensions.DeserializeFeatures(ServerFeatures, FeaturesExtensions.GetClientFeatures(Id, FeaturesResourcesName));
        if (Features == null) return;
        Features.AllPhotoDimensions = FeaturesExtensions.GetAllPhotoDimensions(Id, Features.PhotoDimensions, FeaturesResourcesName);
        Features.AllPhotoInvalidSubstrings = FeaturesExtensions.GetAllInvalidSubstring(Id, Features.PhotoInvalidSubstrings, FeaturesResourcesName);
    }
}
