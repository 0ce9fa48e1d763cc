/*
 * Reads JSON so that a missing token and a JSON null count as the same thing.
 */
using System.Diagnostics.CodeAnalysis;
using Newtonsoft.Json.Linq;

namespace Quillfen.Stratum.Utils;

public static class JNodeExtensions
{
    public static bool IsNull([NotNullWhen(false)] this JToken? token) => token is null or { Type: JTokenType.Null };

    /// <summary>
    /// An object or array without children and the string "" are empty; the number 0 and false are
    /// not.
    /// </summary>
    public static bool IsNullOrEmpty([NotNullWhen(false)] this JToken? token) => token.IsNull() || token switch
    {
        JContainer container => !container.HasValues,
        _ => token.Type == JTokenType.String && (string?)token == "",
    };

    /// <param name="path">Selects a token below this one first.</param>
    public static T? ValueOrDefault<T>(this JToken? token, string? path = null, T? defaultValue = default)
    {
        // With a path the token itself must not be null; a path that finds nothing gives null, and
        // so the default value.
        if (path != null) token = token!.SelectToken(path);
        return token.IsNull() ? defaultValue : token.ToObject<T>();
    }

    public static T? ValueOrNull<T>(this T? token) where T : JToken => token.IsNull() ? null : token;

    /// <summary>
    /// The status code isn't looked at, and a body that is no JSON object throws.
    /// </summary>
    public static async Task<JObject> AsyncContentAsJson(this HttpResponseMessage response) => JObject.Parse(await response.Content.ReadAsStringAsync());
}
