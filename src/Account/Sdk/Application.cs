using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Providers;

namespace Quillfen.Kinlay.Sdk;

/// <summary>The game within its project, with the kind of account that the player signed in with.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class Application
{
    [JsonProperty("id")] public string? Id { get; private set; }
    [JsonProperty("ext_id")] public string? ExtId { get; private set; }
    [JsonProperty("canvas_community_url")] public string? CanvasCommunityUrl { get; private set; }
    [JsonProperty("data")] public JToken? Data { get; private set; }
    [JsonProperty("canvas_url")] string? CanvasUrl { get; set; }
    [JsonProperty("canvas_url_payload")] string? CanvasUrlPayload { get; set; }
    [JsonProperty("provider")] JObject? ProviderData { get; set; }

    public ISocialProvider? Provider { get; private set; }

    internal void OnDeserialized(Factory factory, ProviderCommonComponents providerCommonComponents)
    {
        var providerData = ProviderData ?? throw new JsonSerializationException("The session names no sign-in provider.");
        var provider = factory.CreateProvider(providerData, providerCommonComponents);
        Provider = provider;
        if (provider.Viral != null) provider.Viral.Application = this;
    }
}
