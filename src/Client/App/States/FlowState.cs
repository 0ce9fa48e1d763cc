using Engine;
using Halden.Ui.Oops;
using Quillfen.Stratum.Logging;

namespace Halden.App.States;

/// <summary>
/// A state that works in the background while it is current. Leaving it ends the work quietly;
/// whatever else ends it too early is logged and opens the fatal window, so that nobody waits for ever.
/// </summary>
public abstract class FlowState : State
{
    [ZInject] protected readonly OopsPresenter oopsPresenter = null!;
    CancellationTokenSource cts = new();

    /// <summary>Where a failure is said to have happened.</summary>
    protected abstract string Area { get; }

    /// <summary>The work. Its last step usually switches to the next state.</summary>
    protected abstract Task Load(CancellationToken token);

    public override void Enter(State? prevState, object[] args)
    {
        cts = new();
        Run(cts.Token).Forget();
    }

    public override void Exit(State? nextState, object[] args) => cts.Cancel();

    async Task Run(CancellationToken token)
    {
        try
        {
            await Load(token);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
        }
        catch (Exception error) when (token.IsCancellationRequested)
        {
            // The next state goes on all the same. If it can't be entered, the machine has opened the fatal window.
            EngineConsole.LogWarning($"Failed after {Area} was left: {error}");
        }
        catch (Exception error)
        {
            await oopsPresenter.ShowFailure(error, Area);
        }
    }
}
