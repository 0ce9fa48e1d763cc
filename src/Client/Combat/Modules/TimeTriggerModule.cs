using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Runs parts on its own entity on activation and then every <see cref="FireRate"/> seconds.</summary>
public sealed class TimeTriggerModule : BaseModule, ICustomData
{
    [DataName("fire_rate")] public float FireRate { get; init; }
    [DataName("parts", Ignore = true)] public List<Part> Parts { get; private set; } = [];

    public void Parse(DataParser parser, JToken token) => Parts = parser.ParseListWithType<Part>(token, "parts");
}
