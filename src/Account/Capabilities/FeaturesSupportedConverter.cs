using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Capabilities;

/// <summary>1 is everywhere, 0 nowhere, ["ios"] there alone, ["!ios"] everywhere else.</summary>
sealed class FeaturesSupportedConverter : JsonConverter<FeaturesSupported>
{
    public override FeaturesSupported ReadJson(JsonReader reader, Type type, FeaturesSupported? existing, bool hasExisting, JsonSerializer serializer)
    {
        var token = JToken.Load(reader);
        switch (token.Type)
        {
            case JTokenType.Integer: return new(token.ToString() == "1");
            case JTokenType.Null: return new(false);
            case JTokenType.Array: return new(Read([.. token.Select(item => item.ToString())]));
        }
        Log.Error("Cannot parse token to either bool, or List<Platform>");
        return new(false);
    }

    public override void WriteJson(JsonWriter writer, FeaturesSupported? value, JsonSerializer serializer)
    {
        if (value == null) writer.WriteNull();
        else if (value.Platforms.Count == 0) writer.WriteValue(0);
        else if (value.Platforms.Distinct().Count() == Enum.GetValues<Platform>().Length) writer.WriteValue(1);
        else serializer.Serialize(writer, value.Platforms.Select(platform => platform.ToString().ToLowerInvariant()));
    }

    static List<Platform> Read(string[] names)
    {
        bool excludes = names is [['!', ..], ..];
        List<Platform> platforms = excludes ? [.. Enum.GetValues<Platform>().Except([Platform.UNKNOWN])] : [];
        foreach (string name in names)
        {
            if (excludes && !name.StartsWith('!')) continue;
            string plain = (excludes ? name[1..] : name).ToUpperInvariant();
            if (!Enum.GetNames<Platform>().Contains(plain)) continue;
            var platform = Enum.Parse<Platform>(plain);
            if (excludes) platforms.Remove(platform);
            else platforms.Add(platform);
        }
        if (excludes && names.Any(name => !name.StartsWith('!')))
            Log.Error("Features Read Json Error! Array contains mixed values: " + string.Join(',', names));
        return platforms;
    }
}
