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
    public const int MaxStringArrayElements = 10;

    /// <summary>What the game runs on.</summary>
    public const string Environment = "Desktop";

    public static Uri StatsSendEndpointProd => ServiceAddress.Of(ServiceAddress.Hosts.Statistics, "/event");
    public static Uri StatsSendEndpointDev => ServiceAddress.Of(ServiceAddress.Hosts.StatisticsDev, "/event");
}
