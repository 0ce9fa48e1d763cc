/*
 * Gathers ids, versions and measures of the device into a new JSON object at each call of Make, so
 * the measures are those of the moment. Four ids go out twice, as they are and as a hash, and each
 * hash takes a second argument of its own.
 */
using Engine;
using Halden.Statistics;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Halden.SignIn;

/// <summary>What the account service hears about the device at each sign-in.</summary>
public sealed class ProjectExtraParams(DeviceHelper device, IPlatformStuff platformStuff) : IDefaultBindGlobal
{
    const string unknown = "unknown";

    public JObject Make()
    {
        // Worked out once, so that device_id and h_device_id rest on the same value. The pattern
        // turns down null and an empty text alike.
        string deviceId = device.DeviceId is { Length: > 0 } known ? known : platformStuff.GetDeviceId() ?? "";
        return new()
        {
            ["device_id"] = deviceId,
            ["idfa"] = unknown,
            ["advertising_id"] = unknown,
            ["adjust_id"] = unknown,
            ["device"] = platformStuff.GetDeviceModel(),
            ["client_version"] = platformStuff.GetVersion(),
            ["h_device_id"] = KinlayConnect.GetHashString(deviceId, "-wox"),
            ["h_idfa"] = KinlayConnect.GetHashString(unknown, "-tam"),
            ["h_advertising_id"] = KinlayConnect.GetHashString(unknown, "-ler"),
            ["h_adjust_id"] = KinlayConnect.GetHashString(unknown, "-qum"),
            ["screen_height"] = platformStuff.GetScreenHeight(),
            ["screen_width"] = platformStuff.GetScreenWidth(),
            ["os_version"] = platformStuff.GetOperatingSystemVersion(),
            ["screen_dpi"] = platformStuff.GetScreenDpi(),
            ["ram"] = platformStuff.GetRam(),
            ["total_ram"] = platformStuff.GetAvailableRAM(),
        };
    }
}
