using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Reads an answer from the query and the fragment of an address; the fragment holds over the query.</summary>
public sealed class DefaultOAuthParser : IOAuthResultParser
{
    public Result<OAuthTokenData> GetOAuthResult(string response, OAuthResponseType responseType)
    {
        var data = new OAuthTokenData { ExpiresIn = -1, RawResponseString = response };
        string? error = ReadPairs(response) is { } pairs ? Fill(data, pairs, responseType) : "The oauth response repeats a key";
        return error == null ? Result<OAuthTokenData>.SuccessResult(data) : Result<OAuthTokenData>.ErrorResult(error, responseData: data);
    }

    /// <summary>Null when query or fragment repeats a key.</summary>
    static Dictionary<string, string>? ReadPairs(string response)
    {
        string[] halves = response.Split('#', 2);
        try
        {
            var pairs = halves[0].Contains('?') ? HttpExtentions.ParseQueryString(halves[0], shouldDecode: true) : [];
            if (halves.Length == 1) return pairs;
            foreach (var (key, value) in HttpExtentions.ParseQueryString(response, shouldDecode: true, querySeparator: '#')) pairs[key] = value;
            return pairs;
        }
        catch (ArgumentException)
        {
            return null;
        }
    }

    /// <summary>Gives what is wrong with the answer, if anything.</summary>
    static string? Fill(OAuthTokenData data, Dictionary<string, string> pairs, OAuthResponseType required)
    {
        if (pairs.Count == 0) return "Result query is empty!";
        if (pairs.TryGetValue("error", out string? error)) return IOAuthResultParser.Describe(error, pairs.GetValueOrDefault("error_description"));
        data.AuthorizationCode = pairs.GetValueOrDefault("code");
        if (data.AuthorizationCode == null && required == OAuthResponseType.Code) return "code is required, but was not present in the result";
        data.AuthorizationToken = pairs.GetValueOrDefault("access_token") ?? pairs.GetValueOrDefault("id_token");
        if (data.AuthorizationToken == null && required == OAuthResponseType.Token) return "access_token is required, but was not present in the result";
        data.RefreshToken = pairs.GetValueOrDefault("refresh_token");
        data.TokenType = pairs.GetValueOrDefault("token_type");
        data.UserId = pairs.GetValueOrDefault("x_mailru_vid");
        bool isUsable = (data.AuthorizationCode ?? data.AuthorizationToken ?? data.RefreshToken) != null;
        return isUsable ? null : "Was unable to extract any usable info from oauth response: " + OAuthUtilities.ForLog(data.RawResponseString);
    }
}
