/*
 * Holds the script until an entity of the tower type is created, then succeeds. The step has no
 * settings, so the constructor ignores its argument.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Data;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Waits for the next tower, whoever builds it.</summary>
public sealed class WaitTowerCreatedStep : BaseScenarioStep
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;

    [DataName("WaitTowerCreated")]
    public WaitTowerCreatedStep(EmptyData _) { }

    protected override async Task<Result> Run(CancellationToken token)
    {
        // The event is raised for other entities too; without the filter a new pawn would end the
        // wait.
        await eventDispatcher.WaitTrigger<OnEntityCreated>(created => created.Entity.IsType(EntityTypeEnum.Tower), token);
        return Result.Success;
    }
}
