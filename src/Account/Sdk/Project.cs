using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Sdk;

public sealed class Project
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("name")] public string? Name { get; set; }
    [JsonProperty("ident")] public string? Ident { get; set; }
}

public sealed class ProjectInstance
{
    [JsonProperty("id")] public string? Id { get; set; }
    [JsonProperty("host")] public string? Host { get; set; }
}

/// <summary>How the player came to the game.</summary>
public sealed class Referrer
{
    [JsonProperty("ext_id")] public string? ExtId { get; set; }
    [JsonProperty("type")] public string? Type { get; set; }
}

public sealed class PlatformConfig
{
    [JsonProperty("public")] public JObject? Public { get; set; }
}

/// <summary>What payment providers have to know of the game. One object for all of them.</summary>
public sealed class ApplicationConfig
{
    public string? ApplicationId { get; set; }
    public string? ClientType { get; set; }
    public Platform Platform { get; set; }
}
