/*
 * Looks up an interface element by its registered name and keeps a rectangular hole open over it.
 * A found element gives Infinity, which leaves the hole in place until the step is ended. OnEnd
 * closes it with the same transform that opened it.
 */
using Engine;
using Halden.Scenarios.Overlay;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>Opens a hole over an element of the interface.</summary>
[method: DataName("HighlightUIElement")]
public sealed class HighlightUIElementStep(HighlightUIElementStepData data) : BaseScenarioStep
{
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    RectTransform? element;

    protected override async Task<Result> Run(CancellationToken token)
    {
        element = scenarioService.GetUIElement(data.elementId);
        if (element.Object.IsDestroyed)
        {
            EngineConsole.LogError($"Tutorial UI element not found ('{data.elementId}')");
            return Result.Failed;
        }
        tutorialPresenter.CreateAperture(element, isCircle: false);
        return Result.Infinity;
    }

    protected override void OnEnd()
    {
        if (element != null) tutorialPresenter.RemoveAperture(element);
        // A repeated call finds null here and removes nothing.
        element = null;
    }
}

public sealed class HighlightUIElementStepData : IData
{
    [DataName("element_name")] public string elementId = "";
}
