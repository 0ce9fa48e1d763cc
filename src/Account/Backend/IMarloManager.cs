using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

/// <summary>The client of the backend for one project, whatever the project's own record is.</summary>
public interface IMarloManager
{
    IMarloHttpConnection Http { get; }
    IKinlaySDK Kinlay { get; }
    MarloReferrer Referrer { get; }
    IMarloServerData ServerData { get; }
    MarloManagerInitParams InitParams { get; }
    /// <summary>The player is signed in, and all that follows from it is done.</summary>
    bool Authorized { get; }

    /// <summary>Makes this the manager in use, with new parameters. The one that was in use until now is destroyed.</summary>
    void Setup(MarloManagerInitParams initParams);
    MarloTask<MarloAuthorizeResult> AuthorizeWithLogin(InitAndLoginParams authParams, CancellationToken token);
    /// <summary>Signs in with server data that somebody has already got.</summary>
    MarloTask<MarloAuthorizeResult> Authorize(JToken? serverData, CancellationToken token);
    /// <summary>Links a second kind of account to the one that is signed in.</summary>
    MarloTask<MarloMergeResult> MergeWithLogin(InitAndLoginParams authParams, CancellationToken token);
    MarloTask<MarloMergeResult> ResolveMerge(MergeConflictResolutionVariant mergeParams, CancellationToken token);
    void Logout();
    void Destroy();
}

/// <summary>The same with the project's own records.</summary>
public interface IMarloManager<TUser, TProject, TProduct, TProductItem> : IMarloManager
    where TUser : MarloUser where TProduct : MarloPaymentProduct<TProductItem> where TProductItem : MarloPaymentItem, new()
{
    new MarloServerData<TUser, TProject, TProduct, TProductItem> ServerData { get; }
    IMarloPaymentManager<TProductItem> Payment { get; }
}
