using Halden.Scenarios.Steps;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Logging;

namespace Halden.Scenarios.Missions;

/// <summary>Runs the steps of one match's script, and keeps them by their ids until the script or the match ends them.</summary>
public sealed class HeldSteps(MissionController missionController)
{
    readonly Dictionary<int, CancellationTokenSource> running = [];
    readonly Dictionary<int, IScenarioStep> held = [];
    /// <summary>Steps that left something in place, but have no id to be ended by.</summary>
    readonly List<IScenarioStep> nameless = [];

    /// <param name="id">0 for a step that the script never ends.</param>
    public async Task Run(int id, string cmd, JToken data, CancellationToken token)
    {
        var cts = CancellationTokenSource.CreateLinkedTokenSource(token);
        if (id != 0 && !running.TryAdd(id, cts)) EngineConsole.LogError($"Failed to remember step {id}: Already ID");
        var step = await missionController.Run(cmd, data, cts.Token);
        if (id != 0 && !running.Remove(id)) EngineConsole.LogError("Failed to remove step cancellation token " + id);
        if (step == null) EngineConsole.LogError($"Failed to run command '{cmd}': Can't create a step");
        else Hold(id, step);
    }

    public void End(int id)
    {
        if (running.Remove(id, out var cts))
        {
            cts.Cancel();
            EngineConsole.Log($"Step {id} cancelled");
        }
        else if (held.Remove(id, out var step)) step.End();
        else EngineConsole.LogError($"Failed to end step '{id}': Step not found");
    }

    public void EndAll()
    {
        foreach (var cts in running.Values.ToArray()) cts.Cancel();
        foreach (var step in held.Values.Concat(nameless).ToArray()) step.End();
        running.Clear();
        held.Clear();
        nameless.Clear();
    }

    void Hold(int id, IScenarioStep step)
    {
        if (id != 0 && held.TryAdd(id, step)) return;
        if (id != 0) EngineConsole.LogError($"Failed to remember step {id}: Already ID");
        if (step is BaseScenarioStep { IsEnded: false }) nameless.Add(step);
    }
}
