using Engine;
using Halden.Scenarios.Missions;
using Halden.Scenarios.Steps;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

/// <summary>Runs the steps that the server sends in a mission, several at a time, and ends them when the server or the match does.</summary>
public sealed class MissionHandler : BaseHandler<OnMissionCommand>
{
    [ZInject] readonly CombatTutorialPresenter combatTutorialPresenter = null!;
    [ZInject] readonly MissionController missionController = null!;

    readonly CancellationTokenSource disposeCts = new();
    readonly Dictionary<int, CancellationTokenSource> stepCts = [];
    readonly Dictionary<int, IScenarioStep> steps = [];

    public override void Dispose()
    {
        base.Dispose();
        disposeCts.Cancel();
        foreach (var step in steps.Values) step.End();
        steps.Clear();
    }

    protected override void OnCommandReceived(OnMissionCommand command) => Handle(command).Forget();

    async Task Handle(OnMissionCommand command)
    {
        if (command.command == "SkipMatchPreview")
        {
            combatTutorialPresenter.SkipMatchDelay();
            return;
        }
        await combatTutorialPresenter.WaitMatchDelayEnd(disposeCts.Token);
        if (command.command == "EndStep") EndStep((int?)command.payload["id"] ?? 0);
        else await Run(command);
    }

    async Task Run(OnMissionCommand command)
    {
        int id = command.stepId;
        var cts = CancellationTokenSource.CreateLinkedTokenSource(disposeCts.Token);
        if (id != 0 && !stepCts.TryAdd(id, cts)) EngineConsole.LogError($"Failed to remember step {id}: Already ID");
        var step = await missionController.Run(command.command, command.payload, cts.Token);
        if (step == null) EngineConsole.LogError($"Failed to run command '{command.command}': Can't create a step");
        if (id == 0) return;
        stepCts.Remove(id);
        if (step != null && !steps.TryAdd(id, step)) EngineConsole.LogError($"Failed to remember step {id}: Already ID");
    }

    void EndStep(int id)
    {
        if (stepCts.Remove(id, out var running))
        {
            running.Cancel();
            EngineConsole.Log($"Step {id} cancelled");
        }
        else if (steps.Remove(id, out var step)) step.End();
        else EngineConsole.LogError($"Failed to end step '{id}': Step not found");
    }
}
