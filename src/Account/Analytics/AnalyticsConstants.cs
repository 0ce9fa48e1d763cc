/*
 * Holds the vocabulary that events share with the collector: parameter names, size limits, the two
 * addresses, and the texts for platforms and money postfixes. Events store values under these
 * names, ValidatedAnalyticsEvent and AnalyticsValidationRules enforce the limits, and
 * AnalyticsConfig picks one address and the default environment. Names and texts go over the wire
 * as they stand, so changing one changes the data that is sent.
 */
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Quillfen.Kinlay.Analytics;

public static class AnalyticsConstants
{
    public const string
        ProjectKey = "project", EnvironmentKey = "env", SubenvironmentKey = "subenv", BuildVersionKey = "version",
        TypeKey = "type", SubTypeKey = "subtype", StatVersionKey = "v", StatVersionValue = "2",
        SiteKey = "site", UidKey = "uid", PartnerKey = "partner", RegdateKey = "regdate",
        SexKey = "sex", SolvencyKey = "solvency", AgeKey = "age", LevelKey = "level",
        SoftCurrencyKey = "currency_soft", HardCurrencyKey = "currency_hard",
        DateKey = "date", IpKey = "ip", EmailKey = "email",
        CountKey = "count", ValueKey = "value", AmountKey = "amount", PayKey = "pay", VisitsKey = "visits",
        DescrKey = "descr", StackHeadKey = "stack_head";

    /// <summary>In bytes.</summary>
    public const int MaxStringLength = 500, MaxLongStringLength = 10000;
    /// <summary>
    /// An array of 10 strings passes and one of 11 is refused.
    /// </summary>
    public const int MaxStringArrayElements = 10;

    public const string PostfixSeparator = "/";

    public static Uri StatsSendEndpointProd => ServiceAddress.Of(ServiceAddress.Hosts.Statistics, "/event");
    public static Uri StatsSendEndpointDev => ServiceAddress.Of(ServiceAddress.Hosts.StatisticsDev, "/event");

    /// <summary>
    /// Precision 2 gives "/m2", so an amount under the key price is sent as price/m2.
    /// </summary>
    public static string MoneyPostfix(MoneyPrecisions precision) => $"{PostfixSeparator}m{precision.value}";

    /// <summary>
    /// The text is the name of the enum member, so renaming a member changes what is sent. A
    /// platform without a case gives "Unknown" instead of an exception.
    /// </summary>
    public static string GetEnvironmentByRuntimePlatform(Platform platform) => platform switch
    {
        Platform.DESKTOP => nameof(BaseEnviromentTypes.Desktop),
        Platform.IOS => nameof(BaseEnviromentTypes.IOS),
        Platform.ANDROID => nameof(BaseEnviromentTypes.Android),
        Platform.CANVAS => nameof(BaseEnviromentTypes.Canvas),
        _ => "Unknown",
    };

    /// <summary>The environments that the collector knows by name.</summary>
    public enum BaseEnviromentTypes
    {
        Canvas = 0,
        IOS = 1,
        Android = 2,
        Desktop = 3,
        ExtCanvas = 4,
        WinMobile = 5,
        Xsolla = 6,
    }

    /// <summary>How many decimals of an amount are written; the collector has a type for these six only.</summary>
    public sealed class MoneyPrecisions
    {
        public static readonly MoneyPrecisions
            CountSymbolsAfterDot_1 = new(1), CountSymbolsAfterDot_2 = new(2), CountSymbolsAfterDot_3 = new(3),
            CountSymbolsAfterDot_4 = new(4), CountSymbolsAfterDot_5 = new(5), CountSymbolsAfterDot_6 = new(6);

        public readonly int value;

        /// <summary>
        /// Private, so that no precision but the six above can be made and AddMoneyParameter needs
        /// no range check.
        /// </summary>
        MoneyPrecisions(int value) => this.value = value;
    }
}
