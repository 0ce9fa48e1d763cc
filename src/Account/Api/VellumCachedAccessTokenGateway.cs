/*
 * Stores access tokens as JSON in Credentials, together with the permissions they were granted.
 * SaveAccessToken writes a record under a key; LoadAccessToken reads it back and releases the
 * token only if the stored permissions cover the required ones. Unreadable JSON is logged and
 * treated like a missing token.
 */
using Engine;
using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Api;

/// <summary>Something that holds a social network's access token.</summary>
public interface IAccessTokenGateway
{
    string? AccessToken { get; }
}

/// <summary>Keeps access tokens from one start to the next.</summary>
public interface ICachedAccessTokenGateway
{
    /// <summary>Null unless the token has all the permissions.</summary>
    string? LoadAccessToken(string key, IReadOnlyCollection<string>? permissionsRequired = null);
    void SaveAccessToken(string key, string accessToken, IReadOnlyCollection<string>? permissions = null);
}

/// <inheritdoc cref="ICachedAccessTokenGateway"/>
public sealed class VellumCachedAccessTokenGateway(Credentials credentials) : ICachedAccessTokenGateway, IDefaultBindGlobal
{
    public string? LoadAccessToken(string key, IReadOnlyCollection<string>? permissionsRequired = null)
    {
        var data = Load(key);
        // Null asks for nothing and passes. Otherwise each required permission must be stored:
        // "email, friends" covers "email" but not "email, photos". A token saved without
        // permissions fails even against an empty list.
        bool isAllowed = permissionsRequired == null || data?.Permissions is { Length: > 0 } granted && permissionsRequired.All(granted.Contains);
        return isAllowed ? data?.AccessToken : null;
    }

    /// <summary>
    /// Leaving out the permissions stores null, so the token can later be loaded only without
    /// requirements.
    /// </summary>
    public void SaveAccessToken(string key, string accessToken, IReadOnlyCollection<string>? permissions = null) =>
        credentials.Set(key, JsonConvert.SerializeObject(new AccessTokenData(accessToken, permissions?.ToArray())));

    AccessTokenData? Load(string key)
    {
        try
        {
            return Tools.JSONDeserialize<AccessTokenData>(credentials.Get(key));
        }
        catch (JsonException error)
        {
            // The error's message would quote the token.
            Log.Trace($"Bad JSON is stored for {key}");
            Log.Error($"{nameof(VellumCachedAccessTokenGateway)}.{nameof(LoadAccessToken)} "
                + $"got exception while parsing json for {key}: {error.GetType().Name}");
            return null;
        }
    }

    /// <summary>
    /// The property names are the stored format; after renaming one, values saved earlier would no
    /// longer be found.
    /// </summary>
    sealed record AccessTokenData([property: JsonProperty("accessToken")] string? AccessToken, [property: JsonProperty("permissions")] string[]? Permissions);
}
