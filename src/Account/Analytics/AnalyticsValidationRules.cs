using System.Text;
using static Quillfen.Kinlay.Analytics.AnalyticsConstants;

namespace Quillfen.Kinlay.Analytics;

public delegate void CustomValidationCallback(ValidatedAnalyticsEvent analyticsEvent, string key, object value, string postfix);

/// <summary>What the collector accepts.</summary>
public static class AnalyticsValidationRules
{
    static readonly HashSet<string> special =
    [
        SexKey, EnvironmentKey, DateKey, IpKey, UidKey, EmailKey, AgeKey, LevelKey, PartnerKey,
        CountKey, ValueKey, SolvencyKey, AmountKey, SiteKey, PayKey, VisitsKey,
        SubenvironmentKey, SoftCurrencyKey, HardCurrencyKey,
    ];

    /// <summary>What the collector works out by itself, and what from.</summary>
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

    /// <summary>The names that only the setters of their own may use.</summary>
    public static IReadOnlySet<string> SpecialParameterNames => special;

    public static void ValidateSpecialEventParameterKey(string eventType, string key)
    {
        string name = key.ToLowerInvariant();
        if (reserved.TryGetValue(name, out string? source)) throw new AnalyticsWrongUseReservedParameterNameException(
            $"Attempt to use a reserved event parameter {key} for event {eventType}! This field authocalculated from {source}");
        if (special.Contains(name)) throw new AnalyticsWrongUseSpecialParameterNameException(
            $"Attempt to use a special event parameter {key} for event {eventType}! This parameter must be added by special for this parameter function ");
    }

    public static void ValidateProjectName(string project)
    {
        if (!project.All(char.IsLetterOrDigit))
            throw new AnalyticsProjectNameValidationException("Project name has unsupported char!!! Supported only 0-9 a-z A-Z");
    }

    /// <param name="limit">In bytes.</param>
    public static void ValidateText(string eventType, string key, string value, int limit)
    {
        int length = Encoding.UTF8.GetByteCount(value);
        if (length <= limit) return;
        string limitName = limit == MaxStringLength ? "500 bytes" : "10kb";
        throw new AnalyticsEventValidationException(
            $"Value too long {length} bytes. Limit {limitName}. EventType:{eventType} EventParameter:{key} Value:{value}");
    }

    public static void ValidateNumber(string eventType, string key, int value, IntPostfixTypeLimit limit) => ValidateRange(eventType, key, value, limit switch
    {
        IntPostfixTypeLimit.ui8 => (byte.MinValue, byte.MaxValue, "unsigned int 8"),
        IntPostfixTypeLimit.ui16 => (ushort.MinValue, ushort.MaxValue, "unsigned int 16"),
        IntPostfixTypeLimit.i8 => (sbyte.MinValue, sbyte.MaxValue, "int 8"),
        IntPostfixTypeLimit.i16 => (short.MinValue, short.MaxValue, "int 16"),
        _ => throw new KeyNotFoundException(limit.ToString()),
    });

    public static void ValidateNumber(string eventType, string key, long value, LongPostfixTypeLimit limit) => ValidateRange(eventType, key, value, limit switch
    {
        LongPostfixTypeLimit.ui32 => (uint.MinValue, uint.MaxValue, "unsigned int 32"),
        LongPostfixTypeLimit.i32 => (int.MinValue, int.MaxValue, "int 32"),
        _ => (long.MinValue, long.MaxValue, ""),
    });

    internal static void Validate(ValidatedAnalyticsEvent analyticsEvent, string key, object value, string postfix) =>
        OnValidate?.Invoke(analyticsEvent, key, value, postfix);

    static void ValidateRange(string eventType, string key, long value, (long Least, long Most, string Name) range)
    {
        if (value < range.Least || value > range.Most)
            throw new AnalyticsEventValidationException($"Value {value} not {range.Name}. Event:{eventType} parameter:{key}");
    }
}
