/*
 * Runs the sign-in and holds what comes of it: the manager, the ids and the connection state.
 * Connect builds parameters, settles consent and makes the manager; then it signs in with the
 * saved provider or, if there is none, signs in a guest, lets the player choose and merges the
 * choice. ReLogin uses the same Merge later and so needs the manager that Connect has made.
 * Answers become results in OnAuthCallback, which also tells the listeners. Forget, called on a
 * restart and by Dispose, cancels the shared life token and drops the manager.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Services.Localization;
using Halden.SignIn.MergeAccounts;
using Halden.Statistics;
using Halden.Ui.Settings;
using Halden.Ui.Splash;
using Quillfen.Kinlay.Backend;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Providers.Apple;
using Quillfen.Kinlay.Providers.Google;
using Quillfen.Kinlay.Providers.Practice;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.SignIn;

/// <summary>Signs the player in: asks for consent where that is needed, then uses the kind of account that the player chose last.</summary>
public sealed class KinlayConnect : IKinlayConnect, IInitializable, IDisposable, IDefaultBindGlobal
{
    public const string providerSaveKey = "KINCONNECT_PROVIDER_SAVE_KEY";

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly GDPRService gdprService = null!;
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly MergeAccountsPresenter mergeAccountsPresenter = null!;
    [ZInject] readonly SettingsPresenter settingsPresenter = null!;
    [ZInject] readonly SplashPresenter splashPresenter = null!;
    [ZInject] readonly StatisticController statisticController = null!;
    [ZInject] readonly PracticeSignIn practiceAccount = null!;
    [ZInject] readonly ProjectExtraParams extraParams = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly IRequestResponseManager http = null!;
    [ZInject] readonly MarloCheckDomainAvailability domains = null!;
    [ZInject] readonly Factory factory = null!;
    [ZInject] readonly MarloGdprHelper gdpr = null!;
    /// <summary>
    /// Covers the time from one Forget to the next. Code that must know whether its own attempt was
    /// ended has to keep the token, since the field then holds a fresh source.
    /// </summary>
    CancellationTokenSource life = new();

    /// <summary>The static host of the last sign-in with a saved provider, for the developers' tools.</summary>
    public static string currentHost { get; private set; } = "";

    public bool IsConnected { get; private set; }
    public long SessionId { get; private set; }
    public WyMarloManager? manager { get; private set; }

    /// <summary>
    /// Worked out from the manager's data at each read, so it falls back to 0 as soon as Forget has
    /// dropped the manager. An id that is no number or does not fit a long also gives 0, with a
    /// warning.
    /// </summary>
    public long UserId
    {
        get
        {
            string? id = manager?.ServerData.Social?.User?.Id;
            if (string.IsNullOrEmpty(id)) return 0;
            if (long.TryParse(id, CultureInfo.InvariantCulture, out long number)) return number;
            EngineConsole.LogWarning("Unable to get <long> userID from MarloManager");
            return 0;
        }
    }

    public void Initialize() => eventDispatcher.Subscribe<OnRestart>(Forget);

    public void Dispose()
    {
        eventDispatcher.Unsubscribe<OnRestart>(Forget);
        Forget();
    }

    /// <summary>The locale of the system's language, in which the game starts.</summary>
    public string GetLocalization() => Locale.OfSystem;

    public async Task<KinlayLoginResult> Connect()
    {
        // Kept in a local because Forget replaces life. Once a restart has cancelled this token,
        // the filter below lets an exception pass to the caller and does not turn it into a login
        // result.
        var thisStart = life.Token;
        try
        {
            EngineConsole.Log("Kinlay connect");
            factory.SignInRoute = gameSettings.signInRoute;
            var parameters = CreateParameters();
            await AskForConsent(parameters);
            manager = new(parameters);
            // Awaited here and not handed back as a task, because otherwise a failure inside
            // either way would miss the catch below.
            return preferences.Has(providerSaveKey) ? await SignInAgain(GetChosenProvider()) : await ChooseAuthMethodChain();
        }
        catch (Exception error) when (!thisStart.IsCancellationRequested)
        {
            EngineConsole.LogError("Authentication exception: " + error);
            return KinlayLoginResult.FromException(error);
        }
    }

    /// <summary>Links another kind of account while the game runs; the next sign-in uses it. When it fails, all stays as it was.</summary>
    /// <param name="token">Ends nothing: a merge outlives the window that has asked for it, until a restart.</param>
    public async Task<LinkResult> ReLogin(ProviderType provider, CancellationToken token = default)
    {
        try
        {
            var result = await Merge(provider, isUseLocalData: true);
            if (!result.Success)
            {
                EngineConsole.LogError("The link is not confirmed: " + result.ErrorMessage);
                return result.ErrorType == MarloAuthorizeError.LoginProviderCanceled ? LinkResult.Cancelled : LinkResult.Failed;
            }
            // Stored before a possible restart, because Connect picks its provider by this key.
            SaveProvider(provider);
            // The player has chosen the account's other game, which a restart loads.
            if (result.SuccessInstructions == MarloMergeSuccessInstructions.Reauthorize) globalStateController.Restart();
            else settingsPresenter.SetAlreadyLogin();
            return LinkResult.Linked;
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            // A cancellation, such as a restart during the merge, is no failed link and goes on to
            // the caller.
            EngineConsole.LogError("Failed merge: " + error);
            return LinkResult.Failed;
        }
    }

    /// <summary>The kind of account of the last sign-in.</summary>
    public ProviderType GetChosenProvider() => (ProviderType)preferences.GetInt(providerSaveKey, (int)ProviderType.Guest);

    /// <summary>Upper-case digits of a digest, then the postfix.</summary>
    public static string GetHashString(string text, string postfix) => Convert.ToHexString(SHA256.HashData(Encoding.Unicode.GetBytes(text))) + postfix;

    /// <summary>Ends the last sign-in, with every question to the player that is still open.</summary>
    void Forget()
    {
        // Open waits are cancelled before their manager is destroyed, and the new source gives the
        // next attempt a live token.
        life.Cancel();
        life = new();
        manager?.Destroy();
        manager = null;
    }

    /// <summary>
    /// Built anew for each Connect, so a change of language or settings since the last attempt
    /// takes effect.
    /// </summary>
    MarloManagerInitParams CreateParameters()
    {
        var settings = gameSettings.connectionSettings;
        bool dev = settings.IsDeveloperMode;
        EngineConsole.Log("[KINLAY] INIT AS DEV: " + dev);
        string locale = preferences.GetText(Locale.PreferenceKey);
        if (locale.Length > 0) EngineConsole.Log("Current l10n " + locale);
        // An empty client type is passed as null, that is, as not given.
        var parameters = new MarloManagerInitParams(settings.kinProjectId, dev, settings.clientType.Length > 0 ? settings.clientType : null)
        {
            Http = new EngineHttpConnectionWithLogging(existingConnection: http),
            Domains = domains,
            Factory = factory,
            Gdpr = gdpr,
            LockDevParameter = true,
            Version = Version.Parse(Engine.App.Version),
            DeviceLocale = locale.MarloLocaleToCultureInfo(),
        };
        parameters.MobileParams.PaymentInitSKU = gameSettings.initSku;
        parameters.MobileParams.ShouldUseOldPayment = gameSettings.useOldPayment;
        parameters.MobileParams.Sandbox = settings.sandbox.ToString();
        return parameters;
    }

    /// <summary>Without an answer of the player or the account service the attempt fails, so that no consent is noted wrongly.</summary>
    async Task AskForConsent(MarloManagerInitParams parameters)
    {
        // The check makes the store's provider to learn its currency, and always the new one; the factory would keep that.
        string[]? skus = parameters.MobileParams.ShouldUseOldPayment ? null : parameters.MobileParams.PaymentInitSKU;
        // The question is put for a guest, whatever provider is saved.
        bool isNeeded = await gdpr.ShouldShowGdprWindow(
            parameters.ProjectId, ProviderType.Guest, parameters.ClientType, parameters.Dev, skus, parameters.Http, default);
        EngineConsole.Log("[GDPR] Is need to show " + isNeeded);
        // The dialog has no button to refuse, so false means that showing it has failed. The
        // exception ends Connect before a manager is made and before the consent is marked.
        if (isNeeded && !await gdprService.ShowGDPRCompliance()) throw new InvalidOperationException("The player could not be asked for consent");
        // Set as well when no question was needed. The parameters carry this same helper, so the
        // mark is there before the manager is made from them.
        gdpr.IsGdprAccepted = true;
    }

    async Task<KinlayLoginResult> SignInAgain(ProviderType provider)
    {
        var parameters = CreateLoginParams(provider);
        var answer = await manager!.AuthorizeWithLogin(parameters, default);
        // Reported before the fallback is tried: if the provider fails, listeners hear of that
        // failure first and then of the guest's answer.
        var result = OnAuthCallback(answer);
        // These three errors concern the provider itself, so a guest's account can stand in. Any
        // other failure is returned as it is, and the saved provider stays.
        if (answer.ErrorType is MarloAuthorizeError.LoginProviderCanceled
            or MarloAuthorizeError.LoginProviderDisabled
            or MarloAuthorizeError.LoginProviderFailed)
            return await ForceAuthAsGuest();
        if (!answer.Success) return result;
        SaveProvider(parameters.Provider); // The provider is the guest's where the saved one is not offered any more.
        if (parameters.Provider != ProviderType.Guest) practiceAccount.Keep();
        currentHost = result.staticHost ?? "";
        return result;
    }

    async Task<KinlayLoginResult> ForceAuthAsGuest()
    {
        var answer = await AuthByGuest();
        // After a successful fallback the next Connect goes straight to the guest and does not try
        // the former provider. If the guest fails too, the former choice is kept.
        if (answer.Success) SaveProvider(ProviderType.Guest);
        return OnAuthCallback(answer);
    }

    /// <summary>The first sign-in on this computer: the player chooses a kind of account.</summary>
    async Task<KinlayLoginResult> ChooseAuthMethodChain()
    {
        // The guest comes first because Merge links the chosen account to one that is already
        // signed in.
        var answer = await AuthByGuest();
        // No provider has been saved yet, so the next Connect comes back to this method.
        if (!answer.Success) throw new InvalidOperationException(answer.ErrorMessage);
        statisticController.SendLoginPopup("popup_show");
        var choice = await splashPresenter.ShowLoginOptions(GetProviderByPlatform(), life.Token);
        statisticController.SendLoginPopup(choice);
        // Saved before the merge: even if that fails, the next Connect signs in with this provider
        // and does not ask again.
        SaveProvider(choice);
        // The guest is signed in already, so the first answer serves as the result.
        if (choice == ProviderType.Guest) return OnAuthCallback(answer);
        var merged = await Merge(choice, isUseLocalData: false);
        // The merge then leads to an account other than the guest's, and the answer that counts is
        // that of the second authorization.
        bool mustReauthorize = merged.SuccessInstructions == MarloMergeSuccessInstructions.Reauthorize;
        return OnAuthCallback(mustReauthorize ? await manager!.Authorize(merged.ReauthorizeData, life.Token) : merged);
    }

    /// <summary>What can be chosen beside a guest's account.</summary>
    public ProviderType GetProviderByPlatform()
    {
        // A developer's fake network goes before the store's own provider. Without it, a route
        // that is not one of the two Google ones means Apple.
        if (HasFakeNetwork) return ProviderType.FakeSN;
        return gameSettings.signInRoute is SignInRoute.Google or SignInRoute.GoogleBrowser ? ProviderType.Google : ProviderType.AppleID;
    }

    bool HasFakeNetwork => gameSettings.connectionSettings.IsDeveloperMode && gameSettings.fakeSnId.Length > 0;

    async Task<MarloAuthorizeResult> AuthByGuest() =>
        await manager!.AuthorizeWithLogin(CreateLoginParams(ProviderType.Guest), default);

    InitAndLoginParams CreateLoginParams(ProviderType provider)
    {
        // A provider that is not on offer ends in the last arm: a saved FakeSN without a fake
        // network becomes a guest. SignInAgain therefore saves the Provider of these parameters
        // and not the one it asked for.
        InitAndLoginParams parameters = provider switch
        {
            ProviderType.FakeSN when HasFakeNetwork => new FakeSNProviderInitAndLoginParams(gameSettings.fakeSnId),
            ProviderType.AppleID => new AppleIDProviderInitAndLoginParams(LoginOptions.None, LoginType.Common),
            ProviderType.Google => new GooglePlayInitAndLoginParams(LoginType.Common),
            _ => new GuestProviderInitAndLoginParams("GuestUser"),
        };
        parameters.ExtraProjectData = extraParams.Make();
        return parameters;
    }

    /// <summary>Links a kind of account to the one that is signed in.</summary>
    async Task<MarloMergeResult> Merge(ProviderType provider, bool isUseLocalData)
    {
        var result = await manager!.MergeWithLogin(CreateLoginParams(provider), life.Token);
        // A conflict is not passed to the callers; the outcome of the player's choice takes its
        // place.
        if (result.SuccessInstructions == MarloMergeSuccessInstructions.ResolveConflict)
            result = await ResolveConflict(result.ResolutionVariants, isUseLocalData);
        if (result.Success) practiceAccount.Keep();
        return result;
    }

    /// <summary>Both accounts have a game, and the player keeps one.</summary>
    async Task<MarloMergeResult> ResolveConflict(MergeConflictResolutionVariant[] variants, bool isUseLocalData)
    {
        // Called before the question is put. Merge calls Keep once the choice has succeeded, so a
        // cancelled or failed one does not get there.
        practiceAccount.Dispute();
        mergeAccountsPresenter.Bind(variants, isUseLocalData);
        await mergeAccountsPresenter.LoadAndShowWindow(life.Token);
        try
        {
            string chosen = await mergeAccountsPresenter.WaitChoose(life.Token);
            // An id that matches none of the variants makes First throw, which the callers treat
            // like any other failed merge.
            var result = await manager!.ResolveMerge(variants.First(variant => variant.UserId == chosen), life.Token);
            // Whether or not the server has heard of it: the new account leads to the chosen game, and the running one may be closed.
            if (result.IsUnanswered && chosen != $"{UserId}")
                return new() { Success = true, SuccessInstructions = MarloMergeSuccessInstructions.Reauthorize };
            // A second conflict is not put to the player again, so the method cannot go round in
            // circles.
            bool isResolved = result.SuccessInstructions != MarloMergeSuccessInstructions.ResolveConflict;
            return isResolved ? result : throw new InvalidOperationException("The choice between two games has led to another one");
        }
        finally
        {
            // Runs after a choice, an error and a cancellation alike; the window may have been
            // closed by then.
            if (mergeAccountsPresenter.IsShown) mergeAccountsPresenter.CloseWindow();
        }
    }

    /// <summary>
    /// The enum's number is stored and GetChosenProvider casts it back, so renumbering ProviderType
    /// would change the meaning of saved choices.
    /// </summary>
    void SaveProvider(ProviderType provider)
    {
        preferences.Set(providerSaveKey, (int)provider);
        preferences.Save();
    }

    /// <summary>
    /// Succeed fills in the project data and SessionId before the event goes out, so listeners can
    /// read them. The event is raised for a failure too, and IsConnected tells the two apart.
    /// </summary>
    KinlayLoginResult OnAuthCallback(MarloAuthorizeResult answer)
    {
        var result = answer.Success ? Succeed(manager!) : Fail(answer);
        IsConnected = answer.Success;
        eventDispatcher.Trigger<OnKinSocialAuthorized>();
        return result;
    }

    KinlayLoginResult Succeed(WyMarloManager signedIn)
    {
        var serverData = signedIn.ServerData;
        // A session without this value counts as an error even though the service reported
        // success: the exception leaves before any state here is changed.
        string authString = (string?)serverData.Social!.Auth!["request_auth"]
            ?? throw new InvalidDataException("The session has no authorization");
        var project = serverData.Project!;
        // Copied before SetProjectData, so the settings receive the project with its extraId
        // filled in.
        project.extraId = serverData.Social.User!.ExtId;
        gameSettings.SetProjectData(project);
        SessionId = project.usuid;
        EngineConsole.Log($"User id: {UserId}, partner: {project.partner}, static host: {serverData.StaticHost}");
        return new() { authString = authString, staticHost = serverData.StaticHost, data = project };
    }

    /// <summary>
    /// The kind of error is given as an enum value for code to compare and by its name in error,
    /// while msg holds the logged text.
    /// </summary>
    static KinlayLoginResult Fail(MarloAuthorizeResult answer)
    {
        string message = "Authentication failed: " + answer.ErrorMessage;
        EngineConsole.LogError(message);
        return new() { error = answer.ErrorType.ToString(), errorType = answer.ErrorType, msg = message };
    }
}
