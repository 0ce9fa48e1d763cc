/*
 * Checks values before it stores them. The Set methods fill the parameters with fixed names, while
 * the Add methods take a key from the game and first refuse special and reserved ones. Both then
 * check the value and end in AddEventParameterCommon, which raises OnValidate and stores the value
 * through the base class. Since storing comes last, an exception on the way leaves that parameter
 * unwritten. The postfix is chosen by the type limit that the caller passes, or is fixed by the
 * method.
 */
using System.Globalization;
using System.Net;
using static Quillfen.Kinlay.Analytics.AnalyticsConstants;
using static Quillfen.Kinlay.Analytics.AnalyticsValidationRules;

namespace Quillfen.Kinlay.Analytics;

/// <summary>An event that refuses what the collector would refuse. A refused value leaves it as it was.</summary>
public class ValidatedAnalyticsEvent(string type) : BaseAnalyticsEvent(type)
{
    const string none = "";

    public override void SetRequiredParamerters(string project, string environment, string buildVersion)
    {
        // The project is stored first and without override, so a repeated call throws before it
        // changes the version or environment.
        SetProject(project);
        SetBuildVersion(buildVersion);
        SetEnvironment(environment);
    }

    // Values with a meaning of their own to the collector.
    public void SetProject(string project)
    {
        ValidateProjectName(project);
        AddEventParameterCommon(ProjectKey, project, none);
    }

    public void SetBuildVersion(string version) => SetText(BuildVersionKey, version, "/pd16");
    /// <summary>
    /// May be replaced, because MarloAnalyticsManager sets its own environment after the required
    /// one.
    /// </summary>
    public void SetEnvironment(string environment) => SetText(EnvironmentKey, environment, "/pd32", canOverride: true);
    public void SetMarloEnvironment(string environment) => SetEnvironment(environment);
    public void SetSite(string site) => SetText(SiteKey, site);
    public virtual void SetUid(string uid) => SetText(UidKey, uid);
    public virtual void SetEmail(string email) => SetText(EmailKey, email);
    public virtual void SetSubEnvironment(string environment) => SetText(SubenvironmentKey, environment);
    public virtual void SetSubType(string subType) => SetText(SubTypeKey, subType, "/s");
    public virtual void SetPartner(string partner) => SetText(PartnerKey, partner);
    public virtual void SetAge(int age) => SetNumber(AgeKey, age, ValidateUI8TypeLimits);
    public virtual void SetSolvency(int solvency) => SetNumber(SolvencyKey, solvency, ValidateI8TypeLimits);
    public virtual void SetLevel(long level) => SetNumber(LevelKey, level, ValidateUI32TypeLimits);
    public virtual void SetRegDate(DateTime date) => AddEventParameterCommon(RegdateKey, UnixSeconds(date), none);
    /// <summary>
    /// The caller decides on overriding here, as AddDateParameter refuses the key date.
    /// </summary>
    public virtual void SetEventDate(DateTime date, bool canOverride) => AddEventParameterCommon(DateKey, UnixSeconds(date), none, canOverride);
    public virtual void SetIp(IPAddress address) => AddEventParameterCommon(IpKey, address.ToString(), none);
    public virtual void SetSoftCurrency(long amount) => AddEventParameterCommon(SoftCurrencyKey, amount, "/i64");
    public virtual void SetHardCurrency(long amount) => AddEventParameterCommon(HardCurrencyKey, amount, "/i64");

    public void SetVisits(int visits)
    {
        // The check takes a long and the value stays an int, so SetNumber, which uses one type for
        // both, does not fit. A negative count throws.
        ValidateUI32TypeLimits(EventType, VisitsKey, visits);
        AddEventParameterCommon(VisitsKey, visits, none);
    }

    public virtual void SetSex(SexTypeLimit sex)
    {
        // A cast can give an enum a number without a member: 3 is refused, while 0 to 2 are stored
        // as plain numbers.
        if (!Enum.IsDefined(sex)) throw new AnalyticsEventValidationException($"Sex has invalid value {sex}");
        AddEventParameterCommon(SexKey, (int)sex, none);
    }

    // Values of the game's own.
    public virtual void AddStringParameter(string key, string value, StringPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        // LongString allows 10000 bytes; the other types share the limit of 500.
        if (limit == StringPostfixTypeLimit.LongString) ValidateLongStringTypeLimitations(EventType, key, value);
        else ValidateStringTypeLimitations(EventType, key, value);
        AddEventParameterCommon(key, value, GetStringPostfixByEnum(limit), canOverride);
    }

    public virtual void AddIntParameter(string key, int value, IntPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        CheckNumber(key, value, limit);
        AddEventParameterCommon(key, value, GetIntPostfixByEnum(limit), canOverride);
    }

    /// <summary>
    /// Needs no range check, since a uint cannot leave the range of ui32.
    /// </summary>
    public virtual void AddUInt32Parameter(string key, uint value, bool canOverride = false)
    {
        CheckKey(key);
        AddEventParameterCommon(key, value, "/ui32", canOverride);
    }

    public virtual void AddLongParameter(string key, long value, LongPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        CheckNumber(key, value, limit);
        AddEventParameterCommon(key, value, GetLongPostfixByEnum(limit), canOverride);
    }

    public virtual void AddDateParameter(string key, DateTime date, DateTimePostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        // Both limits send the same whole seconds; just the postfix differs.
        AddEventParameterCommon(key, UnixSeconds(date), GetDatetimePostfixByEnum(limit), canOverride);
    }

    public virtual void AddIpParameter(string key, IPAddress address, bool canOverride = false)
    {
        CheckKey(key);
        AddEventParameterCommon(key, address.ToString(), "/ip", canOverride);
    }

    public virtual void AddMoneyParameter(string key, decimal amount, MoneyPrecisions precision, bool canOverride = false)
    {
        CheckKey(key);
        // Sent as text, rounded to the precision and with a point in any culture: 1.239 with
        // precision 2 gives "1.24", and 1.5 gives "1.50".
        string text = amount.ToString($"F{precision.value}", CultureInfo.InvariantCulture);
        AddEventParameterCommon(key, text, MoneyPostfix(precision), canOverride);
    }

    public virtual void AddBoolParameter(string key, bool value, bool canOverride = false)
    {
        CheckKey(key);
        // Sent as the text "1" or "0", not as a JSON boolean.
        AddEventParameterCommon(key, value ? "1" : "0", "/b", canOverride);
    }

    public virtual void AddIntArray(string key, int[] values, IntPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        // One element out of range refuses the whole array.
        foreach (int value in values) CheckNumber(key, value, limit);
        // The event keeps the caller's array itself and it is written as JSON later, so a change
        // made before then is sent too.
        AddEventParameterCommon(key, values, GetArrayIntPostfixByEnum(limit), canOverride);
    }

    public virtual void AddLongArray(string key, long[] values, LongPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        foreach (long value in values) CheckNumber(key, value, limit);
        AddEventParameterCommon(key, values, GetArrayLongPostfixByEnum(limit), canOverride);
    }

    public virtual void AddStringArray(string key, string[] values, StringArrayPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        // The count is checked first, then the bytes of each string. An empty array passes.
        if (values.Length > MaxStringArrayElements) throw new AnalyticsEventValidationException(
            $"String array elements count is {values.Length}, but maximum {MaxStringArrayElements}. "
            + $"EventType:{EventType} EventParameter:{key} postfix:{limit}");
        foreach (string value in values) ValidateStringTypeLimitations(EventType, key, value);
        AddEventParameterCommon(key, values, GetArrayStringPostfixByEnum(limit), canOverride);
    }

    /// <summary>In whole seconds; a negative span counts as none.</summary>
    public void AddTimeSpan(string key, TimeSpan span, bool canOverride = false) =>
        AddLongParameter(key, Math.Max(0, (long)span.TotalSeconds), LongPostfixTypeLimit.ui64, canOverride);

    /// <summary>
    /// The common end of the Set and Add methods. Called directly, it skips the checks of key,
    /// length and range, so the caller has to answer for them.
    /// </summary>
    public void AddEventParameterCommon(string key, object value, string postfix, bool canOverride = false)
    {
        // Comes before storing, so handlers also see a value that is then refused as a duplicate.
        Validate(this, key, value, postfix);
        AddRAWEventParameter(key, value, postfix, canOverride);
    }

    /// <summary>
    /// Honours the kind of the date: UTC is taken as it is, while local and unspecified dates are
    /// read in the machine's time zone. Midnight of 2 January 1970 in UTC gives "86400".
    /// </summary>
    static string UnixSeconds(DateTime date) => new DateTimeOffset(date).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Called by the Add methods; the setters leave it out because their names are mostly ones that
    /// it refuses.
    /// </summary>
    void CheckKey(string key) => ValidateSpecialEventParameterKey(EventType, key);

    void SetText(string key, string value, string postfix = none, bool canOverride = false)
    {
        ValidateStringTypeLimitations(EventType, key, value);
        AddEventParameterCommon(key, value, postfix, canOverride);
    }

    /// <summary>
    /// The type of the value picks the matching check: age and solvency are ints, level is a long.
    /// </summary>
    void SetNumber<T>(string key, T value, Action<string, string, T> validate) where T : struct
    {
        validate(EventType, key, value);
        AddEventParameterCommon(key, value, none);
    }

    void CheckNumber(string key, int value, IntPostfixTypeLimit limit)
    {
        // An undefined limit matches no branch here and throws afterwards, when its postfix is
        // looked up.
        if (limit == IntPostfixTypeLimit.ui8) ValidateUI8TypeLimits(EventType, key, value);
        else if (limit == IntPostfixTypeLimit.ui16) ValidateUI16TypeLimits(EventType, key, value);
        else if (limit == IntPostfixTypeLimit.i8) ValidateI8TypeLimits(EventType, key, value);
        else if (limit == IntPostfixTypeLimit.i16) ValidateI16TypeLimits(EventType, key, value);
    }

    void CheckNumber(string key, long value, LongPostfixTypeLimit limit)
    {
        // There is no branch for i64, as a long always fits it.
        if (limit == LongPostfixTypeLimit.ui32) ValidateUI32TypeLimits(EventType, key, value);
        else if (limit == LongPostfixTypeLimit.ui64) ValidateUI64TypeLimits(EventType, key, value);
        else if (limit == LongPostfixTypeLimit.i32) ValidateI32TypeLimits(EventType, key, value);
    }
}
