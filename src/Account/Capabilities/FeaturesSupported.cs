using Newtonsoft.Json;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Capabilities;

/// <summary>The platforms that have a capability.</summary>
[JsonConverter(typeof(FeaturesSupportedConverter))]
public sealed class FeaturesSupported
{
    public FeaturesSupported(bool everywhere) => Platforms = everywhere ? [.. Enum.GetValues<Platform>()] : [];
    public FeaturesSupported(List<Platform>? platforms) => Platforms = platforms ?? [];
    public FeaturesSupported(IEnumerable<Platform>? platforms) => Platforms = [.. platforms ?? []];

    public List<Platform> Platforms { get; }

    /// <summary>The platform that counts; UNKNOWN stands for that of the build.</summary>
    internal static Platform CurrentPlatform { get; set; }

    public bool HasCurrentPlatform() => Platforms.Contains(CurrentPlatform == Platform.UNKNOWN ? KinlayEngineUtils.GetPlatform : CurrentPlatform);
}
