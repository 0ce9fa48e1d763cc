using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Analytics;

public interface IAnalyticsBackend
{
    MarloTask RegisterEvent(IAnalyticsEvent iEvent);
}

public interface IAnalyticsBatchBackend
{
    MarloTask<BatchSendResult> RegisterEvents(IReadOnlyCollection<IAnalyticsEvent> events);
}

/// <summary>What of a batch did not arrive, and why.</summary>
public readonly record struct BatchSendResult(IReadOnlyCollection<IAnalyticsEvent> FailedEvents, Exception? Exception = null)
{
    public bool IsSuccess => FailedEvents.Count == 0 && Exception == null;
}

/// <summary>For development: writes events to the log instead of sending them.</summary>
public sealed class DebugLogAnalyticsBackend : IAnalyticsBackend
{
    public MarloTask RegisterEvent(IAnalyticsEvent iEvent)
    {
        EngineConsole.Log(iEvent.ToString()!);
        return MarloTasksUtilities.CompletedTask;
    }
}
