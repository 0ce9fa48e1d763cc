/*
 * Decides which keys and values an event may carry, and turns the type enums into the postfixes
 * that are sent with the keys. ValidatedAnalyticsEvent calls the checks before it stores a value;
 * each check returns quietly or throws an AnalyticsException. The range checks share
 * ValidateRange, the length checks share ValidateLength, and the postfix getters fall back on
 * PostfixOf. Subscribers of OnValidate are kept per thread, so a handler added on one thread does
 * not see values that are added on another.
 */
using System.Numerics;
using System.Text;
using static Quillfen.Kinlay.Analytics.AnalyticsConstants;

namespace Quillfen.Kinlay.Analytics;

public delegate void CustomValidationCallback(ValidatedAnalyticsEvent analyticsEvent, string key, object value, string postfix);

/// <summary>What the collector accepts.</summary>
public static class AnalyticsValidationRules
{
    /// <summary>
    /// Keep these in lower case, because keys are lowered before the lookup. The names descr and
    /// stack_head have to stay out: ErrorAnalyticsEvent adds them through AddStringParameter, which
    /// refuses what is listed here.
    /// </summary>
    static readonly HashSet<string> special =
    [
        SexKey, EnvironmentKey, DateKey, IpKey, UidKey, EmailKey, AgeKey, LevelKey, PartnerKey,
        CountKey, ValueKey, SolvencyKey, AmountKey, SiteKey, PayKey, VisitsKey,
        SubenvironmentKey, SoftCurrencyKey, HardCurrencyKey,
    ];

    /// <summary>What the collector calculates by itself, and from what.</summary>
    static readonly Dictionary<string, string> reserved = new()
    {
        ["geo_city"] = "ip",
        ["geo_country"] = "ip",
        ["regage"] = "regdate parameter",
        ["true_regage"] = "regdate parameter",
        ["true_regdate"] = "regdate parameter",
        ["hour"] = "date parameter",
    };

    /// <summary>A further check of every value before it is added: throw to refuse it.</summary>
    [field: ThreadStatic] public static event CustomValidationCallback? OnValidate;

    /// <summary>Names that have a setter of their own. Only that setter may use them.</summary>
    public static IReadOnlySet<string> SpecialParameterNames => special;

    /// <summary>
    /// Meant for keys that the game chooses. The setters for special names do not call it, since it
    /// would refuse their own keys.
    /// </summary>
    public static void ValidateSpecialEventParameterKey(string eventType, string key)
    {
        // Case makes no difference: "Hour" is refused just as "hour" is.
        string name = key.ToLowerInvariant();
        if (reserved.TryGetValue(name, out string? source)) throw new AnalyticsWrongUseReservedParameterNameException(
            $"Attempt to use a reserved event parameter {key} for event {eventType}! This field authocalculated from {source}");
        if (special.Contains(name)) throw new AnalyticsWrongUseSpecialParameterNameException(
            $"Attempt to use a special event parameter {key} for event {eventType}! This parameter must be added by special for this parameter function ");
    }

    /// <summary>
    /// Stops at the first char that is neither letter nor digit, so my-game is refused for its
    /// hyphen. An empty name has no such char and passes here; AnalyticsConfig refuses it earlier.
    /// </summary>
    public static void ValidateProjectName(string project)
    {
        if (!project.All(char.IsLetterOrDigit))
            throw new AnalyticsProjectNameValidationException("Project name has unsupported char!!! Supported only 0-9 a-z A-Z");
    }

    public static void ValidateStringTypeLimitations(string eventType, string key, string value) =>
        ValidateLength(eventType, key, value, MaxStringLength, "500 bytes");

    public static void ValidateLongStringTypeLimitations(string eventType, string key, string value) =>
        ValidateLength(eventType, key, value, MaxLongStringLength, "10kb");

    public static void ValidateUI8TypeLimits(string eventType, string key, int value) =>
        ValidateRange<byte>(eventType, key, value, "unsigned int 8");

    public static void ValidateUI16TypeLimits(string eventType, string key, int value) =>
        ValidateRange<ushort>(eventType, key, value, "unsigned int 16");

    public static void ValidateUI32TypeLimits(string eventType, string key, long value) =>
        ValidateRange<uint>(eventType, key, value, "unsigned int 32");

    /// <summary>The collector takes every value for this type.</summary>
    public static void ValidateUI64TypeLimits(string eventType, string key, long value) { }

    public static void ValidateI8TypeLimits(string eventType, string key, int value) =>
        ValidateRange<sbyte>(eventType, key, value, "int 8");

    public static void ValidateI16TypeLimits(string eventType, string key, int value) =>
        ValidateRange<short>(eventType, key, value, "int 16");

    public static void ValidateI32TypeLimits(string eventType, string key, long value) =>
        ValidateRange<int>(eventType, key, value, "int 32");

    /// <summary>
    /// String and LongString have short postfixes of their own; the others use their name, so Pd16
    /// gives "/pd16".
    /// </summary>
    public static string GetStringPostfixByEnum(StringPostfixTypeLimit limit) => limit switch
    {
        StringPostfixTypeLimit.String => "/s",
        StringPostfixTypeLimit.LongString => "/longs",
        _ => PostfixOf(limit),
    };

    /// <summary>
    /// Date gives "/d" and DateTime gives "/datetime".
    /// </summary>
    public static string GetDatetimePostfixByEnum(DateTimePostfixTypeLimit limit) =>
        limit == DateTimePostfixTypeLimit.Date ? "/d" : PostfixOf(limit);

    public static string GetIntPostfixByEnum(IntPostfixTypeLimit limit) => PostfixOf(limit);
    public static string GetLongPostfixByEnum(LongPostfixTypeLimit limit) => PostfixOf(limit);
    /// <summary>
    /// The element type follows "arr", so ui8 gives "/arrui8".
    /// </summary>
    public static string GetArrayIntPostfixByEnum(IntPostfixTypeLimit limit) => PostfixOf(limit, "arr");
    public static string GetArrayLongPostfixByEnum(LongPostfixTypeLimit limit) => PostfixOf(limit, "arr");
    /// <summary>
    /// These enum names already begin with arr, so no prefix is added: arrpd16 gives "/arrpd16".
    /// </summary>
    public static string GetArrayStringPostfixByEnum(StringArrayPostfixTypeLimit limit) => PostfixOf(limit);

    /// <summary>
    /// Runs before the value is stored, so an exception from a handler keeps the value out of the
    /// event.
    /// </summary>
    internal static void Validate(ValidatedAnalyticsEvent analyticsEvent, string key, object value, string postfix) =>
        OnValidate?.Invoke(analyticsEvent, key, value, postfix);

    static void ValidateLength(string eventType, string key, string value, int limit, string limitName)
    {
        // Counts UTF-8 bytes, not chars: with a limit of 500, 250 letters of two bytes each just
        // fit, and 251 make 502 and throw.
        int length = Encoding.UTF8.GetByteCount(value);
        if (length > limit) throw new AnalyticsEventValidationException(
            $"Value too long {length} bytes. Limit {limitName}. EventType:{eventType} EventParameter:{key} Value:{value}");
    }

    static void ValidateRange<T>(string eventType, string key, long value, string typeName) where T : INumberBase<T>
    {
        // Saturating moves a value outside the range of T to its nearest end, so only a value that
        // fits comes back unchanged. For byte, 200 stays 200 and passes, 300 becomes 255 and -1
        // becomes 0, and both of these throw.
        bool fits = long.CreateChecked(T.CreateSaturating(value)) == value;
        if (!fits) throw new AnalyticsEventValidationException($"Value {value} not {typeName}. Event:{eventType} parameter:{key}");
    }

    static string PostfixOf<T>(T limit, string prefix = "") where T : struct, Enum
    {
        // A number cast to the enum without a matching member has no name and throws here, before
        // anything is stored.
        string name = Enum.GetName(limit) ?? throw new KeyNotFoundException(limit.ToString());
        return PostfixSeparator + prefix + name.ToLowerInvariant();
    }
}
