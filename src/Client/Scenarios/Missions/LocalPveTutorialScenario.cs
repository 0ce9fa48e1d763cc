/*
 * Plays the scripts of the "pve" asset once the match is valid and its start delay is over. Run
 * skips the scripts flagged as done, awaits the ordinary ones and lets the async ones go on beside
 * the rest. Each script takes its steps in order through RunStep and then reports its flag to the
 * server. The scripts share one HeldSteps, so an "EndStep" in one can end a step begun in another.
 */
using Engine;
using Halden.Match;
using Halden.Net;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Scenarios.Missions;

/// <summary>Runs the scripts of one survival match. They ship with the game; the server only knows which are done.</summary>
public sealed class LocalPveTutorialScenario : IDisposable
{
    const string asset = "pve";

    [ZInject] readonly CombatTutorialPresenter combatTutorialPresenter = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly DataParser dataParser = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly MissionController missionController = null!;

    /// <summary>
    /// Made on first use, since a field initialiser cannot read the injected controller.
    /// </summary>
    HeldSteps Steps => field ??= new(missionController);

    public void Dispose() => Steps.EndAll();

    /// <param name="steps">Which scripts are done.</param>
    public async Task Run(Dictionary<string, bool> steps, CancellationToken token)
    {
        EngineConsole.Log("Run local pve tutorial scenario. Wait game started...");
        await Wait.Until(() => gameService.IsValidGame, token); // The flags may come before the start or after it.
        await combatTutorialPresenter.WaitMatchDelayEnd(token);
        if (Assetry.LoadAssetSync<string>(asset) is not { } text) return;
        foreach (var script in dataParser.ParseList<PveData>(text).OfType<PveData>())
        {
            // A script that the flags do not mention counts as not done.
            if (steps.GetValueOrDefault(script.id)) continue;
            if (script.isAsync) RunParallel(script.id, script.steps, token);
            else await RunScript(script.id, script.steps, token);
        }
    }

    public void RunParallel(string tutorialId, PveData.StepData[] steps, CancellationToken token) =>
        RunScript(tutorialId, steps, token).Forget();

    public async Task RunStep(PveData.StepData data, CancellationToken token)
    {
        // For "EndStep" the id names the step to end, not this one: after a step with id 3, an
        // "EndStep" with id 3 cancels it if it still runs, else ends what it holds.
        if (data.cmd == "EndStep") Steps.End(data.stepId);
        else await Steps.Run(data.stepId, data.cmd, data.GetRaw(), token);
    }

    async Task RunScript(string id, PveData.StepData[] steps, CancellationToken token)
    {
        EngineConsole.Log("Run step " + id);
        foreach (var step in steps) await RunStep(step, token);
        EngineConsole.Log("End step " + id);
        // An exception out of a step skips this line, so a script broken off that way is not
        // flagged as done.
        await commandServer.SendCommandAndForget(new SetPveTutorialFlagCommand { stepId = id, value = true }, token);
    }
}
