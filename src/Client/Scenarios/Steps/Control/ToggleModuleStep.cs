/*
 * Turns a module of an entity on or off for the scripts' "ActivateModule" and "DeactivateModule".
 * Each name has its own constructor and its own data type; both store the record in the same
 * field, and Run tells the direction from the record's type. Three lookups come first, and the
 * first that fails logs its reason and ends the step as Failed, with nothing switched.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Registry;
using Halden.Common;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Switches one module of an entity on or off, on this side only.</summary>
public sealed class ToggleModuleStep : BaseScenarioStep
{
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly EntityService entityService = null!;

    readonly ToggleModuleStepData data;

    [DataName("ActivateModule")]
    public ToggleModuleStep(EnableModuleStepData data) => this.data = data;

    [DataName("DeactivateModule")]
    public ToggleModuleStep(DisableModuleStepData data) => this.data = data;

    protected override async Task<Result> Run(CancellationToken token)
    {
        // The pattern refuses a missing entity and an invalid one alike.
        if (entityService.GetEntity(data.entityId) is not { IsValid: true } entity) return Fail($"Invalid entity {data.entityId}");
        // The script names the module by text; the parser turns it into the type by which the
        // entity is then searched.
        if (dataParser.GetTypeByString(data.moduleName) is not { } type) return Fail($"Module '{data.moduleName}' not exists");
        if (entity.GetModuleComponent(type) is not { } module) return Fail($"Entity {entity} hasn't module '{type.Name}'");
        ((ITowerOrPawn)entity).SwitchModule(module, isOn: data is EnableModuleStepData);
        return Result.Success;
    }

    static Result Fail(string reason)
    {
        EngineConsole.LogError("Failed to toggle module: " + reason);
        return Result.Failed;
    }
}

/// <summary>
/// Holds the fields of both directions. The subclasses add none, because their type alone says on
/// or off.
/// </summary>
public abstract class ToggleModuleStepData : IData
{
    [DataName("entity_id")] public EntityId entityId;
    [DataName("module")] public string moduleName = "";
}

public sealed class EnableModuleStepData : ToggleModuleStepData;

public sealed class DisableModuleStepData : ToggleModuleStepData;
