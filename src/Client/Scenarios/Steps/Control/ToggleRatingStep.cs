using Engine;
using Halden.Match;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>The match shows no ratings: a step that takes no record always gets false.</summary>
[method: DataName("ToggleRating")]
public sealed class ToggleRatingStep(bool enable) : BaseScenarioStep
{
    [ZInject] readonly GameService gameService = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        gameService.CurrentGame!.HasRating = enable;
        return Result.Success;
    }
}
