/*
 * Makes event builders and sends them when they are done. CreateEvent gives the builder the
 * three-argument Send as its callback, so the builder's own Send comes back here, where the common
 * fields are added and the event goes to the analytics manager. The manager is made from the
 * connection settings at Initialize, or at the first event if that comes sooner.
 */
using Engine;
using Halden.App;
using Halden.SignIn;
using Quillfen.Kinlay.Analytics;
using Quillfen.Network.Http;

namespace Halden.Statistics;

public interface IMarloStatService
{
    MarloStatEventWrapper CreateEvent(StatEventTypeEnum type, bool opponent = false);
}

/// <summary>Sends the game's statistics, each with what all have in common.</summary>
public sealed class MarloStatService : IMarloStatService, IInitializable, IDefaultBindGlobal
{
    /// <summary>
    /// 5 MiB, which is 5,242,880.
    /// </summary>
    const int maxBatch = 5 * 1024 * 1024;

    [ZInject] readonly IPlatformStuff platformStuff = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly IRequestResponseManager http = null!;
    [ZInject] readonly MarloCheckDomainAvailability domains = null!;
    [ZInject] readonly Clock clock = null!;
    AnalyticsManager? analyticsManager;

    public void Initialize() => CreateAnalytics();
    /// <summary>
    /// Reads the connection settings anew. As a manager keeps the configuration it was made with,
    /// changed settings take effect only after another call.
    /// </summary>
    public void CreateAnalytics() => analyticsManager = CreateAnalyticsManager();

    public MarloStatEventWrapper CreateEvent(StatEventTypeEnum type, bool opponent = false) => new(type.ToString(), opponent, Send);

    /// <summary>What cannot be sent is lost: nobody has to know.</summary>
    public void Send(IAnalyticsEvent analyticsEvent)
    {
        analyticsManager ??= CreateAnalyticsManager();
        analyticsManager.SendEvent(analyticsEvent);
    }

    /// <summary>Every event gets the same common fields, whatever the two flags say.</summary>
    public void Send(MarloStatEventWrapper statistic, bool useSessionData, bool opponent)
    {
        FillEventWithDefaultFields(statistic);
        Send(statistic.AnalyticsEvent);
    }

    void FillEventWithDefaultFields(MarloStatEventWrapper statistic)
    {
        // The common fields are added on sending, not on creation, so the date and the values in
        // the model belong to that moment.
        statistic.AnalyticsEvent.SetEventDate(clock.Utc.UtcDateTime, canOverride: false);
        StatisticModel.Create(platformStuff, gameSettings).SetAnalyticEvent(statistic);
        statistic.SetSite("MobileDevice");
    }

    AnalyticsManager CreateAnalyticsManager()
    {
        var connection = gameSettings.connectionSettings;
        // Two settings act separately here: debug picks the project name, and the name of the
        // current connection decides whether it counts as the production build.
        var config = new AnalyticsConfig(
            connection.debug != 0 ? "IronvaleDev" : "Ironvale", connection.current == LocalServerSettings.PROD_BUILD_NAME, maxParallelRequests: 2,
            environment: null, buildVersion: null, zeroCodeIsSuccess: false, maxBatch);
        return new(config, new MarloAnalyticsBackend(config, new MarloHttpConnection(http, domains)));
    }
}
