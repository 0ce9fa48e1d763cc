using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers.Apple;

/// <summary>Signs in with a code from the sign-in page, and later with the token that the account service has given for it.</summary>
public sealed class AppleDesktopProvider(Factory factory, Credentials credentials, IAppleOAuthGateway? gateway = null)
    : OAuthProvider(factory, ProviderType.AppleID, gateway, credentials, AppleJwdToken)
{
    public const string AppleJwdToken = "AppleJwtTokenDesktop", CancelErrorMessage = CancelledByUser;

    IAppleOAuthGateway Page => (IAppleOAuthGateway)Gateway!;

    protected override MarloTask<InitAndLoginResult> DoInit(Platform platform, JObject? applicationData, InitAndLoginParams initParams) =>
        AskGateway(Page.Init);

    protected override async MarloTask<InitAndLoginResult> DoLogin(InitAndLoginResult initResult, CancellationToken token)
    {
        var parameters = (AppleIDProviderInitAndLoginParams)InitParams!;
        if (parameters.LoginType == LoginType.SilentOnly)
            return InitAndLoginResult.Failed("Silent only login will not be performed by AppleDesktopProvider.");
        if (Credentials.Get(AppleJwdToken) is not { } saved) return await AskGateway(answer => Page.Login(answer, [parameters.ScopeAsString()], token));
        WasSilentLogin = true;
        return InitAndLoginResult.With(new() { ["token"] = saved });
    }

    protected override void DoKinlayAuthorizedWithSuccess()
    {
        Credentials.Set(AppleJwdToken, $"{(Data as JObject)?["token"]}");
        Log.Trace($"{Kind}: the provider data is saved");
    }

    protected override void DoLogout()
    {
        base.DoLogout();
        if (Gateway != null) Page.Logout();
    }
}
