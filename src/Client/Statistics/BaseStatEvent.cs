/*
 * Ties a reporter to one event type: the subclass names it, and each call gets a new builder from
 * the service.
 */
namespace Halden.Statistics;

/// <summary>Reports events of one type.</summary>
public abstract class BaseStatEvent(IMarloStatService statistics)
{
    public abstract StatEventTypeEnum statType { get; }

    public MarloStatEventWrapper CrateEventWrapper() => statistics.CreateEvent(statType);
}
