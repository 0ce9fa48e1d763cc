using Engine;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps;

/// <summary>Runs at most once. Its run ends with it.</summary>
public abstract class BaseScenarioStep : IScenarioStep, IDisposable
{
    CancellationTokenSource? cts = new();
    CancellationTokenSource? linked;
    bool isExecuting;

    public virtual bool IsMeta => true;
    public bool IsEnded => cts == null;

    public virtual Task<Result> Execute(CancellationToken token)
    {
        if (cts == null) throw new OperationCanceledException("Object disposed");
        token.ThrowIfCancellationRequested();
        if (isExecuting)
        {
            EngineConsole.LogError($"Failed to execute '{GetType().FullName}': Already execute");
            return Task.FromResult(Result.Failed);
        }
        isExecuting = true;
        // The token outlives the run: what a held step has set going stops only with its end.
        linked = CancellationTokenSource.CreateLinkedTokenSource(cts.Token, token);
        try
        {
            return Run(linked.Token);
        }
        catch (Exception error)
        {
            EngineConsole.LogError($"Failed to run step '{GetType().FullName}'");
            EngineConsole.LogException(error);
            return Task.FromResult(Result.Failed);
        }
    }

    public virtual Result End()
    {
        try
        {
            OnEnd();
        }
        catch (Exception error)
        {
            EngineConsole.LogError($"Failed to end step '{GetType().FullName}'");
            EngineConsole.LogException(error);
        }
        Dispose();
        return Result.Success;
    }

    public virtual void Dispose()
    {
        cts?.Cancel();
        cts = null;
        linked?.Dispose();
        GC.SuppressFinalize(this);
    }

    protected abstract Task<Result> Run(CancellationToken token);
    protected virtual void OnEnd() { }

    /// <summary>Places something now and in every frame until the step ends: the camera may move, the window change its size.</summary>
    /// <param name="place">Gets the unscaled seconds since the first call.</param>
    protected static void EachFrame(Action<float> place, CancellationToken token)
    {
        var clock = Loop.Current.Clock;
        double start = clock.Unscaled;
        Wait.Until(() =>
        {
            place((float)(clock.Unscaled - start));
            return false;
        }, token).Forget();
    }
}
