using System.Text;
using Engine;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers.Apple;

/// <summary>Signs in through the phone's own account: with a saved token while that account is authorized, else with a new credential.</summary>
public sealed class AppleIDProvider : Provider
{
    public const string UserIdKey = "AppleUserId", JwtKey = "AppleJWTToken", AccessTokenKey = "AppleAccessToken";
    const string name = nameof(AppleIDProvider);
    const string notSilent = "Cannot login silently; User is authorized, but no stored access_token found. Need Explicit login.";

    readonly AppleIDGateway gateway;
    readonly IAppleSignInManager manager;
    readonly Credentials credentials;
    readonly DeviceHelper device;
    readonly Preferences preferences;
    readonly Scenes scenes;
    SceneObject? host;

    public AppleIDProvider(Factory factory, AppleIDGateway gateway, IAppleSignInManager manager, Scope scope)
        : base(factory, ProviderType.AppleID, gateway)
    {
        this.gateway = gateway;
        this.manager = manager;
        credentials = scope.Get<Credentials>();
        device = scope.Get<DeviceHelper>();
        preferences = scope.Get<Preferences>();
        scenes = scope.Get<Scenes>();
        Permission = new PermissionProviderControllerDefault(this);
    }

    public static bool PlayTestModeForcePlatformSupported { get; set; }

    bool IsSilentOnly => InitParams?.LoginType == LoginType.SilentOnly;
    bool HasToken => credentials.Has(AccessTokenKey) || credentials.Has(JwtKey);
    AppleIDProviderInitAndLoginParams? Parameters => InitParams as AppleIDProviderInitAndLoginParams;

    public async MarloTask<InitAndLoginResult> CheckCredentialStatusForUserId(string userId, bool silentOnly, CancellationToken token)
    {
        const string step = $"{name}.{nameof(CheckCredentialStatusForUserId)}";
        var (state, error) = await Ask<CredentialState>((onState, onError) => manager.GetCredentialState(userId, onState, onError), token);
        if (error != null)
        {
            Log.Trace($"{step}:Error while trying to get credential state {error.AuthorizationCode} {error}");
            return await SignInWithApple(token);
        }
        switch (state)
        {
            case CredentialState.Authorized:
                Log.Trace($"{step}: state={state}. login with that user id");
                return HasToken ? AttemptCachedLogin(userId, credentials.Get(AccessTokenKey), credentials.Get(JwtKey)) : await AttemptQuickLogin(token);
            case CredentialState.Revoked or CredentialState.NotFound or CredentialState.Transferred:
                Log.Trace($"{step}: state={state}. Discard previous apple user id and SignInWithApple()");
                ForgetUser();
                return await SignInWithApple(token);
            default:
                throw new ArgumentOutOfRangeException(nameof(state), state, null);
        }
    }

    public async MarloTask<InitAndLoginResult> AttemptQuickLogin(CancellationToken token)
    {
        if (IsSilentOnly) return InitAndLoginResult.Failed(notSilent);
        Log.Trace($"{name}.{nameof(AttemptQuickLogin)}...");
        var (credential, error) = await Ask<ICredential>(manager.QuickLogin, token);
        if (error == null) return CredentialSuccessParse(credential!);
        // The package tells of a missing account as of a cancel.
        bool hasNoAccount = new[] { error.FailureReason, error.LocalizedDescription }
            .Any(text => text?.Contains("no credentials available for login", StringComparison.OrdinalIgnoreCase) == true);
        return await CredentialErrorParse(error, makeFullRelogin: hasNoAccount || error.Code != (int)AuthorizationErrorCode.Canceled, token);
    }

    public async MarloTask<InitAndLoginResult> SignInWithApple(CancellationToken token)
    {
        if (IsSilentOnly) return InitAndLoginResult.Failed(notSilent);
        Log.Trace($"{name}.{nameof(SignInWithApple)}...");
        var options = Parameters?.LoginOptions ?? LoginOptions.None;
        var (credential, error) = await Ask<ICredential>((onCredential, onError) => manager.LoginWithAppleId(options, onCredential, onError), token);
        return error == null ? CredentialSuccessParse(credential!) : await CredentialErrorParse(error, makeFullRelogin: false, token);
    }

    public InitAndLoginResult AttemptCachedLogin(string userId, string? accessToken, string? jwt)
    {
        Log.Trace($"{name}.{nameof(AttemptCachedLogin)}...");
        if (jwt != null) return InitAndLoginResult.With(new() { ["token"] = jwt });
        return InitAndLoginResult.With(new() { ["access_token"] = accessToken, ["apple_uid"] = userId, ["apple_device_id"] = device.DeviceIdObfuscated });
    }

    public InitAndLoginResult CredentialSuccessParse(ICredential credential)
    {
        Log.Trace($"{name}.{nameof(CredentialSuccessParse)}");
        gateway.LastLoggedInUserId = credential.User;
        gateway.LastLoggedInCredential = credential;
        if (credential.User != null)
        {
            Log.Trace("Save userid:" + credential.User);
            preferences.Set(UserIdKey, credential.User);
            preferences.Save();
        }
        if (credential is not AppleIDCredential full) return InitAndLoginResult.Failed("extended credentials bad type: " + credential.GetType().Name);
        if (full.IdentityToken == null) return InitAndLoginResult.Failed("extended credentials AuthorizationCode & JWT == null");

        var data = new JObject();
        if (full.AuthorizationCode != null) data["code"] = Encoding.UTF8.GetString(full.AuthorizationCode);
        data["token"] = Encoding.UTF8.GetString(full.IdentityToken);
        if (full.Email != null) data["apple_id_email"] = full.Email;
        if (full.FullName?.FamilyName is { } familyName) data["apple_id_family_name"] = familyName;
        if (full.FullName?.GivenName is { } givenName) data["apple_id_given_name"] = givenName;
        if (full.FullName?.Nickname is { } nickname) data["apple_id_nickname"] = nickname;
        return InitAndLoginResult.With(data);
    }

    public async MarloTask<InitAndLoginResult> CredentialErrorParse(AppleError error, bool makeFullRelogin, CancellationToken token)
    {
        Log.Trace($"{name}.{nameof(CredentialErrorParse)}({nameof(makeFullRelogin)}=={makeFullRelogin})");
        Log.Warning($"Sign in with Apple failed: {error}{(makeFullRelogin ? "\nWill do full relogin" : "")}");
        return makeFullRelogin ? await SignInWithApple(token) : InitAndLoginResult.Failed(error.ToString());
    }

    protected override async MarloTask<InitAndLoginResult> DoInit(Platform platform, JObject? applicationData, InitAndLoginParams initParams)
    {
        if (!PlayTestModeForcePlatformSupported && !manager.IsCurrentPlatformSupported)
            return InitAndLoginResult.Failed("Apple ID is not supported for current device/platform. "
                + "Check it with \"AppleIDProviderInitAndLoginParams.IsCurrentDeviceSupported\" in advance.");
        manager.CredentialsRevokedCallback ??= OnRevoked;
        return InitAndLoginResult.SuccessResult();
    }

    protected override MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token)
    {
        host?.Destroy();
        host = new SceneObject("AppleSignInHost").Add(new AppleSignInUpdater(manager)).Object;
        scenes.Lasting.Add(host);
        if (preferences.Has(UserIdKey))
        {
            Log.Trace($"{name}: we have an Apple User Id available, get the credential status for it");
            return CheckCredentialStatusForUserId(preferences.GetText(UserIdKey), IsSilentOnly, token);
        }
        Log.Trace($"{name}: we do not have an stored Apple User Id, attempt a quick login");
        return AttemptQuickLogin(token);
    }

    protected override void DoLogout()
    {
        ForgetUser();
        host?.Destroy();
        host = null;
    }

    protected override void DoKinlayAuthorizedWithSuccess()
    {
        if ((Data as JObject)?["token"] is not { } token) return;
        credentials.Set(JwtKey, token.ToString());
        credentials.Delete(AccessTokenKey);
    }

    /// <summary>A login without the saved tokens is worth a try.</summary>
    protected override ProviderAuthFeedBack DoKinlayAuthorizedWithError(ApiError error)
    {
        bool hadToken = HasToken;
        ForgetTokens();
        return new(CanTryReauthorize: hadToken);
    }

    static async MarloTask<(T? Value, AppleError? Error)> Ask<T>(Action<Action<T>, Action<AppleError>> ask, CancellationToken token)
    {
        var answer = new MarloTaskCompletionSource<(T?, AppleError?)>();
        ask(value => answer.TrySetValue((value, null)), error => answer.TrySetValue((default, error)));
        var first = await answer.ResultTask;
        token.ThrowIfCancellationRequested();
        return first;
    }

    void OnRevoked(string report)
    {
        Log.Trace($"{name}: Received revoked callback {report}");
        ForgetUser();
        if (LoggedIn) Parameters?.CredentialsRevokedCallback?.Invoke(report);
        else Log.Trace($"{name}: not logged in, so will not call _initAndLoginParams.CredentialsRevokedCallback");
    }

    void ForgetUser()
    {
        preferences.Delete(UserIdKey);
        preferences.Save();
        ForgetTokens();
    }

    void ForgetTokens()
    {
        credentials.Delete(AccessTokenKey);
        credentials.Delete(JwtKey);
    }
}
