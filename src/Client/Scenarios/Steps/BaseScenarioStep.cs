using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps;

/// <summary>Runs at most once. Its run ends with it.</summary>
public abstract class BaseScenarioStep : IScenarioStep, IDisposable
{
    CancellationTokenSource? cts = new();
    bool isExecuting;

    public virtual bool IsMeta { get; protected init; } = true;

    public virtual async Task<Result> Execute(CancellationToken token)
    {
        if (cts == null) throw new OperationCanceledException("Object disposed");
        token.ThrowIfCancellationRequested();
        if (isExecuting)
        {
            EngineConsole.LogError($"Failed to execute '{GetType().FullName}': Already execute");
            return Result.Failed;
        }
        isExecuting = true;
        using var linked = CancellationTokenSource.CreateLinkedTokenSource(cts.Token, token);
        return await Run(linked.Token);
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
        GC.SuppressFinalize(this);
    }

    protected abstract Task<Result> Run(CancellationToken token);
    protected virtual void OnEnd() { }
}
