/*
 * Gives the game controller an input validator that refuses everything, or null to clear the
 * present one. The step is over at once and its end undoes nothing, so the lock stays until the
 * validator is set again.
 */
using Engine;
using Halden.Match;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Refuses every card from now on, or lifts whatever restricts them.</summary>
[method: DataName("LockHand")]
public sealed class LockHandStep(LockHandStepData data) : BaseScenarioStep
{
    [ZInject] readonly GameController gameController = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        gameController.SetInputValidator(data.isLocked ? (_, _, _) => false : null);
        return Result.Success;
    }
}

public sealed class LockHandStepData : IData
{
    /// <summary>
    /// False, which is also the default, unlocks.
    /// </summary>
    [DataName("lock")] public bool isLocked;
}
