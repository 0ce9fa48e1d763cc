/*
 * Fades the screen behind a tap catcher, waits for the tap and then sends the mission callback
 * with the configured key. Run gives Success, so the controller ends the step at once and OnEnd
 * takes away fade and catcher. Cancelling before the tap cleans up the same way but sends no
 * callback.
 */
using Engine;
using Halden.Net;
using Halden.Scenarios.Missions;
using Halden.Scenarios.Overlay;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Pointing;

/// <summary>Darkens the screen until it is tapped anywhere, and tells the server.</summary>
[method: DataName("WaitTap")]
public sealed class WaitTapStep(WaitTapStepData data) : BaseScenarioStep
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly TutorialPresenter tutorialPresenter = null!;

    SceneObject? catcher;

    protected override async Task<Result> Run(CancellationToken token)
    {
        var tap = new TaskCompletionSource();
        catcher = new("raycast_locker");
        // Further taps are harmless with TrySetResult; SetResult would throw on the second.
        tutorialPresenter.EnableFade(catcher, () => tap.TrySetResult());
        await tap.Task.WaitAsync(token);
        await commandServer.SendCommandAndForget(new MissionCallbackCommand { key = data.awaitCbKey }, token);
        return Result.Success;
    }

    protected override void OnEnd()
    {
        if (catcher == null) return;
        tutorialPresenter.DisableFade(catcher);
        catcher.Destroy();
        catcher = null;
    }
}

public sealed class WaitTapStepData : IData
{
    [DataName("await_cb_key")] public long awaitCbKey;
}
