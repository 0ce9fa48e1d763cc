using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Api;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>Adds the device's identity to every login.</summary>
public class MobileProviderMixin(ISocialProviderInner provider, DeviceHelper device) : IProviderMixin
{
    public virtual void Init(Platform platform, JObject? applicationData, InitAndLoginParams initParams) { }
    public virtual void Login(InitAndLoginResult initResult) { }
    public virtual void InitComplete(InitAndLoginResult result) { }

    public virtual void LoginComplete(InitAndLoginResult result)
    {
        if (KinlayEngineUtils.GetPlatformIsWeb || !result.Success) return;
        result.Data ??= new JObject();
        var data = (JObject)result.Data;
        data["device_id"] = (provider.InitParams as GuestProviderInitAndLoginParams)?.DeviceIdSpecialPrefix + string.Join(',', DeviceIds());
        if (PushRegistrarExtension.GetRawPushData() is { } push) data.Merge(push);
    }

    /// <summary>The current id first, then up to four others that this installation has had.</summary>
    IEnumerable<string> DeviceIds()
    {
        string current = device.DeviceIdObfuscated;
        string[] known = device.CachedDeviceIdsObfuscated;
        return known.Take(known.Length >= 5 ? 4 : known.Length).Except([current]).Order(StringComparer.Ordinal).Prepend(current);
    }
}
