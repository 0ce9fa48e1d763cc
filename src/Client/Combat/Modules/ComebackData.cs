/*
 * Holds the named module definitions that ComebackService loads and looks up.
 */
using Halden.Data;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Modules;

/// <summary>The extra attacks of nexuses, by name.</summary>
public sealed class ComebackData : IData
{
    [DataName("reqs")] public RequirementData[] Reqs { get; init; } = [];
    [DataName("modules")] public Dictionary<string, ComebackModuleData> Modules { get; init; } = [];
}

public sealed class ComebackModuleData : IData, ICustomData
{
    /// <summary>
    /// Filled by Parse instead of by its attribute, since the property is only an interface and the
    /// concrete type must come from the token.
    /// </summary>
    [DataName("module", Ignore = true)] public IModule? ModuleDef { get; private set; }

    public void Parse(DataParser parser, JToken token) => ModuleDef = parser.ParseWithType<IModule>(token["module"]!);
}
