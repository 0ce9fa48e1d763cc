using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Signs in on a page once, and from then on with the token that the account service has given for it.</summary>
public abstract class OAuthProvider(
    Factory factory, ProviderType id, IProviderGateway? gateway, Credentials credentials, string tokenKey)
    : Provider(factory, id, gateway)
{
    protected const string CancelledByUser = "Login was cancelled by user";

    protected Credentials Credentials { get; } = credentials;
    /// <summary>The last login has used the saved token.</summary>
    protected bool WasSilentLogin { get; set; }

    protected static async MarloTask<InitAndLoginResult> AskGateway(Action<Action<Result>> ask)
    {
        ask(MarloTasksUtilities.GetCallbackTask<Result>(out var answer));
        var result = await answer;
        bool isCancelled = result.Cancelled || result.ErrorMessage == CancelledByUser;
        return new() { Success = result.Success, ErrorMessage = result.ErrorMessage, Data = result.Data, Cancelled = isCancelled };
    }

    protected override void DoLogout() => Credentials.Delete(tokenKey);

    /// <summary>After a refused token the page is worth a try; after a refused answer of the page it is not.</summary>
    protected override ProviderAuthFeedBack DoKinlayAuthorizedWithError(ApiError error)
    {
        base.DoKinlayAuthorizedWithError(error);
        Credentials.Delete(tokenKey);
        if (!WasSilentLogin) return new(CanTryReauthorize: false);
        WasSilentLogin = false;
        Logout();
        return new(CanTryReauthorize: true);
    }
}
