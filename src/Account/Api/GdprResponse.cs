using Newtonsoft.Json;

namespace Quillfen.Kinlay.Api;

public sealed class GdprResponse : ApiResponseBase
{
    /// <summary>The player has to be asked for consent.</summary>
    [JsonProperty("gdpr_enabled")] public bool GdprEnabled { get; set; }
}
