using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Sdk;
using Sex = Quillfen.Kinlay.Common.Sex;

namespace Quillfen.Kinlay.Backend;

/// <summary>The player, as the project knows them.</summary>
public class MarloUser : User
{
    [JsonProperty("ident")] public string? Ident { get; set; }
    [JsonProperty("social_newbie")] public bool Newbie { get; set; }
    [JsonProperty("partner")] public string? Partner { get; set; }
    [JsonProperty("level")] public int Level { get; set; }
    [JsonProperty("country")] public string? Country { get; set; }
    [JsonProperty("marlo_flags"), JsonConverter(typeof(MarloFlagsConverter))] public MarloFlags? MarloFlags { get; set; }
    [JsonProperty("regdate")] public int RegDate { get; set; }
    /// <summary>What the project knows, whatever the social network says.</summary>
    [JsonProperty("sex")] public new Sex Sex { get; set; }

    /// <summary>All that the backend sent about the player.</summary>
    public JObject? RawInitData { get; set; }

    sealed class MarloFlagsConverter : JsonConverter<MarloFlags>
    {
        public override MarloFlags ReadJson(
            JsonReader reader, Type type, MarloFlags? existing, bool hasExisting, JsonSerializer serializer) =>
            (MarloFlags)reader.Value?.ToString();
        public override void WriteJson(JsonWriter writer, MarloFlags? value, JsonSerializer serializer) => writer.WriteValue(value?.ToString());
    }
}
