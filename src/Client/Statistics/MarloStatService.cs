using System.Globalization;
using Engine;
using Halden.App;
using Halden.SignIn;
using Quillfen.Kinlay.Analytics;
using Quillfen.Kinlay.Common;
using Quillfen.Network.Http;

namespace Halden.Statistics;

public interface IMarloStatService
{
    MarloStatEventWrapper CreateEvent(StatEventTypeEnum type);
}

/// <summary>Sends the game's statistics, each with what all have in common.</summary>
public sealed class MarloStatService : IMarloStatService, IInitializable, IDefaultBindGlobal
{
    const int maxBatch = 5 * 1024 * 1024;

    [ZInject] readonly IPlatformStuff platformStuff = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly IRequestResponseManager http = null!;
    [ZInject] readonly MarloCheckDomainAvailability domains = null!;
    [ZInject] readonly IKinlayConnect kinlayConnect = null!;
    [ZInject] readonly StatisticController statisticController = null!;
    [ZInject] readonly DeviceHelper device = null!;
    [ZInject] readonly Clock clock = null!;
    AnalyticsManager analyticsManager = null!;

    public void Initialize()
    {
        var connection = gameSettings.connectionSettings;
        var config = new AnalyticsConfig(
            connection.debug != 0 ? "IronvaleDev" : "Ironvale", connection.current == LocalServerSettings.PROD_BUILD_NAME, maxParallelRequests: 2,
            AnalyticsConstants.Environment, platformStuff.GetVersion(), zeroCodeIsSuccess: false, maxBatch);
        analyticsManager = new(config, new MarloAnalyticsBackend(config, new MarloHttpConnection(http, domains)));
    }

    public MarloStatEventWrapper CreateEvent(StatEventTypeEnum type) => new(type.ToString(), Send);

    /// <summary>What cannot be sent is lost: nobody has to know.</summary>
    void Send(MarloStatEventWrapper statistic)
    {
        FillEventWithDefaultFields(statistic);
        analyticsManager.SendEvent(statistic.AnalyticsEvent);
    }

    void FillEventWithDefaultFields(MarloStatEventWrapper statistic)
    {
        var project = gameSettings.ProjectData;
        statistic.AnalyticsEvent.SetEventDate(clock.Utc.UtcDateTime, canOverride: false);
        statistic
            .SetLong("session_elapsed_ms", (long)((clock.Real - statisticController.SessionTimeBeforeRestart) * 1000))
            .SetCustomString("device_id", device.ReportId)
            .SetCustomString("uuid", TextOf(kinlayConnect.UserId))
            .SetCustomString("usuid", TextOf(project?.usuid ?? 0))
            .SetString("realm", project?.realm ?? "unknown")
            .SetString("os_version", $"{platformStuff.GetOperatingSystem()}_{platformStuff.GetOperatingSystemVersion()}")
            .SetString("device", platformStuff.GetDeviceModel())
            .SetString("client_version", platformStuff.GetVersion())
            .SetUInt("screen_width", platformStuff.GetScreenWidth())
            .SetUInt("screen_height", platformStuff.GetScreenHeight())
            .SetUInt("screen_dpi", (int)(platformStuff.GetScreenDpi() * 10))
            .SetUInt32("ram", (uint)platformStuff.GetRam())
            .SetLong("regdate", (long)(project?.regdate ?? 0))
            .SetPartner(string.IsNullOrEmpty(project?.partner) ? "undefined" : project.partner)
            .SetVisits(project?.visits ?? 0)
            .SetUid(project?.extraId ?? "unknown")
            .SetUInt32("total_ram", (uint)platformStuff.GetAvailableRAM())
            .SetSite("MobileDevice");
    }

    static string TextOf(long number) => number.ToString(CultureInfo.InvariantCulture);
}
