using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common;

/// <summary>The account library's JSON rules and text forms.</summary>
public static partial class Tools
{
    // Texts that look like dates stay texts.
    static readonly JsonSerializerSettings settings = new()
    {
        ConstructorHandling = ConstructorHandling.AllowNonPublicDefaultConstructor,
        NullValueHandling = NullValueHandling.Ignore,
        DateParseHandling = DateParseHandling.None,
    };
    static readonly JsonSerializer serializer = JsonSerializer.Create(settings);

    /// <summary>Compact JSON; a text is returned as it is.</summary>
    /// <param name="pretty">Has no effect.</param>
    public static string? JSONSerialize(object? value, bool pretty = false) => value switch
    {
        null => null,
        string text => text,
        JToken token => token.ToString(Formatting.None),
        _ => JsonConvert.SerializeObject(value),
    };

    public static JObject? JSONDeserialize(string text) => JSONDeserialize<JObject>(text);
    public static JArray? JSONDeserializeToArray(string text) => JSONDeserialize<JArray>(text);
    public static T? JSONDeserialize<T>(string? text) => string.IsNullOrEmpty(text) ? default : JsonConvert.DeserializeObject<T>(text, settings);
    public static T? JSONDeserialize<T>(JToken? token) => token == null ? default : token.ToObject<T>(serializer);
    public static object? JSONDeserialize(Type type, string? text) => string.IsNullOrEmpty(text) ? null : JsonConvert.DeserializeObject(text, type, settings);
    public static object? JSONDeserialize(Type type, JToken? token) => token?.ToObject(type, serializer);

    /// <summary>Fills an object that exists, and the objects in it.</summary>
    public static void JSONPopulate(string text, object target) => JsonConvert.PopulateObject(text, target, settings);

    public static void JSONPopulate(JToken? token, object target)
    {
        if (token == null) return;
        using var reader = token.CreateReader();
        serializer.Populate(reader, target);
    }

    public static bool JTokenHasValues(JToken token) => token.HasValues;
    public static bool JTokenIsJArray(JToken? token) => token is JArray;
    public static JToken JTokenFromObject(object value) => JToken.FromObject(value);

    public static string ConvertStrToBase64(string text, bool urlsafe)
    {
        string code = Convert.ToBase64String(Encoding.UTF8.GetBytes(text));
        return urlsafe ? code.TrimEnd('=').Replace('+', '-').Replace('/', '_') : code;
    }

    /// <param name="kinlayPrepared">The text is the form for addresses.</param>
    public static string ConvertStrFromBase64(string text, bool kinlayPrepared)
    {
        if (kinlayPrepared) text = text.Replace('-', '+').Replace('_', '/').PadRight((text.Length + 3) / 4 * 4, '=');
        return Encoding.UTF8.GetString(Convert.FromBase64String(text));
    }

    public static string UrlEncode(string text) => Uri.EscapeDataString(text);
    public static string UrlDecode(string text) => Uri.UnescapeDataString(text);

    public static string Md5Cast(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
    public static string GetMd5Hash(MD5 md5, string text) => Convert.ToHexStringLower(md5.ComputeHash(Encoding.UTF8.GetBytes(text)));
    public static string SafeJoin(string[]? texts, string separator) => string.Join(separator, texts ?? []);

    /// <summary>Whether both have the same elements in any order; one that repeats an element equals nothing.</summary>
    public static bool ArraysEqual<T>(T[]? a, T[]? b)
    {
        if (a == null && b == null) throw new ArgumentNullException(nameof(a));
        return a?.Length == b?.Length && a!.Intersect(b!).Count() == a!.Length;
    }
}
