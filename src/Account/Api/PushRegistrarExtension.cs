/*
 * Remembers the newest push token in LastToken and sends it to the account service when the
 * session holds a different one. RegisterPushToken stores a token and calls UpdatePushToken, which
 * sends only while a player is signed in; before that, GetRawPushData supplies it for the sign-in.
 * FinalizePushTokenOnAuthSuccess then sends it if the new session still differs. Send records a
 * delivered token in the session, which keeps it from being sent again.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Sdk;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Api;

/// <summary>Tells the account service where this device's push notifications go: with the sign-in, later when that changes.</summary>
public static class PushRegistrarExtension
{
    // Each thread may play a game of its own; so tests run side by side.
    [field: ThreadStatic]
    public static PushToken? LastToken { get; set; }

    public static async MarloTask RegisterPushToken(IKinlaySDK sdk, string token, PushTokenType type, CancellationToken cancellation)
    {
        // Only the value is compared; the type plays no part.
        if (token == LastToken?.Value)
        {
            Log.Trace("Value equals to the last sent push token");
            return;
        }
        // Stored before the update, since UpdatePushToken and GetRawPushData both read it from
        // here.
        LastToken = new(token, type);
        await UpdatePushToken((IKinlaySDKInner)sdk, cancellation);
    }

    public static async MarloTask UpdatePushToken(IKinlaySDKInner sdk, CancellationToken cancellation)
    {
        // The order of the tests matters: Session is read only once AuthorizedSuccess is true.
        if (string.IsNullOrEmpty(LastToken?.Value)) Log.Trace("UpdatePushToken - there is no token");
        else if (!sdk.AuthorizedSuccess) Log.Trace("UpdatePushToken - the token goes with the sign-in");
        else if (LastToken.Value == sdk.Session!.PushToken) Log.Trace("UpdatePushToken - the token is known");
        else await Send(sdk, LastToken.Value, cancellation);
    }

    public static void FinalizePushTokenOnAuthSuccess(IKinlaySDKInner sdk)
    {
        // The sending is not awaited, so the sign-in does not wait for it; an exception ends in
        // the log.
        if (LastToken != null && LastToken.Value != sdk.Session!.PushToken) UpdatePushToken(sdk, default).Fail(error => Log.Exception(error));
    }

    /// <summary>What a sign-in says about the token; null without one.</summary>
    public static JObject? GetRawPushData() => LastToken == null ? null : new() { ["push_token"] = LastToken.Value, ["push_token_type"] = (int)LastToken.Type };

    static async MarloTask Send(IKinlaySDKInner sdk, string value, CancellationToken cancellation)
    {
        Log.Trace("UpdatePushToken - sending the token");
        var request = new ApiRequest<JObject>(sdk.ApiSession, KinlayConstants.ApiRequests.PUSH_TOKEN_CHANGED) { Data = GetRawPushData(), IsSecret = true };
        var reply = await sdk.HttpManager.RegisterRequest<JObject, ApiResponseBase>(request, cancellation);
        // The session's token stays as it was, so a later UpdatePushToken tries again.
        if (reply.Error != null)
        {
            Log.Error("UpdatePushToken - Error on sending token: " + reply.Error.Message);
            return;
        }
        // The value was taken before the wait, so a token registered meanwhile is not marked as
        // known.
        sdk.Session!.PushToken = value;
        Log.Trace("UpdatePushToken - Token was sent successfully!");
    }
}

/// <summary>
/// The numbers themselves are sent as push_token_type, so changing one changes what the service is
/// told.
/// </summary>
public enum PushTokenType
{
    PUSH_TOKEN_APN = 2,
    PUSH_TOKEN_FIREBASE = 3,
}

public sealed record PushToken(string Value, PushTokenType Type);
