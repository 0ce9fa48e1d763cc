/*
 * Keeps a mask open over a rectangle of map cells by projecting its two corner cells to pixels
 * each frame. Run starts this work and returns Infinity at once; OnEnd hides the mask under the
 * same key.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Scenarios.Overlay;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>Opens a hole over a block of cells.</summary>
[method: DataName("ShowHighlightArea")]
public sealed class ShowHighlightAreaStep(ShowHighlightAreaStepData data) : BaseScenarioStep
{
    const string maskKey = "area";

    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;
    [ZInject] readonly World world = null!;

    /// <summary>
    /// Read at construction, so a record with fewer than two points fails before the step runs.
    /// </summary>
    readonly MapCell firstPoint = data.FirstPoint, secondPoint = data.SecondPoint;

    protected override async Task<Result> Run(CancellationToken token)
    {
        EachFrame(_ =>
        {
            // Counted in cells between middles, a block from 2 to 4 along x is open from 1.55 to
            // 4.45.
            var area = CellArea.Of(world.MainCamera!, firstPoint, secondPoint, CellArea.HoleReach);
            tutorialPresenter.ShowMask(maskKey, area.Low, area.High, null);
        }, token);
        return Result.Infinity;
    }

    protected override void OnEnd() => tutorialPresenter.HideMask(maskKey);
}

public sealed class ShowHighlightAreaStepData : IData
{
    /// <summary>The lower left cell and the upper right one.</summary>
    [DataName("highlight_area")] public int[][] area = [];

    public MapCell FirstPoint => new(area[0][0], area[0][1]);
    public MapCell SecondPoint => new(area[1][0], area[1][1]);
}
