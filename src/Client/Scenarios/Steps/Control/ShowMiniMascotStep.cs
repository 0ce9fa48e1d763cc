/*
 * Opens the mascot's small window at a height given by the script and leaves it there. Run returns
 * Infinity, so the bubble outlasts it and OnEnd has to close it. Scripts reach this class as
 * "ShowMessageBox", whereas the class ShowMessageBoxStep answers to "ShowMascot".
 */
using Engine;
using Halden.Scenarios.Mascot;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Shows the small bubble, which is in nobody's way.</summary>
[method: DataName("ShowMessageBox")]
public sealed class ShowMiniMascotStep(ShowMiniMascotStepData data) : BaseScenarioStep
{
    [ZInject] readonly MascotPresenter mascotPresenter = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        // With raycast off, the bubble does not catch taps.
        await mascotPresenter.SafeLoadAndShowWindow(data.message, data.pos, raycast: false, MascotPresenter.NoKey, token);
        return Result.Infinity;
    }

    protected override void OnEnd()
    {
        if (mascotPresenter.IsShown) mascotPresenter.CloseWindow();
    }
}

public sealed class ShowMiniMascotStepData : IData
{
    [DataName("l10n_key")] public string message = "";
    /// <summary>Its height on the screen, from 0 to 1.</summary>
    [DataName("pos")] public float pos;
}
