/*
 * Passes the script's flag to the game controller and succeeds without waiting. The class has no
 * OnEnd, so hiding the mana and showing it again take two steps, one with false and one with true.
 */
using Engine;
using Halden.Match;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Shows or hides the mana bar and the cards' prices.</summary>
[method: DataName("ToggleMana")]
public sealed class ToggleManaStep(ToggleManaStepData data) : BaseScenarioStep
{
    [ZInject] readonly GameController gameController = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        gameController.ToggleMana(data.enable);
        return Result.Success;
    }
}

public sealed class ToggleManaStepData : IData
{
    [DataName("is_on")] public bool enable;
}
