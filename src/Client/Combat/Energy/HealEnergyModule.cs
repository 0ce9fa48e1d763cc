using Halden.Combat.Modules;
using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Energy;

/// <summary>Shows the healing of its tower, on those healed and on itself.</summary>
public sealed class HealEnergyModule : BaseModule, ICustomData
{
    [DataName("parts", Ignore = true)] public List<Part> Parts { get; private set; } = [];
    [DataName("self_parts", Ignore = true)] public List<Part> SelfParts { get; private set; } = [];

    public void Parse(DataParser parser, JToken token)
    {
        Parts = parser.ParseListWithType<Part>(token, "parts");
        if (token["self_parts"] != null) SelfParts = parser.ParseListWithType<Part>(token, "self_parts");
    }
}
