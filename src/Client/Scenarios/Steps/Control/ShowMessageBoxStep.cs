/*
 * Opens the mascot's window with a text from the script and leaves it open. Run returns Infinity
 * once the window has been loaded and shown, which marks the bubble as something that stays until
 * the step is ended; OnEnd then closes it.
 */
using Engine;
using Halden.Scenarios.Mascot;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Shows the large bubble, although its name says otherwise.</summary>
[method: DataName("ShowMascot")]
public sealed class ShowMessageBoxStep(ShowMessageBoxStepData data) : BaseScenarioStep
{
    [ZInject] readonly MascotPresenter mascotPresenter = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        await mascotPresenter.SafeLoadAndShowWindow(data.message, data.showTimer, MascotPresenter.NoKey, token);
        return Result.Infinity;
    }

    protected override void OnEnd()
    {
        // The window may be gone before the step ends, so it is closed only while shown.
        if (mascotPresenter.IsShown) mascotPresenter.CloseWindow();
    }
}

public sealed class ShowMessageBoxStepData : IData
{
    [DataName("l10n_key")] public string message = "";
    [DataName("show_timer")] public bool showTimer;
}
