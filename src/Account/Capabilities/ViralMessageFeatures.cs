using Newtonsoft.Json;

namespace Quillfen.Kinlay.Capabilities;

/// <summary>How long a message through a social network may be.</summary>
public sealed class ViralMessageFeatures
{
    [JsonProperty("max_title")] public int MaxTitle { get; internal set; }
    [JsonProperty("max_text")] public int MaxText { get; internal set; }
    [JsonProperty("max_payload")] public int MaxPayload { get; internal set; }
    [JsonProperty("attachment")] public AttachmentFeatures Attachment { get; private set; } = new();
    [JsonProperty("link")] public LinkFeatures Link { get; private set; } = new();
}

public sealed class AttachmentFeatures
{
    [JsonProperty("max_count")] public int MaxCount { get; internal set; }
    [JsonProperty("max_caption")] public int MaxCaption { get; internal set; }
    [JsonProperty("max_payload")] public int MaxPayload { get; internal set; }
    [JsonProperty("width")] public int Width { get; private set; }
    [JsonProperty("height")] public int Height { get; private set; }
}

public sealed class LinkFeatures
{
    [JsonProperty("max_count")] public int MaxCount { get; internal set; }
    [JsonProperty("max_text")] public int MaxText { get; internal set; }
    [JsonProperty("max_payload")] public int MaxPayload { get; internal set; }
}
