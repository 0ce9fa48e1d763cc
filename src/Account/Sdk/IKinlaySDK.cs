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

/// <summary>The player's account: signs in and holds all that belongs to the session.</summary>
public interface IKinlaySDK
{
    Distribution Distr { get; }
    string? ClientType { get; }
    Platform Platform { get; }
    PlatformConfig? PlatformConfig { get; }
    Application? Application { get; }
    ProjectInstance? Instance { get; }
    Project? Project { get; }
    User? User { get; }
    ISocialProvider? Provider { get; }
    Features? Features { get; }
    JObject? Payload { get; }
    Referrer? Referrer { get; }
    IPaymentProvider? Payment { get; }
    ProfileController? Profile { get; }
    PermissionController? Permission { get; }
    ViralController? Viral { get; set; }
    ILayoutController? Layout { get; }
    string? RequestAuth { get; set; }
    Version ApiVersion { get; }
    bool Dev { get; set; }
    bool AuthorizedSuccess { get; }

    /// <summary>First stage: logs in with one kind of account.</summary>
    MarloTask<InitAndLoginResult> InitAndLogin(InitAndLoginParams providerInitParams, CancellationToken token);
    /// <summary>Second stage: asks the account service for a session.</summary>
    MarloTask<ServerAuthorizeResult> LoadAuthForProject(JObject data, CancellationToken token);
    /// <summary>Third stage: puts the session in force.</summary>
    MarloTask<AuthorizeResult> Authorize(string authResult, string? authSig, CancellationToken token);
    void Authorize(string authResult, string? authSig, Action<AuthorizeResult>? callback);
    void Logout();
    void Reset();
    IKinlaySDK Clone();
}

/// <summary>What the library's own controllers use of it.</summary>
public interface IKinlaySDKInner : IKinlaySDK
{
    IRequestResponseManager HttpManager { get; }
    PayloadSerializer PayloadSerializer { get; }
    Session? Session { get; }
    ApiRequestSession ApiSession { get; }
    ApplicationConfig ApplicationConfig { get; }
}
