/*
 * Posts an access token to the account service and gives the outcome, good or bad, to a callback
 * as a TokenResponse.
 */
using Newtonsoft.Json;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Api;

/// <summary>Exchanges an access token at the account service.</summary>
public static class TokenRequestExtensions
{
    public static void SendUpdateAccessTokenRequest(
        this IRequestResponseManager http, string accessToken, ApiRequestSession session, Action<TokenResponse>? callback, CancellationToken token = default)
    {
        Log.AssertNotNull(session, "SendRefreshTokenRequest: session is not null");
        // Marked secret because both the body and the reply carry a token.
        var request = new ApiRequest<TokenRequestData>(session, KinlayConstants.ApiRequests.TOKEN_REQUEST) { Data = new(accessToken), IsSecret = true };
        // An exception is wrapped in a response with Error set, so the callback has one place to
        // look for failure.
        http.RegisterRequest<TokenRequestData, TokenResponse>(request, token)
            .Done(reply => callback?.Invoke(reply))
            .Fail(error => callback?.Invoke(new() { Error = ApiError.FromException(error) }));
    }
}

/// <summary>
/// Required.Always makes Json.NET throw on a null token instead of writing it.
/// </summary>
public sealed record TokenRequestData([property: JsonProperty("access_token", Required = Required.Always)] string AccessToken);

public sealed class TokenResponse : ApiResponseBase
{
    [JsonProperty("access_token")] public string? AccessToken { get; set; }
}
