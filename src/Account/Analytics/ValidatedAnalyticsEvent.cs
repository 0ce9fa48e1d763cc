using System.Globalization;
using System.Net;
using static Quillfen.Kinlay.Analytics.AnalyticsConstants;

namespace Quillfen.Kinlay.Analytics;

/// <summary>An event that refuses what the collector would refuse. A refused value leaves it as it was.</summary>
public class ValidatedAnalyticsEvent(string type) : BaseAnalyticsEvent(type)
{
    const string none = "";

    public override void SetRequiredParamerters(string project, string environment, string buildVersion)
    {
        SetProject(project);
        SetBuildVersion(buildVersion);
        SetEnvironment(environment);
    }

    // Values with a meaning of their own to the collector.
    public void SetProject(string project)
    {
        AnalyticsValidationRules.ValidateProjectName(project);
        AddEventParameterCommon(ProjectKey, project, none);
    }

    public void SetBuildVersion(string version) => SetText(BuildVersionKey, version, "/pd16");
    public void SetEnvironment(string environment) => SetText(EnvironmentKey, environment, "/pd32", canOverride: true);
    public void SetMarloEnvironment(string environment) => SetEnvironment(environment);
    public void SetSite(string site) => SetText(SiteKey, site);
    public void SetUid(string uid) => SetText(UidKey, uid);
    public void SetEmail(string email) => SetText(EmailKey, email);
    public void SetSubEnvironment(string environment) => SetText(SubenvironmentKey, environment);
    public void SetSubType(string subType) => SetText(SubTypeKey, subType, "/s");
    public void SetPartner(string partner) => SetText(PartnerKey, partner);
    public void SetVisits(int visits) => SetNumber(VisitsKey, visits, LongPostfixTypeLimit.ui32);
    public void SetAge(int age) => SetNumber(AgeKey, age, IntPostfixTypeLimit.ui8);
    public void SetSolvency(int solvency) => SetNumber(SolvencyKey, solvency, IntPostfixTypeLimit.i8);
    public void SetLevel(long level) => SetNumber(LevelKey, level, LongPostfixTypeLimit.ui32);
    public void SetRegDate(DateTime date) => AddEventParameterCommon(RegdateKey, UnixSeconds(date), none);
    public void SetEventDate(DateTime date, bool canOverride) => AddEventParameterCommon(DateKey, UnixSeconds(date), none, canOverride);
    public void SetIp(IPAddress address) => AddEventParameterCommon(IpKey, address.ToString(), none);
    public void SetSoftCurrency(long amount) => AddEventParameterCommon(SoftCurrencyKey, amount, "/i64");
    public void SetHardCurrency(long amount) => AddEventParameterCommon(HardCurrencyKey, amount, "/i64");

    public void SetSex(SexTypeLimit sex)
    {
        if (!Enum.IsDefined(sex)) throw new AnalyticsEventValidationException($"Sex has invalid value {sex}");
        AddEventParameterCommon(SexKey, (int)sex, none);
    }

    // Values of the game's own.
    public void AddStringParameter(string key, string value, StringPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        AnalyticsValidationRules.ValidateText(EventType, key, value, limit == StringPostfixTypeLimit.LongString ? MaxLongStringLength : MaxStringLength);
        AddEventParameterCommon(key, value, limit.Postfix(), canOverride);
    }

    public void AddIntParameter(string key, int value, IntPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        AnalyticsValidationRules.ValidateNumber(EventType, key, value, limit);
        AddEventParameterCommon(key, value, limit.Postfix(), canOverride);
    }

    public void AddUInt32Parameter(string key, uint value, bool canOverride = false)
    {
        CheckKey(key);
        AddEventParameterCommon(key, value, "/ui32", canOverride);
    }

    public void AddLongParameter(string key, long value, LongPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        AnalyticsValidationRules.ValidateNumber(EventType, key, value, limit);
        AddEventParameterCommon(key, value, limit.Postfix(), canOverride);
    }

    public void AddDateParameter(string key, DateTime date, DateTimePostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        AddEventParameterCommon(key, UnixSeconds(date), limit.Postfix(), canOverride);
    }

    public void AddIpParameter(string key, IPAddress address, bool canOverride = false)
    {
        CheckKey(key);
        AddEventParameterCommon(key, address.ToString(), "/ip", canOverride);
    }

    /// <param name="precision">How many decimals are written, 1 to 6.</param>
    public void AddMoneyParameter(string key, decimal amount, int precision, bool canOverride = false)
    {
        CheckKey(key);
        AddEventParameterCommon(key, amount.ToString("F" + precision, CultureInfo.InvariantCulture), "/m" + precision, canOverride);
    }

    public void AddBoolParameter(string key, bool value, bool canOverride = false)
    {
        CheckKey(key);
        AddEventParameterCommon(key, value ? "1" : "0", "/b", canOverride);
    }

    public void AddIntArray(string key, int[] values, IntPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        foreach (int value in values) AnalyticsValidationRules.ValidateNumber(EventType, key, value, limit);
        AddEventParameterCommon(key, values, limit.ArrayPostfix(), canOverride);
    }

    public void AddLongArray(string key, long[] values, LongPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        foreach (long value in values) AnalyticsValidationRules.ValidateNumber(EventType, key, value, limit);
        AddEventParameterCommon(key, values, limit.ArrayPostfix(), canOverride);
    }

    public void AddStringArray(string key, string[] values, StringArrayPostfixTypeLimit limit, bool canOverride = false)
    {
        CheckKey(key);
        if (values.Length > MaxStringArrayElements) throw new AnalyticsEventValidationException(
            $"String array elements count is {values.Length}, but maximum {MaxStringArrayElements}. "
            + $"EventType:{EventType} EventParameter:{key} postfix:{limit}");
        foreach (string value in values) AnalyticsValidationRules.ValidateText(EventType, key, value, MaxStringLength);
        AddEventParameterCommon(key, values, limit.Postfix(), canOverride);
    }

    /// <summary>In whole seconds; a negative span counts as none.</summary>
    public void AddTimeSpan(string key, TimeSpan span, bool canOverride = false) =>
        AddLongParameter(key, Math.Max(0, (long)span.TotalSeconds), LongPostfixTypeLimit.ui64, canOverride);

    public void AddEventParameterCommon(string key, object value, string postfix, bool canOverride = false)
    {
        AnalyticsValidationRules.Validate(this, key, value, postfix);
        AddRAWEventParameter(key, value, postfix, canOverride);
    }

    static string UnixSeconds(DateTime date) => new DateTimeOffset(date).ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);

    void CheckKey(string key) => AnalyticsValidationRules.ValidateSpecialEventParameterKey(EventType, key);

    void SetText(string key, string value, string postfix = none, bool canOverride = false)
    {
        AnalyticsValidationRules.ValidateText(EventType, key, value, MaxStringLength);
        AddEventParameterCommon(key, value, postfix, canOverride);
    }

    void SetNumber(string key, int value, IntPostfixTypeLimit limit)
    {
        AnalyticsValidationRules.ValidateNumber(EventType, key, value, limit);
        AddEventParameterCommon(key, value, none);
    }

    void SetNumber(string key, long value, LongPostfixTypeLimit limit)
    {
        AnalyticsValidationRules.ValidateNumber(EventType, key, value, limit);
        AddEventParameterCommon(key, value, none);
    }
}
