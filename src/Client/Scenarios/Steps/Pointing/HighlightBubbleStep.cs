/*
 * Finds the entity on a configured cell and cuts a rectangular hole in the tutorial overlay over
 * the first bubble that belongs to it. Run returns Infinity, for which the controller leaves the
 * step standing, so the hole stays until OnEnd takes it away. The bubble field carries what was
 * opened from Run to OnEnd.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Match.Bubbles;
using Halden.Scenarios.Overlay;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>Opens a hole over the bubble of a neutral tower, if it has one.</summary>
[method: DataName("HighlightBubble")]
public sealed class HighlightBubbleStep(HighlightBubbleStepData data) : BaseScenarioStep
{
    [ZInject] readonly BubbleController bubbleController = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    DrelictBubble? bubble;

    protected override async Task<Result> Run(CancellationToken token)
    {
        var cell = new MapCell(data.cell.X, data.cell.Y);
        if (mapController.GetEntity(cell) is not { } entity)
        {
            EngineConsole.LogError($"Failed to highlight bubble: No entity in {cell}");
            return Result.Failed;
        }
        var bubbles = bubbleController.GetRoot(UIBubbleTypeEnum.Entities)?.GetBelow<DrelictBubble>();
        bubble = bubbles?.FirstOrDefault(one => one.CurrentEntity == entity);
        // A missing root or bubble is no failure: the step then stands without a hole, and OnEnd
        // has nothing to remove.
        if (bubble != null) tutorialPresenter.CreateAperture(bubble.Rect, isCircle: false);
        return Result.Infinity;
    }

    protected override void OnEnd()
    {
        if (bubble != null) tutorialPresenter.RemoveAperture(bubble.Rect);
    }
}

public sealed class HighlightBubbleStepData : IData
{
    [DataName("cell")] public Int2 cell;
}
