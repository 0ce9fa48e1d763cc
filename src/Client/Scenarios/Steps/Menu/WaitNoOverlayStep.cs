/*
 * Holds the script until the view registered under the given key belongs to the current presenter
 * and has no overlay. The element is looked up once, and its state is then checked repeatedly.
 */
using Engine;
using Halden.Ui;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Menu;

/// <summary>Waits until a window is the uppermost one.</summary>
[method: DataName("wait_no_overlay")]
public sealed class WaitNoOverlayStep(WaitNoOverlayStepData data) : BaseScenarioStep
{
    [ZInject] readonly GuiController guiController = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        var target = scenarioService.GetUIElement(data.targetId);
        // A destroyed element ends the wait as well; otherwise a window that is missing or closed
        // would hold the script until cancellation.
        await Wait.Until(() => target.Object.IsDestroyed || IsOnTop(target), token);
        // Tells the two ways out of the wait apart.
        if (!target.Object.IsDestroyed) return Result.Success;
        EngineConsole.LogError($"Failed to execute WaitNoOverlayStep: Element '{data.targetId}' not found");
        return Result.Failed;
    }

    /// <summary>
    /// The presenter must exist, show this very view and have nothing laid over it.
    /// </summary>
    bool IsOnTop(RectTransform view) =>
        guiController.GetCurrentPresenter(false) is { } top && top.GetView() == view && !guiController.HasOverlay(top);
}

public sealed class WaitNoOverlayStepData : TutorialData.TutorialStepData
{
    /// <summary>The key under which the window's view is registered.</summary>
    [DataName("item")] public string targetId = "";
}
