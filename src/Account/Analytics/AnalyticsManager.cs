using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.Analytics;

public interface IAnalyticsManager
{
    /// <summary>Add what every event has in common.</summary>
    List<Action<IAnalyticsEvent>> CommonEventParameters { get; }
    /// <summary>Ends when the collector has the event.</summary>
    MarloTask SendEvent(IAnalyticsEvent analyticsEvent);
}

/// <summary>Completes events and hands them to whatever brings them away.</summary>
public sealed class AnalyticsManager(AnalyticsConfig config, IAnalyticsBackend analyticsBackend) : IAnalyticsManager
{
    public List<Action<IAnalyticsEvent>> CommonEventParameters { get; } = [];

    public async MarloTask SendEvent(IAnalyticsEvent analyticsEvent)
    {
        ArgumentNullException.ThrowIfNull(analyticsEvent);
        analyticsEvent.SetRequiredParamerters(config.Project, config.Environment, config.BuildVersion);
        foreach (var add in CommonEventParameters) add(analyticsEvent);
        try
        {
            await analyticsBackend.RegisterEvent(analyticsEvent);
        }
        catch (Exception error)
        {
            throw new AnalyticsFailedToSendEventException("Analytics backend failed to send event!", error);
        }
    }
}
