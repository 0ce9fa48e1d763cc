/*
 * Gives one entity's mana module a cooldown taken from the script. The step finds the entity by
 * id, then its mana module, and hands the value over in one call. If either lookup finds nothing,
 * it logs the reason and returns Failed before anything has changed.
 */
using Engine;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

[method: DataName("SetManaCooldown")]
public sealed class SetManaCooldownStep(SetManaCooldownStepData data) : BaseScenarioStep
{
    [ZInject] readonly EntityService entityService = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        if (entityService.GetEntity(data.entityId) is not { } entity)
        {
            EngineConsole.LogError($"Failed to set mana cooldown: Can't find entity {data.entityId}");
            return Result.Failed;
        }
        if (entity.GetModuleComponent<ManaModule>() is not { } source)
        {
            EngineConsole.LogError($"Failed to set mana cooldown: Entity {entity} hasn't mana module");
            return Result.Failed;
        }
        source.SetCooldown(data.cooldown);
        return Result.Success;
    }
}

public sealed class SetManaCooldownStepData : IData
{
    /// <summary>
    /// The key speaks of a tower, but the lookup takes whatever entity has this id, as long as it
    /// has a mana module.
    /// </summary>
    [DataName("tower_uid")] public EntityId entityId;
    /// <summary>Seconds.</summary>
    [DataName("cooldown")] public float cooldown;
}
