/*
 * Merges a second account into the signed-in player's game. MergeWithLogin clones the current SDK
 * object, logs the new account in on the clone and posts both sessions to the project's server.
 * The reply is turned into a result, and Adopt copies its user data into the live objects. On a
 * conflict the clone stays in mergingKinlay until ResolveMerge sends the player's choice; any
 * other ending drops it. mergeChain lets a new merge cancel the one before it.
 */
using System.Net;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Quillfen.Kinlay.Sdk;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Backend;

// Links a second kind of account to the player's game. The new account logs in beside the old one, which stays in force until all is done.
public partial class MarloManager<TUser, TProject, TProduct, TProductItem>
{
    const string released = "DestroyMergingKinlay was called. You cannot call ResolveMerge any more. Initiate merge process again by calling MergeWithLogin";
    const string unauthorized =
        "In order to merge, you need to be previously authorized. "
        + "Please make first authorization (Marlo.AuthorizeWithLogin and then Marlo.MergeWithLogin. "
        + "You can check for Authorization status with Marlo.Authorized property.";

    /// <summary>
    /// Non-null while a merge is running or a conflict awaits an answer; ResolveMerge refuses
    /// without it.
    /// </summary>
    IKinlaySDK? mergingKinlay;
    CancellationTokenSource? mergeChain;

    /// <summary>
    /// Null means that nothing stands in the way. Only the "not set up" refusal is reworded for
    /// merging.
    /// </summary>
    string? MergeRefusal => Refusal == notSetUp ? "MarloManager need to be setup. Create new instance or call Setup() first." : Refusal;

    public async MarloTask<MarloMergeResult> MergeWithLogin(InitAndLoginParams authParams, CancellationToken token)
    {
        MarloHelper.Log($"MergeWithLogin(); Provider={authParams.Provider}");
        if (MergeRefusal is { } reason) return Refuse<MarloMergeResult>(reason);
        if (!Authorized) return Refuse<MarloMergeResult>(unauthorized);
        // This is checked before the chain starts, so a demand for consent leaves an earlier merge
        // running.
        if (await NeedsConsent(authParams.Provider, token)) return MarloResultConverter.ConvertNeedGdprToMarloMergeResult();
        var chainToken = StartMergeChain(token);
        if (Kinlay.Provider!.Id == authParams.Provider) return new()
        {
            ErrorType = MarloAuthorizeError.LocalMergeSameProviderError,
            ErrorMessage = $"Cannot merge and login the same provider ( prev provider ={Kinlay.Provider.Id}, new provider={authParams.Provider}",
        };
        // Read from the current session before the clone logs in. The same value serves a second
        // attempt and travels through the conflict variants back into ResolveMerge.
        string requestAuth = Kinlay.RequestAuth!;
        MarloHelper.Log("Creating(cloning) temp _merging Kinlay object...");
        var sdk = Kinlay.Clone();
        // The field has to be set before the merge runs, because ReleaseUnlessConflict compares it
        // with sdk to see whether this merge still owns it.
        mergingKinlay = sdk;
        return await ReleaseUnlessConflict(sdk, MergeWithLoginInner(sdk, requestAuth, authParams, chainToken, secondAttempt: false));
    }

    /// <summary>Merges into the account that the player has chosen.</summary>
    public async MarloTask<MarloMergeResult> ResolveMerge(MergeConflictResolutionVariant mergeParams, CancellationToken token)
    {
        MarloHelper.Log("ResolveMerge; mergeParams=" + mergeParams);
        if (MergeRefusal is { } reason) return Refuse<MarloMergeResult>(reason);
        if (mergingKinlay == null) return Refuse<MarloMergeResult>(released);
        // These fields come from the chosen variant, so the player does not have to log in again
        // to settle the conflict.
        var data = new JObject { ["mainacc"] = mergeParams.UserId, ["request_auth"] = mergeParams.PrevRequestAuth, ["auth_params"] = mergeParams.AuthParams };
        if (mergeParams.ExtraProjectData != null) data["merge_extra_data"] = mergeParams.ExtraProjectData;
        return await ReleaseUnlessConflict(mergingKinlay, GetMergeServerResponse(mergingKinlay, data, null, token));
    }

    async MarloTask<MarloMergeResult> MergeWithLoginInner(
        IKinlaySDK sdk, string requestAuth, InitAndLoginParams authParams, CancellationToken token, bool secondAttempt)
    {
        if (sdk.Platform is Platform.CANVAS or Platform.EXTCANVAS) authParams.CustomCanvasOAuthController = new CorvaneMarloOAuthController();
        authParams.DoNotEarlyInitPaymentProviders = true;
        var login = await InitAndLogin(sdk, authParams, token);
        if (!login.Success) return MarloResultConverter.ConvertLoginFailToMarloMergeResult(login);
        var request = ProjectRequest.MakeMerge(login.Data, authParams, sdk, InitParams, requestAuth);
        var result = await GetMergeServerResponse(sdk, request, authParams.Provider, token);
        // A conflict also has Success set, so it returns here and is not tried again.
        if (result.Success || secondAttempt) return result;

        MarloHelper.Log("Error while requesting merge: " + result.ErrorMessage);
        if (sdk.Provider is not ISocialProviderInner provider)
        {
            MarloHelper.Log("Provider is null. Returning");
            return result;
        }
        // The provider is asked only about server authorization errors; its answer decides on one
        // further login. secondAttempt ends the recursion after that.
        bool canTryAgain = result.ErrorType == MarloAuthorizeError.ServerAuthError
            && provider.KinlayAuthorizedWithError(new() { Message = result.ErrorMessage }).CanTryReauthorize;
        if (!canTryAgain) return result;
        MarloHelper.Log("Second authorization attempt is requested");
        return await MergeWithLoginInner(sdk, requestAuth, authParams, token, secondAttempt: true);
    }

    async MarloTask<MarloMergeResult> GetMergeServerResponse(IKinlaySDK sdk, JObject data, ProviderType? provider, CancellationToken token)
    {
        var response = await GetProjectServerAuthResponse(data, Http.FormatUri(MarloConstants.ApiRequests.MERGE), token);
        // Once cancelled, a reply that has already arrived is neither read nor adopted, so an
        // outdated merge cannot change the player's data.
        token.ThrowIfCancellationRequested();
        if (!response.Success)
        {
            var refusal = MarloResultConverter.ConvertServerResponseToMarloMergeResult(response);
            // When the HTTP call failed, ErrorCode is its status. 0, 502 and 504 count as
            // unanswered, while 500 or a refusal by the project, which carries 1107, does not.
            refusal.IsUnanswered = response.ErrorCode is 0 or (int)HttpStatusCode.BadGateway or (int)HttpStatusCode.GatewayTimeout;
            // ResolveMerge passes no provider, so there the stored consent stays as it is.
            if (refusal.ErrorType == MarloAuthorizeError.GDPRRequired && provider != null) SetGdprEnabledAndResetAcceptedFlag(provider.Value);
            return refusal;
        }
        var reply = (JObject)response.Data!;
        // Reading comes before adopting: an unknown merge_result throws here, before any player
        // data has changed. Replies of the conflict and error kinds do go on to Adopt.
        var result = ReadMergeResult(reply, (string?)data["request_auth"]);
        Adopt(sdk, reply);
        return result;
    }

    async MarloTask<Result> GetProjectServerAuthResponse(JObject data, Uri authUrl, CancellationToken token)
    {
        var request = new HttpRequest(HttpMethod.Post, authUrl, HttpBody.Json(data.ToString(Formatting.None))) { IsSecret = true };
        var response = ParseProjectServerResponse(await Http.RegisterRequest(request, token));
        MarloHelper.Log(response.Success ? "ServerAuthorize succeeded" : "ServerAuthorize failed");
        return response;
    }

    /// <summary>The project answers by itself here: what it refuses is brought into the form in which the account service passes refusals on.</summary>
    static Result ParseProjectServerResponse(HttpResponse response)
    {
        if (!response.IsSuccess) return Result.ErrorResult($"http code: {(HttpStatusCode)response.Status}; {response.HttpErrorMessage()}", response.Status);
        var reply = Tools.JSONDeserialize(response.Body?.AsText() ?? "") ?? throw new JsonReaderException("The merge was not answered");
        // The mere presence of "code" marks a refusal, whatever its value.
        if (!reply.ContainsKey("code")) return Result.SuccessResult(reply);
        // For example, {"code":5,"msg":"no"} becomes [{"code":5,"msg":"no","data":[the whole
        // reply]}] under the error code 1107.
        var refusal = new JObject { ["code"] = reply["code"], ["msg"] = reply["msg"], ["data"] = new JArray(reply) };
        return Result.ErrorResult(null, MarloConstants.Http.ErrorCodes.PROJECT_SERVER_CODE, new JArray(refusal));
    }

    /// <summary>
    /// Success says that the reply was understood and is no error, not that the accounts are
    /// merged: a conflict has it too, and SuccessInstructions tells the caller what remains. "auth"
    /// and "success" are treated alike; only an auth_response object asks for a new authorization.
    /// A conflict gives one variant for each property of "userlist", named by its key. A missing
    /// merge_result throws like an unknown one.
    /// </summary>
    static MarloMergeResult ReadMergeResult(JObject reply, string? requestAuth) => (string?)reply["merge_result"] switch
    {
        "auth" or "success" => reply["auth_response"] is JObject data
            ? new() { Success = true, SuccessInstructions = MarloMergeSuccessInstructions.Reauthorize, ReauthorizeData = data }
            : new() { Success = true },
        "conflict" => new()
        {
            Success = true,
            SuccessInstructions = MarloMergeSuccessInstructions.ResolveConflict,
            ResolutionVariants =
            [
                .. from user in ((JObject)reply["userlist"]!).Properties()
                   select new MergeConflictResolutionVariant(user.Name, (JObject)user.Value, reply["auth_params"], requestAuth),
            ],
        },
        "error" => ReadMergeError(reply["error"]),
        "do_nothing" => new() { Success = true },
        var unknown => throw new NotSupportedException("Don't know the merge result = " + unknown),
    };

    static MarloMergeResult ReadMergeError(JToken? error)
    {
        var details = error is JObject ? Tools.JSONDeserialize<MarloMergeJsonError>(error) : null;
        if (details?.Code == MarloConstants.Http.ErrorCodes.ERR_MERGE_GDPR_REQUIRED) return MarloResultConverter.ConvertNeedGdprToMarloMergeResult();
        // An error that is no object has no details, so its raw JSON goes into the message: "busy"
        // gives Merge error description: "busy", quotes included.
        string message = details?.Message ?? "Merge error description: " + error?.ToString(Formatting.None);
        return new() { ErrorType = MarloAuthorizeError.ServerAuthError, ErrorMessage = message, ErrorData = details };
    }

    /// <summary>Takes over what the answer says of the player and of the new account's session.</summary>
    void Adopt(IKinlaySDK sdk, JObject reply)
    {
        if (reply["us_auth_response"] is JObject session)
        {
            // Removed before the session is turned into text, so that the SDK object does not
            // receive this part.
            session.Remove("payment_services");
            // This is not awaited and has no cancellation: the merge result is returned without
            // waiting for it, and a failure is only logged.
            sdk.Authorize(session.ToString(Formatting.None), null, CancellationToken.None).Fail(error => MarloHelper.Log(
                $"Authorize finished with exception. It wont affect the application flow, but Please investigate it! Exception:\n{error}",
                LogLevel.Error));
        }
        if (reply["user"] is not { } user) return;
        // The existing user objects are filled in place, so whoever holds a reference to them sees
        // the new values.
        if (Kinlay.User != null) MarloHelper.Populate(user, Kinlay.User);
        if (ServerData.Social?.User != null) MarloHelper.Populate(user, ServerData.Social.User);
    }

    /// <summary>
    /// Drops the object that was made for this merge, unless the player has yet to resolve a conflict, or a newer merge
    /// has put its own object there.
    /// </summary>
    async MarloTask<MarloMergeResult> ReleaseUnlessConflict(IKinlaySDK sdk, MarloTask<MarloMergeResult> merging)
    {
        // Stays null when the merge throws or is cancelled; null differs from ResolveConflict, so
        // the object is dropped then, too.
        MarloMergeResult? result = null;
        try
        {
            result = await merging;
            return result;
        }
        finally
        {
            if (mergingKinlay == sdk && result?.SuccessInstructions != MarloMergeSuccessInstructions.ResolveConflict)
                DestroyMergingKinlay("We've got non-conflict merge result. Now we can release temp_kinlay.");
        }
    }

    /// <summary>Ends the merge that is under way: a new one begins.</summary>
    CancellationToken StartMergeChain(CancellationToken foreignToken)
    {
        MarloHelper.Log("StartMergeChain();");
        // The old chain is cancelled before its source is replaced. The new token ends with the
        // caller's token or with the next merge, whichever comes first.
        mergeChain?.Cancel();
        mergeChain = CancellationTokenSource.CreateLinkedTokenSource(foreignToken);
        return mergeChain.Token;
    }

    void DestroyMergingKinlay(string? logReason = null)
    {
        if (mergingKinlay != null) MarloHelper.Log("Destroying temp _mergingKinlay object" + (logReason == null ? "" : ": " + logReason));
        // Only the reference is let go; from here on ResolveMerge answers with the "released"
        // text.
        mergingKinlay = null;
    }

    void ResetMerge()
    {
        // Cancels a running merge and also gives up a conflict that is still waiting for the
        // player.
        mergeChain?.Cancel();
        mergeChain = null;
        DestroyMergingKinlay();
    }
}
