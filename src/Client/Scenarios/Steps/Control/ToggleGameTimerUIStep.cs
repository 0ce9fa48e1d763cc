/*
 * Switches the element registered as "timer" on or off, as the script's flag says, and finishes at
 * once. The class has no OnEnd, so the clock keeps its state after the step.
 */
using Engine;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Shows or hides the clock of the match.</summary>
[method: DataName("ToggleGameTimerUI")]
public sealed class ToggleGameTimerUIStep(ToggleGameTimerUIStepData data) : BaseScenarioStep
{
    [ZInject] readonly ScenarioService scenarioService = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        var timer = scenarioService.GetUIElement("timer").Object;
        // An element that can't be found shows up here as a destroyed object, so this test must
        // precede the use of Active.
        if (timer.IsDestroyed)
        {
            EngineConsole.LogError("Failed to toggle game timer: UI element 'timer' not found");
            return Result.Failed;
        }
        timer.Active = data.enable;
        return Result.Success;
    }
}

public sealed class ToggleGameTimerUIStepData : IData
{
    [DataName("value")] public bool enable;
}
