/*
 * Stores keys, values and postfixes as given, without the key, length and range checks or the
 * OnValidate event of ValidatedAnalyticsEvent; the base class still refuses nulls, empty keys and
 * duplicates.
 */
namespace Quillfen.Kinlay.Analytics;

/// <summary>An event whose values nobody checks.</summary>
public sealed class RawAnalitycsEvent(string type) : BaseAnalyticsEvent(type)
{
    public void AddEventParameter(string key, object value, string postfix, bool canOverride = false) => AddRAWEventParameter(key, value, postfix, canOverride);

    public override void SetRequiredParamerters(string project, string environment, string buildVersion)
    {
        AddEventParameter(AnalyticsConstants.ProjectKey, project, "");
        AddEventParameter(AnalyticsConstants.BuildVersionKey, buildVersion, "/pd16");
        // Not overridden, so an env added by hand makes this throw.
        AddEventParameter(AnalyticsConstants.EnvironmentKey, environment, "/pd32");
    }
}
