/*
 * Takes a picture of the player, the account and the device, and writes it into an event.
 * MarloStatService creates one model for each event just before sending and calls SetAnalyticEvent
 * on it once. The constructor copies most values; the elapsed time, the partner and the reported
 * device id are fetched while the event is filled. Services that are not passed in come from
 * TheGame, so they must be there before the first event is sent.
 */
using System.Globalization;
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Services.Attribution;
using Quillfen.Kinlay.Common;

namespace Halden.Statistics;

/// <summary>What all events have in common, as it is at the moment of one of them.</summary>
public sealed class StatisticModel
{
    const string unknown = "unknown";

    readonly GameSettings gameSettings;
    readonly PlayerId playerId;
    readonly string realm, osVersion, deviceModel, clientVersion, extraId;
    readonly int screenWidth, screenHeight, screenDPI, visits, totalRam;
    readonly long ram, usuid, regdate;

    StatisticModel(IPlatformStuff platformStuff, GameSettings gameSettings)
    {
        this.gameSettings = gameSettings;
        playerId = TheGame.GetClass<UserController>().UserId;

        // Null as long as the account service has not answered. Events from before that still go
        // out, with 0 for numbers and "unknown" for texts.
        var project = gameSettings.ProjectData;
        usuid = project?.usuid ?? 0;
        // Only null is replaced. An empty realm would reach SetString, which leaves the field out.
        realm = project?.realm ?? unknown;
        // Comes as a double and is cut to a whole number, since it is sent as a long.
        regdate = (long)(project?.regdate ?? 0);
        visits = project?.visits ?? 0;
        extraId = project?.extraId ?? unknown;

        // Joins family and version, as in "Windows_10.0.19045".
        osVersion = $"{platformStuff.GetOperatingSystem()}_{platformStuff.GetOperatingSystemVersion()}";
        deviceModel = platformStuff.GetDeviceModel();
        clientVersion = platformStuff.GetVersion();
        screenWidth = platformStuff.GetScreenWidth();
        screenHeight = platformStuff.GetScreenHeight();
        // Ten times the real value, so that one decimal survives in a whole number: 96.5 is sent
        // as 965.
        screenDPI = (int)(platformStuff.GetScreenDpi() * 10);
        ram = platformStuff.GetRam();
        totalRam = platformStuff.GetAvailableRAM();
    }

    public static StatisticModel Create(IPlatformStuff platformStuff, GameSettings gameSettings) => new(platformStuff, gameSettings);

    public void SetAnalyticEvent(MarloStatEventWrapper statistic)
    {
        // Seconds since the last registered restart, sent below as whole milliseconds: with the
        // clock at 100.5 and a restart at 40, 60500.
        double elapsed = TheGame.GetClass<Clock>().Real - TheGame.GetClass<StatisticController>().SessionTimeBeforeRestart;
        // In order of preference: the partner from AdjustController wins over the one from the
        // account service. If both are null or empty, "undefined" is sent, because SetPartner
        // throws on null.
        string?[] partners = [TheGame.GetClass<AdjustController>().Partner, gameSettings.ProjectData?.partner];
        // Three ids of the player go out under different names: the game's own as uuid, the
        // account's number as usuid and extraId as the uid. Memory is in megabytes, so the casts
        // to uint leave ample room.
        statistic
            .SetLong(Fields.SessionElapsed, (long)(elapsed * 1000))
            .SetCustomString(Fields.DeviceId, TheGame.GetClass<DeviceHelper>().ReportId)
            .SetCustomString(Fields.Uuid, playerId.ToString())
            .SetCustomString(Fields.Usuid, usuid.ToString(CultureInfo.InvariantCulture))
            .SetString(Fields.Realm, realm)
            .SetString(Fields.OsVersion, osVersion)
            .SetString(Fields.Device, deviceModel)
            .SetString(Fields.ClientVersion, clientVersion)
            .SetUInt(Fields.ScreenWidth, screenWidth)
            .SetUInt(Fields.ScreenHeight, screenHeight)
            .SetUInt(Fields.ScreenDpi, screenDPI)
            .SetUInt32(Fields.Ram, (uint)ram)
            .SetLong(Fields.Regdate, regdate)
            .SetPartner(partners.FirstOrDefault(partner => !string.IsNullOrEmpty(partner)) ?? "undefined")
            .SetVisits(visits)
            .SetUid(extraId)
            .SetUInt32(Fields.TotalRam, (uint)totalRam);
    }

    /// <summary>The keys that have no setter of their own.</summary>
    public static class Fields
    {
        /// <summary>
        /// These texts are the keys in the sent event, so changing one renames the field for
        /// whoever reads the statistics. The device id shares its key with SetDeviceId of the
        /// builder.
        /// </summary>
        public const string
            SessionElapsed = "session_elapsed_ms", DeviceId = StatFieldNames.DeviceId, Uuid = "uuid", Usuid = "usuid",
            Realm = "realm", OsVersion = "os_version", Device = "device", ClientVersion = "client_version",
            ScreenWidth = "screen_width", ScreenHeight = "screen_height", ScreenDpi = "screen_dpi",
            Ram = "ram", Regdate = "regdate", TotalRam = "total_ram";
    }
}
