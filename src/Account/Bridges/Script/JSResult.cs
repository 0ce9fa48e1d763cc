using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Quillfen.Kinlay.Common.Utils;

/// <summary>The form in which a page answers.</summary>
public sealed record JSResult(
    [property: JsonProperty("success")] JSResultSuccess? Success,
    [property: JsonProperty("error")] JSResultError? Error,
    [property: JsonProperty("cancel")] bool Cancel);

public sealed record JSResultSuccess([property: JsonProperty("data")] JToken? Data);

public sealed record JSResultError([property: JsonProperty("message")] JToken? Message, [property: JsonProperty("code")] int Code);
