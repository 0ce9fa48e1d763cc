using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common;

/// <summary>What the account service says about a refused request.</summary>
public class ApiError
{
    /// <summary>The account service's code, or the HTTP status when the service did not answer with one.</summary>
    [JsonProperty("code")] public int Code { get; set; }
    [JsonProperty("msg")] public string? Message { get; set; }
    [JsonProperty("data")] public JToken? Data { get; set; }
    [JsonProperty("debug_id")] public string? DebugId { get; set; }

    public static ApiError FromException(Exception error, string? message = null) => new() { Message = (message == null ? "" : message + ": ") + error };
    public static ApiError FromMessage(string message) => new() { Message = message };

    public override string ToString() => $"Code: {Code}; Message: {Message}" + (Data == null ? "" : "; Data: " + Data.ToString(Formatting.None));
}
