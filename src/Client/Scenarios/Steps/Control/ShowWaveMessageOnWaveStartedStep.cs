/*
 * Holds the script until a wave starts, then has the survival presenter show its wave message and
 * succeeds. The step has no settings: the constructor ignores its argument and is there to carry
 * the name used in scripts.
 */
using Engine;
using Halden.Data;
using Halden.Pve.Battle;
using Halden.Pve.Waves;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

public sealed class ShowWaveMessageOnWaveStartedStep : BaseScenarioStep
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly SurvivalGamePresenter survivalGamePresenter = null!;

    [DataName("ShowWaveMessageOnWaveStarted")]
    public ShowWaveMessageOnWaveStartedStep(EmptyData _) { }

    protected override async Task<Result> Run(CancellationToken token)
    {
        await eventDispatcher.WaitTrigger<OnWaveStarted>(token);
        survivalGamePresenter.ShowWaveMessage(5);
        return Result.Success;
    }
}
