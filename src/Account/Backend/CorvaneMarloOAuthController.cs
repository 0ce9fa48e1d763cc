/*
 * Signs a player in through the JavaScript of the page around the game. Login asks the page for
 * its location, derives a return address from it, and calls social.auth.execute with the address
 * from BuildAddress and a handler. The handler passes the answer through Read to the caller's
 * callback. Errors of the bridge reach the same callback.
 */
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Common.Utils;
using Quillfen.Kinlay.OAuth;
using Quillfen.Kinlay.Viral;

namespace Quillfen.Kinlay.Backend;

/// <summary>Lets the page that hosts a web build show the sign-in page.</summary>
public sealed class CorvaneMarloOAuthController(IJSBridge jsBridge) : IOAuthController
{
    public CorvaneMarloOAuthController() : this(new JSBridge()) { }

    public void Login(OAuthConnectionSettings settings, Action<Result<OAuthTokenData>> callback, CancellationToken token)
    {
        var location = jsBridge.Eval("window.location.href");
        // Only a non-empty string without a bridge error passes; the rest ends the sign-in with an
        // error.
        if (location is not { JSNativeError: null, JSResponseData: JValue { Value: string { Length: > 0 } page } })
        {
            callback(Result<OAuthTokenData>.ErrorResult(location.JSNativeError ?? "got null result!"));
            return;
        }
        // Only the host of the page is kept; its port, path and query are dropped, and the scheme
        // becomes https.
        string returnAddress = $"https://{new Uri(page).Host}{MarloConstants.ApiRequests.LOGIN_STANDALONE}";
        Action<IJSBridgeCallback> onAnswer = message => message.ApplyArguments<string>(answer => callback(Read(answer, settings.ResponseType)));
        var call = jsBridge.Call("social.auth.execute", [BuildAddress(settings, returnAddress), onAnswer]);
        // The call's own error is reported here, since it comes back as a return value and not
        // through the handler.
        if (call.JSNativeError != null) callback(Result<OAuthTokenData>.ErrorResult(call.JSNativeError));
    }

    /// <summary>
    /// This class keeps no token or session, so there is nothing to clear.
    /// </summary>
    public void Logout() { }

    static string BuildAddress(OAuthConnectionSettings settings, string returnAddress)
    {
        if (!new Uri(settings.AuthorizationUrl!).Host.Contains("vk."))
        {
            // Both settings are changed before BuildOAuthUri reads them, so the address is built
            // with the new way back.
            settings.State = null;
            settings.RedirectUrl = returnAddress;
            return OAuthUtilities.BuildOAuthUri(settings);
        }
        // That network takes the way back as a payload in the fragment.
        string? payload = PayloadSerializerInPlace.Serialize(new JObject { ["redirtode"] = returnAddress });
        // Built from the settings as they came in; they are cleared only afterwards, and the order
        // must stay so.
        var address = new UriBuilder(OAuthUtilities.BuildOAuthUri(settings)) { Fragment = payload };
        settings.State = null;
        settings.RedirectUrl = null;
        return address.Uri.AbsoluteUri;
    }

    static Result<OAuthTokenData> Read(string? answer, OAuthResponseType responseType)
    {
        // No answer at all counts as the player's cancellation, not as an error.
        if (string.IsNullOrEmpty(answer)) return Result<OAuthTokenData>.CanceledResult();
        // The parser is chosen by the form of the answer, while the response type is only passed
        // on to it.
        IOAuthResultParser parser = OAuthUtilities.IsValidJson(answer) ? new JsonOAuthParser() : new DefaultOAuthParser();
        return parser.GetOAuthResult(answer, responseType);
    }
}
