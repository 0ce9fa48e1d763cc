/*
 * Keeps the parameters of one event and guards how they are added. The constructor stores the type
 * and the format version; subclasses add the rest through AddRAWEventParameter, the one place that
 * writes to the dictionary. AnalyticsManager calls SetRequiredParamerters when the event is sent,
 * and a backend then reads EventParameters.
 */
using System.Collections.ObjectModel;

namespace Quillfen.Kinlay.Analytics;

public interface IAnalyticsEvent
{
    IReadOnlyDictionary<string, AnalyticsEventParameter> EventParameters { get; }
    void SetRequiredParamerters(string project, string environment, string buildVersion);
}

/// <summary>Something that happened, as values in the order in which they were added.</summary>
public abstract class BaseAnalyticsEvent : IAnalyticsEvent
{
    readonly OrderedDictionary<string, AnalyticsEventParameter> parameters = [];

    protected BaseAnalyticsEvent(string type)
    {
        if (string.IsNullOrEmpty(type)) throw new ArgumentNullException("type can not be null or emprty!");
        EventType = type;
        AddRAWEventParameter(AnalyticsConstants.TypeKey, type, "", canOverride: false);
        AddRAWEventParameter(AnalyticsConstants.StatVersionKey, AnalyticsConstants.StatVersionValue, "", canOverride: false);
    }

    public string EventType { get; set; }
    /// <summary>
    /// A read-only view of the live dictionary, not a copy: parameters added later show up in it
    /// too.
    /// </summary>
    public IReadOnlyDictionary<string, AnalyticsEventParameter> EventParameters =>
        new ReadOnlyDictionary<string, AnalyticsEventParameter>(parameters);

    /// <summary>
    /// Implementations here add the project without override, so an event can go through
    /// AnalyticsManager.SendEvent once; a second time throws for the duplicate key.
    /// </summary>
    public abstract void SetRequiredParamerters(string project, string environment, string buildVersion);

    public override string ToString() => $"{GetType().Name} {string.Concat(parameters.Select(entry => $"{entry.Key}:{entry.Value};"))}";

    protected void AddRAWEventParameter(string key, object value, string postfix, bool canOverride)
    {
        if (string.IsNullOrEmpty(key)) throw new ArgumentNullException("key can not be null or emprty!");
        if (value == null) throw new ArgumentNullException("value can not be null!");
        if (postfix == null) throw new ArgumentNullException("postfix can not be null!");
        var parameter = new AnalyticsEventParameter(key, value, postfix);
        // Without canOverride the first value wins and the second throws. With it the new value
        // and postfix replace the old ones, and the key keeps its place in the order.
        if (!canOverride && parameters.TryGetValue(key, out var existing)) throw new AnalyticsEventParameterAlreadyExistsException(key, existing);
        parameters[key] = parameter;
    }
}
