using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Runs parts on its own entity at one moment of that entity's life.</summary>
public abstract class BuffModule : BaseModule, ICustomData
{
    [DataName("parts", Ignore = true)] public List<Part> Parts { get; private set; } = [];

    public void Parse(DataParser parser, JToken token) => Parts = parser.ParseListWithType<Part>(token, "parts");
}
