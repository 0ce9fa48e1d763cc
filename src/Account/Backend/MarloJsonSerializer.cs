using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Newtonsoft.Json.Serialization;
using Quillfen.Stratum.Serialization;

namespace Quillfen.Kinlay.Backend;

/// <summary>The backend writes the names of members in snake_case; the keys of maps are data and stay.</summary>
public sealed class MarloJsonSerializer : TallisJsonSerializer
{
    static readonly JsonSerializerSettings settings = new()
    {
        ContractResolver = new DefaultContractResolver
        {
            NamingStrategy = new SnakeCaseNamingStrategy(processDictionaryKeys: false, overrideSpecifiedNames: false),
        },
    };

    MarloJsonSerializer() : base(settings) { }

    public static MarloJsonSerializer Instance { get; } = new();

    internal T? Read<T>(JToken token) => token.ToObject<T>(JsonSerializer.Create(settings));
}
