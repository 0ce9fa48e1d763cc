/*
 * Turns a value into a text whose first letter says how to read the rest: plain or JSON, and
 * standing in the text or stored at the account service. Serialize starts an upload when the text
 * would be too long and returns without waiting; Deserialize returns a result that is complete
 * already for in-place texts and completes later for stored ones. The dictionary of running
 * uploads joins both directions, so an instance that reads back its own value waits for the upload
 * first. Stored values need http, session and Settings.UserId, while in-place ones need none of
 * them.
 */
using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;
using Quillfen.Stratum;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Viral;

/// <summary>
/// Short values stand in the text itself; longer ones are kept by the account service and the text only names them.
/// </summary>
public sealed class PayloadSerializer(IRequestResponseManager? http, ApiRequestSession? session, PayloadSerializerSettings? settings = null)
    : IPayloadSerializer
{
    /// <summary>
    /// Texts already sent out begin with these letters, so the values must not change. Serialize
    /// writes A to D; X and Y are only read.
    /// </summary>
    const char INPLACE_PLAIN = 'A', INPLACE_JSON = 'B', EXTERNAL_PLAIN = 'C', EXTERNAL_JSON = 'D', EXTERNAL_PLAIN_SHORT = 'X', EXTERNAL_JSON_SHORT = 'Y';
    static readonly PayloadSerializer inPlace = new(settings: null);
    /// <summary>
    /// Uploads still under way, by id without the prefix letter. End removes them whether they
    /// succeeded or failed.
    /// </summary>
    readonly Dictionary<string, MarloTask<ApiResponseBase>> stores = [];

    /// <summary>For values that fit into their text.</summary>
    public PayloadSerializer(PayloadSerializerSettings? settings) : this(null, null, settings) { }

    public PayloadSerializerSettings Settings { get; } = settings ?? new();

    /// <summary>Without any limit, and without the account service.</summary>
    public static string? SerizalizeInPlace(object? input) => inPlace.Serialize(input, int.MaxValue);

    public string? Serialize(object? input, int maxlen, CancellationToken token = default)
    {
        string? text = TextOf(input);
        if (string.IsNullOrEmpty(text)) return null;
        bool isPlain = IsPlain(input!);
        string whole = (isPlain ? INPLACE_PLAIN : INPLACE_JSON) + Tools.ConvertStrToBase64(text, urlsafe: true);
        // The limit counts the prefix letter as well. A stored text has 33 characters: the letter
        // and the 32 digits of the id.
        return whole.Length <= maxlen ? whole : (isPlain ? EXTERNAL_PLAIN : EXTERNAL_JSON) + Store(text, token);
    }

    /// <summary>
    /// An in-place or unrecognized text completes the result before the caller can set OnReady,
    /// which is then not called. Callers have to look at IsReady first.
    /// </summary>
    public PayloadDeserializeResult? Deserialize(string? input, CancellationToken token = default)
    {
        if (input == null) return null;
        var result = new PayloadDeserializeResult();
        Decode(input, result, token);
        return result;
    }

    public PayloadDeserializeResult<T>? Deserialize<T>(string? input, CancellationToken token = default)
    {
        if (input == null) return null;
        var result = new PayloadDeserializeResult<T>();
        Decode(input, result, token);
        return result;
    }

    /// <summary>32 hexadecimal digits: the user, the time in two parts, a random number.</summary>
    public static string MakeGuid(string? aidstr)
    {
        // A null or non-numeric id throws a FormatException, and one outside the range of int an
        // OverflowException.
        int user = checked((int)long.Parse(aidstr ?? "", CultureInfo.InvariantCulture));
        double seconds = (MainThread.Time.GetUtcNow() - DateTimeOffset.UnixEpoch).TotalSeconds;
        // The widths 12 + 8 + 4 + 8 make 32 digits. For user 1000 at 1700000123 seconds the first
        // three parts are 0000000003E8, 0019F0A0 and 007B.
        return $"{user:X12}{(int)(seconds / 1000):X8}{(int)Math.Round(seconds % 1000):X4}{(int)Math.Round(Random.Shared.NextDouble() * int.MaxValue):X8}";
    }

    void Decode<T>(string input, PayloadDeserializeResult<T> result, CancellationToken token)
    {
        // An empty text gives the null character here and so ends as an unrecognized prefix, not
        // as an exception.
        char prefix = input.FirstOrDefault();
        if (prefix is INPLACE_PLAIN or INPLACE_JSON) result.Complete(Read<T>(input));
        else if (prefix is EXTERNAL_PLAIN or EXTERNAL_PLAIN_SHORT or EXTERNAL_JSON or EXTERNAL_JSON_SHORT)
            Load(input, result, token).Fail(error => Log.Exception(error));
        else
        {
            string message = $"Unrecognized prefix: {prefix} in message = {input}";
            Log.Error("PayloadSerializer.Deserialize: " + message);
            result.Complete(Result<T>.ErrorResult(message));
        }
    }

    /// <summary>
    /// A bool becomes True or False, and a JSON string its bare text without quotes, since both are
    /// marked as plain and are not parsed as JSON when read.
    /// </summary>
    static string? TextOf(object? input) => input switch
    {
        bool flag => flag.ToString(),
        JValue { Type: JTokenType.String } value => (string?)value,
        _ => Tools.JSONSerialize(input),
    };

    /// <summary>
    /// Numbers are plain too, because their invariant text parses as a double; objects and arrays
    /// do not and are marked as JSON.
    /// </summary>
    static bool IsPlain(object input) =>
        input is string or bool or JValue { Type: JTokenType.String }
        || double.TryParse(Convert.ToString(input, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out _);

    /// <summary>
    /// A text that cannot be decoded or converted ends as a failed result, so Deserialize does not
    /// throw for it.
    /// </summary>
    static Result<T> Read<T>(string input)
    {
        try
        {
            string text = Tools.ConvertStrFromBase64(input[1..], kinlayPrepared: true);
            return Result<T>.SuccessResult(ReadAs<T>(text, input[0] == INPLACE_JSON));
        }
        catch (Exception error)
        {
            Log.Exception(error, $"PayloadSerializer.Deserialize failed for a value with prefix '{input[0]}'");
            return Result<T>.ExceptionResult(error);
        }
    }

    /// <summary>
    /// Plain text is converted by Json.NET, so "12" can be read as the int 12; JSON is parsed from
    /// its text into T.
    /// </summary>
    static T? ReadAs<T>(JToken value, bool isJson) => isJson ? Tools.JSONDeserialize<T>(value.ToString()) : value.ToObject<T>();

    /// <summary>Does not wait for the service: the name is valid from the moment the value arrives there.</summary>
    string Store(string text, CancellationToken token)
    {
        Log.AssertNotNullOrEmpty(Settings.UserId, "UserId is not set for the PayloadSerializerSettings");
        Log.AssertNotNull(session, "You are trying to serialize EXTERNAL value, but _session is not set");
        Log.AssertNotNull(http, "You are trying to serialize EXTERNAL value, but _http is not set");
        string id = MakeGuid(Settings.UserId);
        var request = new ApiRequest<JObject>(session, "api/payload/set") { Data = new() { ["id"] = id, ["data"] = text } };
        var store = http!.RegisterRequest<JObject, ApiResponseBase>(request, token);
        // Entered before the handlers are attached, so that End finds the entry even if a handler
        // should run at once.
        stores[id] = store;
        // A reply that carries an error message counts as a failed upload, just like a request
        // that fails.
        store.Done(reply => End(id, reply.Error?.Message)).Fail(error => End(id, error.ToString()));
        return id;
    }

    void End(string id, string? error)
    {
        stores.Remove(id);
        if (error == null) Log.Trace($"Payload: '{id}' saved");
        else Log.Error($"Payload: '{id}' hasn't been saved: {error}");
    }

    async MarloTask Load<T>(string input, PayloadDeserializeResult<T> result, CancellationToken token)
    {
        Log.AssertNotNull(session, "You are trying to deserialize EXTERNAL value, but _session is not set");
        Log.AssertNotNull(http, "You are trying to deserialize EXTERNAL value, but _http is not set");
        result.Complete(await Ask<T>(input, token));
    }

    async MarloTask<Result<T>> Ask<T>(string input, CancellationToken token)
    {
        JToken? value = null;
        try
        {
            // The service may not know a value that this instance is still uploading. A failed
            // upload ends the wait too, and the service is asked all the same.
            if (stores.TryGetValue(input[1..], out var store)) await MarloTasksUtilities.WaitWhile(() => store.Status == MarloTaskStatus.Pending, token);
            // The service gets the whole text here, prefix included, while the upload named the
            // bare id.
            var request = new ApiRequest<JObject>(session, "api/payload/decode") { Data = new() { ["payload"] = input } };
            var reply = await http!.RegisterRequest<JObject, ApiResponsePayload>(request, token);
            if (reply.Error != null) return Result<T>.ErrorResult(reply.Error.Message);
            value = reply.Payload;
            return value == null ? Result<T>.ErrorResult("Server does not contain data by requested ID " + input)
                : Result<T>.SuccessResult(ReadAs<T>(value, input[0] is EXTERNAL_JSON or EXTERNAL_JSON_SHORT));
        }
        catch (Exception error) when (value == null)
        {
            // No value had arrived, so the wait or the request itself failed.
            return Result<T>.ExceptionResult(error);
        }
        catch (Exception error)
        {
            // The value did arrive but could not be read as T, so the message quotes it.
            Log.Exception(error, "PayloadSerializer.Deserialize failed on async deserialize");
            return Result<T>.ErrorResult($"Deserialization of the server result data ({value}) failed with exception = {error}");
        }
    }

    sealed class ApiResponsePayload : ApiResponseBase
    {
        [JsonProperty("payload")] public JToken? Payload { get; set; }
    }
}

public sealed class PayloadSerializerSettings
{
    /// <summary>Whose values are stored; known once somebody is signed in.</summary>
    public string? UserId { get; set; }
}
