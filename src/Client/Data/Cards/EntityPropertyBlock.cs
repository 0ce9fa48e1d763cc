using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Data.Cards;

/// <summary>What the detail windows tell about a card.</summary>
public sealed class EntityPropertyBlock : IData, ICustomData
{
    [DataName("type")] public PropertyTargetEnum type;
    [DataName("role")] public string role = "";
    [DataName("features")] public FeatureData[] features = [];
    /// <summary>A place is empty where the data names no known kind.</summary>
    [DataName("properties", Ignore = true)] public EntityProperty?[] properties = [];

    public void Parse(DataParser parser, JToken token) => properties = parser.ParseArrayWithType<EntityProperty>(token, "properties");
}

public sealed class FeatureData : IData
{
    [DataName("name")] public string name = "";
    [DataName("title")] public string title = "";
    [DataName("icon")] public string icon = "";
}
