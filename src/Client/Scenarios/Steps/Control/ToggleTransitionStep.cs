/*
 * Closes or opens the iris through one call to the transition presenter and succeeds without
 * awaiting anything. The class has no OnEnd, so a closed iris is not opened again by this step's
 * end.
 */
using Engine;
using Halden.Scenarios.Transition;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

[method: DataName("ToggleTransition")]
public sealed class ToggleTransitionStep(ToggleTransitionStepData data) : BaseScenarioStep
{
    [ZInject] readonly TutorialTransitionPresenter transitionPresenter = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        transitionPresenter.ToggleTransition(data.enable);
        return Result.Success;
    }
}

public sealed class ToggleTransitionStepData : IData
{
    /// <summary>True closes the iris.</summary>
    [DataName("is_on")] public bool enable;
}
