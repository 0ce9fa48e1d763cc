/*
 * Logs in with Google through a browser page, reusing a saved token where its scopes suffice.
 * DoLogin validates the parameters, tries the saved record, and then opens the page unless the
 * login is silent only. The scopes in use are held in cachedScopes until Kinlay accepts the login,
 * when token and scopes are written to Credentials as one JSON record. A later login compares its
 * own scopes with that record.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers.Google;

/// <summary>Signs in with an access token from the browser, which it keeps with the scopes that it was granted for.</summary>
public sealed class GoogleDesktopProvider(Factory factory, Credentials credentials, IGooglePlayDesktopGateway? gateway = null)
    : OAuthProvider(factory, ProviderType.Google, gateway, credentials, GOOGLE_ACCESS_TOKEN_KEY)
{
    public const string GOOGLE_ACCESS_TOKEN_KEY = "AccessTokenGoogle", CANCEL_ERROR_MESSAGE = CancelledByUser;

    /// <summary>
    /// Scopes that belong to the token of the current login; DoLogin must set them before
    /// DoKinlayAuthorizedWithSuccess saves them.
    /// </summary>
    string[]? cachedScopes;

    IGooglePlayDesktopGateway Page => (IGooglePlayDesktopGateway)Gateway!;
    GooglePlayInitAndLoginParams Parameters => (GooglePlayInitAndLoginParams)InitParams!;

    /// <summary>
    /// Refuses a gender request through errorMessage. When no scope is asked for, it turns
    /// RequestProfile on, so the page is asked for "profile" and not for nothing.
    /// </summary>
    public void ValidateInitParams(GooglePlayInitAndLoginParams initParams, out string? errorMessage)
    {
        errorMessage = initParams.RequestGender ? "Gender request is not yet supported for GoogleDesktop" : null;
        if (initParams.ToScopesArray() == null) Parameters.RequestProfile = true;
    }

    public void SaveAccessTokenWithScopesToPrefs(string token, string[]? scopes)
    {
        var record = new JObject { ["token"] = token };
        // Null scopes leave the key out, and such a record later fails the check for any login
        // that asks for scopes.
        if (scopes != null) record["scopes"] = new JArray(scopes);
        Credentials.Set(GOOGLE_ACCESS_TOKEN_KEY, record.ToString(Formatting.None));
    }

    /// <summary>
    /// Returns null when there is no record or no token in it. A record that is not valid JSON is
    /// also deleted, so that it cannot fail again at the next login.
    /// </summary>
    public string? LoadAccessTokenFromPrefs()
    {
        try
        {
            return LoadRecord()?["token"]?.ToString();
        }
        catch (JsonException error)
        {
            Credentials.Delete(GOOGLE_ACCESS_TOKEN_KEY);
            Log.Error($"{nameof(GoogleDesktopProvider)}.{nameof(LoadAccessTokenFromPrefs)}: {error.Message}");
            return null;
        }
    }

    /// <summary>
    /// True when the saved scopes cover the asked ones; extra saved scopes do no harm. Saved
    /// ["profile", "email"] satisfies asked ["profile"], but not the reverse.
    /// </summary>
    public bool IsSavedAccessTokenSucceededWithScopes()
    {
        if (!Credentials.Has(GOOGLE_ACCESS_TOKEN_KEY)) return false;
        // With nothing asked for, the existence of a record is enough and its scopes are not read.
        if (Parameters.ToScopesArray() is not { } asked) return true;
        try
        {
            return LoadScopes() is { } saved && asked.All(saved.Contains);
        }
        catch (JsonException error)
        {
            Log.Trace("The saved record is not valid JSON");
            Log.Error($"{nameof(GoogleDesktopProvider)} got exception while parsing json: {error.Message}");
            return false;
        }
    }

    protected override MarloTask<InitAndLoginResult> DoInit(Platform platform, JObject? applicationData, InitAndLoginParams initParams) =>
        AskGateway(Page.Init);

    protected override async MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token)
    {
        // Has to run before the saved record is examined, because it may add the profile scope
        // that the record is compared with.
        ValidateInitParams(Parameters, out string? invalid);
        if (invalid != null) return InitAndLoginResult.Failed(invalid);
        if (LoadAccessTokenFromPrefs() is { Length: > 0 } saved && IsSavedAccessTokenSucceededWithScopes())
        {
            WasSilentLogin = true;
            // Keeps the full saved list, not the narrower asked one. If "email" was granted too
            // and this login asks for "profile" alone, the later save would otherwise drop
            // "email".
            cachedScopes = LoadScopes();
            return InitAndLoginResult.With(new() { ["access_token"] = saved });
        }
        // The page needs the player, so a silent login stops here.
        if (Parameters.LoginType == LoginType.SilentOnly)
            return InitAndLoginResult.Failed("SilentOnly login is not possible. Don't have saved access token");
        cachedScopes = Parameters.ToScopesArray();
        return await AskGateway(answer => Page.Login(answer, cachedScopes, token));
    }

    /// <summary>
    /// Saving waits for this point, so a token from the page is not stored before Kinlay has
    /// accepted it. Data without a token leaves the record as it is.
    /// </summary>
    protected override void DoKinlayAuthorizedWithSuccess()
    {
        if ((Data as JObject)?["access_token"] is not { } token) return;
        Log.Trace($"{Kind}: saving the provider data");
        SaveAccessTokenWithScopesToPrefs(token.ToString(), cachedScopes);
    }

    protected override void DoLogout()
    {
        base.DoLogout();
        if (Gateway != null) Page.Logout();
    }

    JObject? LoadRecord() => Credentials.Get(GOOGLE_ACCESS_TOKEN_KEY) is { } text ? JObject.Parse(text) : null;
    /// <summary>
    /// Null when the record is absent or its scopes are not an array; invalid JSON throws, and
    /// callers have to be ready for that.
    /// </summary>
    string[]? LoadScopes() => (LoadRecord()?["scopes"] as JArray)?.Select(scope => scope.ToString()).ToArray();
}
