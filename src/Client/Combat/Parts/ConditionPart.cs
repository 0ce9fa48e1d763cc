using Halden.Combat.Modules;
using Quillfen.Stratum.Data;

namespace Halden.Combat.Parts;

/// <summary>Sets a flag that the filters of later parts test.</summary>
public sealed class ConditionPart : Part
{
    [DataName("id")] public string Id { get; init; } = "";
    [DataName("resource_type")] public ResourceType ResourceType { get; init; }
    [DataName("count")] public LevelData Count { get; init; } = new();
}
