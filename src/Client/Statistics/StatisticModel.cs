using System.Globalization;
using Engine;
using Halden.App;
using Halden.Services.Attribution;
using Halden.SignIn;
using Quillfen.Kinlay.Common;

namespace Halden.Statistics;

/// <summary>What all events have in common.</summary>
public sealed class StatisticModel : IDefaultBindGlobal
{
    [ZInject] readonly AdjustController adjustController = null!;
    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly DeviceHelper device = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly IKinlayConnect kinlayConnect = null!;
    [ZInject] readonly IPlatformStuff platformStuff = null!;
    [ZInject] readonly StatisticController statisticController = null!;

    /// <summary>Writes the fields as they are at this moment.</summary>
    public void SetAnalyticEvent(MarloStatEventWrapper statistic)
    {
        var project = gameSettings.ProjectData;
        string?[] partners = [adjustController.Partner, project?.partner];
        statistic
            .SetLong("session_elapsed_ms", (long)((clock.Real - statisticController.SessionTimeBeforeRestart) * 1000))
            .SetCustomString(StatFieldNames.DeviceId, device.ReportId)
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
            .SetPartner(partners.FirstOrDefault(partner => !string.IsNullOrEmpty(partner)) ?? "undefined")
            .SetVisits(project?.visits ?? 0)
            .SetUid(project?.extraId ?? "unknown")
            .SetUInt32("total_ram", (uint)platformStuff.GetAvailableRAM());
    }

    static string TextOf(long number) => number.ToString(CultureInfo.InvariantCulture);
}
