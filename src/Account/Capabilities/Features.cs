using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Capabilities;

/// <summary>What a sign-in provider can do for the player, on which platforms and within which limits.</summary>
public sealed class Features
{
    [JsonProperty("url")] public UrlFeatures Url { get; private set; } = new();
    /// <summary>Rows of width and height: the small, the medium and the big photo.</summary>
    [JsonProperty("photo_dimensions")] internal int[,]? PhotoDimensions { get; private set; }
    /// <summary>What the address of a placeholder photo contains.</summary>
    [JsonProperty("photo_invalid_substring")] internal string[]? PhotoInvalidSubstrings { get; private set; }
    [JsonProperty("permissions")] public PermissionsFeatures Permissions { get; private set; } = new();
    [JsonProperty("profile")] public ProfileFeatures Profile { get; private set; } = new();
    [JsonProperty("invite")] public InviteFeatures Invite { get; private set; } = new();
    [JsonProperty("stream")] public StreamFeatures Stream { get; private set; } = new();
    [JsonProperty("wall")] public WallFeatures Wall { get; private set; } = new();
    [JsonProperty("message")] public MessageFeatures Message { get; private set; } = new();
    [JsonProperty("default_locale")] public string? DefaultLocale { get; private set; }
    [JsonProperty("methods")] public MethodsFeature Methods { get; private set; } = new();

    [JsonIgnore] internal Dictionary<ProviderType, int[,]>? AllPhotoDimensions { get; set; }
    [JsonIgnore] internal Dictionary<ProviderType, string[]>? AllPhotoInvalidSubstrings { get; set; }

    /// <summary>Every capability that depends on the platform.</summary>
    [JsonIgnore]
    internal IEnumerable<SupportedFeature> Supported =>
        [Invite, Message, Wall, Stream, Permissions, Methods.ProfileRequestAppfriends, Methods.ProfileRequestGet, Methods.ProfileRequestFriends];
}

/// <summary>A capability that some platforms have.</summary>
public abstract class SupportedFeature
{
    [JsonProperty("supported")] internal FeaturesSupported SupportedPlatforms { get; private set; } = new(false);
    [JsonIgnore] public bool Supported => SupportedPlatforms.HasCurrentPlatform();
}

public sealed class UrlFeatures
{
    [JsonProperty("max_canvas_payload")] public int MaxCanvasPayload { get; private set; }
}

public sealed class PermissionsFeatures : SupportedFeature
{
    [JsonProperty("require")] public bool Require { get; private set; }
}

public sealed class ProfileFeatures
{
    [JsonProperty("properties")] public UserProperty SupportedProperties { get; private set; }
}

public sealed class InviteFeatures : SupportedFeature
{
    [JsonProperty("mobile_supported")] public bool MobileSupported { get; set; }
    [JsonProperty("message")] public ViralMessageFeatures Message { get; } = new();
    [JsonProperty("target_users")] public bool TargetUsers { get; private set; }
    [JsonProperty("response_status")] public bool ResponseStatus { get; private set; }
    [JsonProperty("response_users")] public bool ResponseUsers { get; private set; }
}

public sealed class StreamFeatures : SupportedFeature
{
    [JsonProperty("message")] public ViralMessageFeatures Message { get; private set; } = new();
    [JsonProperty("target_user")] public bool TargetUser { get; private set; }
}

public sealed class WallFeatures : SupportedFeature
{
    [JsonProperty("message")] public ViralMessageFeatures Message { get; private set; } = new();
    [JsonProperty("target_user")] public bool TargetUser { get; private set; }
}

public sealed class MessageFeatures : SupportedFeature
{
    [JsonProperty("message")] public ViralMessageFeatures Message { get; private set; } = new();
    [JsonProperty("max_users")] public int MaxUsers { get; private set; }
    [JsonProperty("response_users")] public bool ResponseUsers { get; private set; }
}

public sealed class MethodsFeature
{
    [JsonProperty("profile.get")] public MethodsFeatureContent ProfileRequestGet { get; private set; } = new();
    [JsonProperty("profile.friends")] public MethodsFeatureContent ProfileRequestFriends { get; private set; } = new();
    [JsonProperty("profile.appfriends")] public MethodsFeatureContent ProfileRequestAppfriends { get; private set; } = new();
}

public sealed class MethodsFeatureContent : SupportedFeature;
