/*
 * Logs in through the games package and hands over a one-time code with the player's details.
 * DoInit configures and activates the package, which later calls rely on. DoLoginInner then tries
 * the cheapest way first: a code from an existing session, a sign-in without prompt, and last the
 * package's window. Callbacks of the package are turned into awaitable tasks by GetCode and
 * Authenticate, and FinalizeLogin makes the result from a code.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers.Google;

/// <summary>Signs in with a one-time code of the games sign-in package: silently where it can, else with the package's window.</summary>
public sealed class GooglePlayGameServicesProvider : Provider
{
    public GooglePlayGameServicesProvider(Factory factory, IGooglePlayGameServicesGateway? gateway = null)
        : base(factory, ProviderType.Google, gateway) =>
        Permission = new GooglePlayGameServicesPermissionController(this);

    IGooglePlayGameServicesGateway Package => (IGooglePlayGameServicesGateway)Gateway!;

    protected override async MarloTask<InitAndLoginResult> DoInit(Platform platform, JObject? applicationData, InitAndLoginParams initParams)
    {
        // Configuration comes before activation, since Active opens the package to the other
        // calls.
        Package.InitPlatform((GooglePlayInitAndLoginParams)initParams);
        Package.Active();
        return InitAndLoginResult.SuccessResult();
    }

    protected override async MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token) =>
        await DoLoginInner(initResult, forceFullAuth: false, token);

    /// <summary>
    /// Refusals come back as results with an ErrorMessage, while cancellation through the token
    /// throws. With forceFullAuth the existing session is skipped and a new authentication is made.
    /// </summary>
    public async MarloTask<GooglePlayLoginResult> DoLoginInner(InitAndLoginResult initResult, bool forceFullAuth, CancellationToken token)
    {
        if (!forceFullAuth && Package.IsAuthenticated())
        {
            string? code = await GetCode();
            // An empty code is not an error yet: the session may be stale, so the flow goes on to
            // authenticate.
            if (!string.IsNullOrEmpty(code))
            {
                Log.Trace("Got extra quick code!");
                return FinalizeLogin(code);
            }
            Log.Trace("Getting Auth Code failed, will login now via common flow...");
        }
        // GetCode takes no token, so a cancellation during that wait is noticed here, before a new
        // sign-in starts.
        token.ThrowIfCancellationRequested();
        if (await Authenticate(SignInInteractivity.NoPrompt, token) == SignInStatus.Success)
        {
            var silent = FinalizeLogin(await GetCode());
            // A successful status with an empty code gives a failed result, which is dropped here
            // so that the window can still be tried.
            if (silent.Success) return silent;
        }
        // Last exit before the player would see a window.
        if (InitParams?.LoginType == LoginType.SilentOnly) return new() { ErrorMessage = "Silent login failed for Google - not logged in" };
        var status = await Authenticate(SignInInteractivity.PromptAlways, token);
        if (status == SignInStatus.Success) return FinalizeLogin(await GetCode());
        // Canceled alone sets the Cancelled flag, so a NetworkError is reported as an ordinary
        // failure.
        return new() { ErrorMessage = $"Error of Google authorization : {status}", Cancelled = status == SignInStatus.Canceled };
    }

    /// <summary>
    /// Fails on a null or empty code before asking the package for any details. Otherwise "code" is
    /// in the data, and the name, photo and email keys are added just when the package has a value.
    /// </summary>
    public GooglePlayLoginResult FinalizeLogin(string? code)
    {
        if (string.IsNullOrEmpty(code)) return new() { ErrorMessage = "Error - auth code from Google is empty" };
        var data = new JObject { ["code"] = code };
        var result = new GooglePlayLoginResult
        {
            Success = true,
            Data = data,
            UserPhotoUrl = Package.GetUserImageUrl(),
            UserEmail = Package.GetUserEmail(),
            UserName = Package.GetUserDisplayName(),
        };
        if (result.UserName != null) data["google_name"] = result.UserName;
        if (result.UserPhotoUrl != null) data["google_photo"] = result.UserPhotoUrl;
        if (result.UserEmail != null) data["email"] = result.UserEmail;
        return result;
    }

    protected override void DoLogout()
    {
        // Without a gateway there is no package session to end.
        if (Gateway != null) Package.SignOut();
    }

    /// <summary>Another login brings another code.</summary>
    protected override ProviderAuthFeedBack DoKinlayAuthorizedWithError(ApiError error) => new(CanTryReauthorize: true);

    MarloTask<string?> GetCode()
    {
        // The argument is evaluated before the call, so the task already exists even if the
        // package answers at once.
        Package.GetAnotherServerAuthCode(reAuthenticateIfNeeded: true, MarloTasksUtilities.GetCallbackTask<string?>(out var code));
        return code;
    }

    async MarloTask<SignInStatus> Authenticate(SignInInteractivity interactivity, CancellationToken token)
    {
        Package.Authenticate(interactivity, MarloTasksUtilities.GetCallbackTask<SignInStatus>(out var answer));
        var status = await answer;
        // The token does not interrupt the package; cancellation takes effect once the answer
        // arrives, and then even a Success is discarded by the exception.
        token.ThrowIfCancellationRequested();
        return status;
    }
}
