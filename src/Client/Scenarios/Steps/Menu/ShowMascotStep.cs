/*
 * Shows a mascot message and holds the script until the bubble is hidden. Unlike the steps that
 * return Infinity, it succeeds only after the hide event, so the next step can count on the
 * message having been dismissed.
 */
using Engine;
using Halden.Scenarios.Mascot;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Menu;

/// <summary>The mascot speaks until its bubble is closed.</summary>
[method: DataName("show_mascot_message")]
public sealed class ShowMascotStep(ShowMascotStepData data) : BaseScenarioStep
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly MascotPresenter mascotPresenter = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        await mascotPresenter.SafeLoadAndShowWindow(data.message, showTimer: false, MascotPresenter.NoKey, token);
        await eventDispatcher.WaitTrigger<MascotPresenter.OnHideMascot>(token);
        return Result.Success;
    }

    protected override void OnEnd()
    {
        // After a normal run the bubble is already hidden; this closes it when the step ends
        // early.
        if (mascotPresenter.IsShown) mascotPresenter.CloseWindow();
    }
}

public sealed class ShowMascotStepData : TutorialData.TutorialStepData
{
    [DataName("item")] public string message = "";
}
