using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Providers;

/// <summary>One kind of account, as the account library drives it.</summary>
public interface ISocialProviderInner : ISocialProvider
{
    PermissionProviderController? Permission { get; }
    ViralProviderController? Viral { get; }
    LayoutController? Layout { get; }
    InitAndLoginParams? InitParams { get; }
    InitAndLoginResult? LastInitResult { get; }
    InitAndLoginResult? LastLoginResult { get; }
    ProviderCommonComponents? CommonComponents { get; set; }

    /// <param name="applicationData">Given when a session names this provider: its login then needs no further step.</param>
    MarloTask<InitAndLoginResult> Init(Platform platform, JObject? applicationData, InitAndLoginParams initParams);
    MarloTask<InitAndLoginResult> Login(CancellationToken token);
    void Logout();
    void KinlayAuthorizedWithSuccess();
    ProviderAuthFeedBack KinlayAuthorizedWithError(ApiError error);
}

/// <summary>A provider's answer to a refused sign-in.</summary>
public readonly record struct ProviderAuthFeedBack(bool CanTryReauthorize);
