using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Api;

/// <summary>What every answer of the account service may hold.</summary>
public class ApiResponseBase
{
    /// <summary>Null when the call succeeded.</summary>
    [JsonProperty("error")] public ApiError? Error { get; set; }
}
