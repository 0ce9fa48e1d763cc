using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Reads an answer in JSON. One without an error is a success, even with nothing in it.</summary>
public sealed class JsonOAuthParser : IOAuthResultParser
{
    public Result<OAuthTokenData> GetOAuthResult(string response, OAuthResponseType responseType)
    {
        var answer = JObject.Parse(response);
        if (Text("error") is { } error) return Result<OAuthTokenData>.ErrorResult(IOAuthResultParser.Describe(error, Text("error_description")));
        bool hasCode = answer.ContainsKey("code") && answer.ContainsKey("id_token");
        var data = new OAuthTokenData
        {
            ExpiresIn = -1,
            AuthorizationCode = hasCode ? Text("code") : null,
            AuthorizationToken = Text(hasCode ? "id_token" : "access_token"),
            RefreshToken = Text("refresh_token"),
            TokenType = Text("token_type"),
        };
        bool isEmpty = (data.AuthorizationToken ?? data.RefreshToken ?? data.TokenType) == null;
        return Result<OAuthTokenData>.SuccessResult(isEmpty ? null : data);

        string? Text(string key) => answer[key]?.ToString();
    }
}
