using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>
/// Signs a player in to the project: consent, login, the project's answer, the session. One manager lives at a time.
/// </summary>
/// <typeparam name="TProject">The project's own record in the server data.</typeparam>
public partial class MarloManager<TUser, TProject, TProduct, TProductItem> : IMarloManager<TUser, TProject, TProduct, TProductItem>
    where TUser : MarloUser where TProduct : MarloPaymentProduct<TProductItem> where TProductItem : MarloPaymentItem, new()
{
    const string destroyed = "MarloManager was destroyed. Create new instance or call Setup() once again.",
        notSetUp = "MarloManager was not setup. Create new instance or call Setup() first.";

    MarloPaymentManager<TUser, TProduct, TProductItem> payment = new();
    CancellationTokenSource? chain;
    bool isDestroyed;

    public MarloManager() { }
    public MarloManager(MarloManagerInitParams initParams) => Setup(initParams);

    public MarloManagerInitParams InitParams { get; private set; } = null!;
    public IMarloHttpConnection Http { get; private set; } = null!;
    public IKinlaySDK Kinlay { get; private set; } = null!;
    public MarloReferrer Referrer { get; private set; } = null!;
    public IMarloPaymentManager<TProductItem> Payment => payment;
    public MarloServerData<TUser, TProject, TProduct, TProductItem> ServerData { get; private set; } = new();
    public bool Authorized { get; private set; }
    /// <summary>What the server has said of itself, also where <see cref="MarloManagerInitParams.LockDevParameter"/> overrules it.</summary>
    public bool IsDevServer { get; private set; }

    IMarloServerData IMarloManager.ServerData => ServerData;

    /// <summary>Why nobody can sign in here; null when somebody can.</summary>
    string? Refusal => isDestroyed ? destroyed : InitParams == null ? notSetUp : null;

    public void Setup(MarloManagerInitParams initParams)
    {
        MarloVerify.MarloManagerInitParams(initParams);
        if (MarloHelper.Instance != null && !MarloHelper.InstanceIsDestroyed)
        {
            MarloHelper.Log("Constructor: You have one instance of MarloManager to be destroyed. Destroying previous...");
            MarloHelper.Instance.Destroy();
        }
        MarloHelper.Instance = this;
        MarloHelper.InstanceIsDestroyed = false;
        isDestroyed = false;
        InitParams = initParams;
        payment = new();
        Http = MarloHttpConnection.Over(initParams.Http, initParams.Domains);
        Kinlay = initParams.Kinlay ?? new KinlaySDK(
            initParams.Factory, initParams.Platform, Http, new MarloLoggerWrapper(),
            initParams.Distr, initParams.ClientType, initParams.Dev, initParams.KinlaySandbox);
        ServerData = new() { Dev = initParams.Dev };
        Referrer = new(Kinlay);
        MarloHelper.Log($"Constructed (dev={initParams.Dev})");
    }

    public MarloTask<MarloAuthorizeResult> AuthorizeWithLogin(InitAndLoginParams authParams, CancellationToken token) =>
        AuthorizeWithLoginInner(authParams, token, secondAttempt: false);

    public async MarloTask<MarloAuthorizeResult> Authorize(JToken? serverData, CancellationToken token)
    {
        MarloHelper.Log($"{nameof(Authorize)}; serverData={WithoutCredentials(serverData)}");
        return Refusal is { } refusal ? Refuse<MarloAuthorizeResult>(refusal) : await AuthorizeMarloAndKinlayWithJson(serverData, StartAuthChain(token));
    }

    public void Logout()
    {
        MarloHelper.Log(nameof(Logout));
        ResetAuthorization();
        Kinlay.Logout();
    }

    public void Destroy()
    {
        if (isDestroyed) MarloHelper.Log("Destroy(). Instance is already destroyed. Create new instance or call Setup() once again.");
        if (Refusal != null) return;
        MarloHelper.Log("Destroy(). Resources released. Create new instance or call Setup() once again;");
        isDestroyed = true;
        if (MarloHelper.Instance == this) MarloHelper.InstanceIsDestroyed = true;
        ResetAuthorization();
        MarloExternalComponentsHelper.RemoveAndUnInit();
        if (Http.Environment is { } environment) environment.RequestAuth = null;
    }

    async MarloTask<MarloAuthorizeResult> AuthorizeWithLoginInner(InitAndLoginParams authParams, CancellationToken token, bool secondAttempt)
    {
        MarloHelper.Log($"{nameof(AuthorizeWithLogin)}; with providerParams. Provider={authParams.Provider}{(secondAttempt ? "; 2nd attempt..." : "")}");
        if (Refusal is { } reason) return Refuse<MarloAuthorizeResult>(reason);
        if (await NeedsConsent(authParams.Provider, token)) return MarloResultConverter.ConvertNeedGdprToMarloAuthResult();
        if (!secondAttempt) token = StartAuthChain(token);

        var login = await InitAndLogin(Kinlay, authParams, token);
        if (!login.Success) return MarloResultConverter.ConvertLoginFailToMarloAuthResult(login);
        var reply = await ServerAuthorize(login.Data, authParams, token);
        if (reply.Success) return await AuthorizeMarloAndKinlayWithJson(reply.Data, token);

        var refusal = MarloResultConverter.ConvertServerResponseToMarloAuthResult(reply);
        if (refusal.ErrorType == MarloAuthorizeError.GDPRRequired) SetGdprEnabledAndResetAcceptedFlag(authParams.Provider);
        else if (reply.CanTryReathorize && !secondAttempt) return await AuthorizeWithLoginInner(authParams, token, secondAttempt: true);
        return refusal;
    }

    MarloTask<bool> NeedsConsent(ProviderType provider, CancellationToken token) => InitParams.Gdpr.ShouldShowGdprWindow(
        InitParams.ProjectId, provider, InitParams.ClientType, InitParams.Dev, InitParams.MobileParams.PaymentInitSKU, Http, token);

    async MarloTask<InitAndLoginResult> InitAndLogin(IKinlaySDK sdk, InitAndLoginParams authParams, CancellationToken token)
    {
        authParams.PaymentInitSKU = InitParams.MobileParams.PaymentInitSKU;
        authParams.ShouldUseOldPayment = InitParams.MobileParams.ShouldUseOldPayment;
        if (InitParams.MobileParams.StandaloneHost is { } host && ProjectRequest.CodeOf(authParams.Provider) is { } code)
        {
            var page = new UriBuilder(host) { Scheme = Uri.UriSchemeHttps, Port = -1, Fragment = "desktoplogin&sn=" + code };
            authParams.CustomDesktopAuthHost = page.Uri.ToString();
        }
        var result = await sdk.InitAndLogin(authParams, token);
        token.ThrowIfCancellationRequested();
        return result;
    }

    async MarloTask<ServerAuthorizeResult> ServerAuthorize(JToken? loginData, InitAndLoginParams authParams, CancellationToken token)
    {
        var result = await Kinlay.LoadAuthForProject(ProjectRequest.Make(loginData, authParams, Kinlay, InitParams), token);
        token.ThrowIfCancellationRequested();
        return result;
    }

    async MarloTask<MarloAuthorizeResult> AuthorizeMarloAndKinlayWithJson(JToken? serverData, CancellationToken token)
    {
        if (serverData == null) return new() { ErrorMessage = "ServerData is null" };
        if (serverData is not JObject data)
            return new() { ErrorMessage = $"ServerData should be of type {JTokenType.Object}, but it is {serverData.Type} instead" };
        LegacyServerJsonWorkAround(data);
        ServerData = MarloHelper.Deserialize<MarloServerData<TUser, TProject, TProduct, TProductItem>>(data)!;
        IsDevServer = ServerData.Dev;
        if (InitParams.LockDevParameter) ServerData.Dev = InitParams.Dev;
        var auth = ServerData.Social?.Auth ?? throw new MarloException("Got null Auth object!");
        if (ServerData.Social.User is { } user) user.RawInitData = data["social"]?["user"] as JObject;

        Kinlay.Dev = ServerData.Dev;
        var answer = await Kinlay.Authorize(auth.ToString(Formatting.None), null, token);
        token.ThrowIfCancellationRequested();
        if (answer.Success) await Complete(token);
        return MarloResultConverter.ConvertAuthJsonToMarloAuthResult(answer, data);
    }

    async MarloTask Complete(CancellationToken token)
    {
        Http.Environment = new()
        {
            Host = ServerData.Host,
            StaticHost = ServerData.StaticHost,
            Scheme = ServerData.GetUrlScheme(),
            Sandbox = ServerData.GetSandbox(),
            BuildVersion = InitParams.Version?.ToString(),
            RequestAuth = Kinlay.RequestAuth,
            ProjectIdent = Kinlay.Project?.Ident,
        };
        MarloExternalComponentsHelper.Init(this);
        payment.Init(ServerData, Kinlay, Http);
        await FindInviter(token);
        token.ThrowIfCancellationRequested();
        Authorized = true;
    }

    /// <summary>Finds out who invited the player. A failure does not keep the player out.</summary>
    async MarloTask FindInviter(CancellationToken token)
    {
        try
        {
            await Referrer.Parse(token);
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            MarloHelper.Log("The inviter is not known: " + error, LogLevel.Error);
        }
    }

    /// <summary>Ends the sign-in that is under way: a new one begins.</summary>
    CancellationToken StartAuthChain(CancellationToken foreignToken)
    {
        MarloHelper.Log("StartAuthChain(); Will resetting previous authorization...");
        if (chain != null) ResetAuthorization();
        chain = CancellationTokenSource.CreateLinkedTokenSource(foreignToken);
        return chain.Token;
    }

    void ResetAuthorization()
    {
        MarloHelper.Log("ResetAuthorization");
        payment.Uninit();
        Authorized = false;
        ResetMerge();
        var ended = chain;
        chain = null;
        ended?.Cancel();
    }

    /// <summary>The server knows better than the stored answer: the player is asked at the next sign-in.</summary>
    void SetGdprEnabledAndResetAcceptedFlag(ProviderType provider)
    {
        InitParams.Gdpr.Storage.SetGdprEnabled(InitParams.ProjectId, provider, InitParams.ClientType, InitParams.Dev, true);
        InitParams.Gdpr.IsGdprAccepted = false;
        MarloHelper.Log("GDPR is automatically enabled! Approval is required from user", LogLevel.Warning);
    }

    static T Refuse<T>(string message) where T : MarloAuthorizeResult, new() =>
        MarloResultConverter.ConvertLoginFailToMarloAuthResultInner<T>(new() { ErrorMessage = message });

    static string? WithoutCredentials(JToken? serverData)
    {
        var shown = serverData?.DeepClone();
        if (shown is JObject data && data["social"] is JObject social) social.Remove("auth");
        return shown?.ToString(Formatting.None);
    }

    /// <summary>Older servers name the project's record otherwise, or split it.</summary>
    static void LegacyServerJsonWorkAround(JObject serverData)
    {
        if (serverData["legacy_project"] is not { HasValues: true } legacy) return;
        if (serverData["project"] is JObject { HasValues: true } project) ((JObject)legacy).Merge(project);
        serverData["project"] = legacy;
        serverData.Remove("legacy_project");
    }
}
