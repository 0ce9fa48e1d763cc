/*
 * Compares the source's child count or health with a threshold for its level and stores the answer
 * in the result under the id, where PartActivator looks it up before later parts.
 */
using Engine;
using Halden.Combat.Modules;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Parts;

/// <summary>Sets a flag that the filters of later parts test.</summary>
public sealed class ConditionPart : Part
{
    [DataName("id")] public string Id { get; init; } = "";
    [DataName("resource_type")] public ResourceType ResourceType { get; init; }
    [DataName("count")] public LevelData Count { get; init; } = new();

    public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
    {
        float count = Count.GetValue(result.Source.Level);
        // Children pass at the threshold, health only above it: with a count of 3, three children
        // give true and a health of 3 gives false.
        if (ResourceType == ResourceType.Children) result.AddFilter(Id, result.Source.ChildrenCount >= count);
        else if (result.Source.GetModuleComponent<IVictim>() is { } victim) result.AddFilter(Id, victim.Health > count);
        else EngineConsole.LogError($"Entity {result.Source} doesn't contains victim module!");
        return result;
    }
}
