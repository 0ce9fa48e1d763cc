using Halden.Combat.Parts;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>Runs parts, and may change the speed, while a target is in sight but not yet in reach.</summary>
public sealed class AggressionModule : BaseModule, ICustomData
{
    /// <summary>Seconds from the end of one aggression to the next.</summary>
    [DataName("cooldown")] public float Cooldown { get; init; }
    [DataName("start_parts", Ignore = true)] public List<Part>? StartParts { get; private set; }
    [DataName("end_parts", Ignore = true)] public List<Part> EndParts { get; private set; } = [];
    /// <summary>0 or less leaves the speed alone.</summary>
    [DataName("speed_multiplier")] public float SpeedMultiplier { get; init; } = -1;

    public void Parse(DataParser parser, JToken token)
    {
        if (token["start_parts"] != null) StartParts = parser.ParseListWithType<Part>(token, "start_parts");
        EndParts = parser.ParseListWithType<Part>(token, "end_parts");
    }
}
