using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>What signs the logins of guests; the account service knows it too.</summary>
public sealed record GuestProviderMixinSettings(string? ClientToken);

/// <summary>Signs a guest's login.</summary>
public sealed class GuestProviderMixin(ISocialProviderInner provider, DeviceHelper device, GuestProviderMixinSettings? settings)
    : MobileProviderMixin(provider, device)
{
    public override void LoginComplete(InitAndLoginResult result)
    {
        base.LoginComplete(result);
        if (result.Data is not JObject data || data["device_id"] == null) return;
        Log.AssertNotNullOrEmpty(settings?.ClientToken, "ClientToken is null or empty in GuestProviderMixinSettings");
        var signed = new JObject { ["device_id"] = data["device_id"], ["guest_name"] = data["guest_name"] };
        data["sig"] = CalculateSignature(signed, settings?.ClientToken);
    }

    public static string CalculateSignature(JObject data, string? key)
    {
        var members = data.Properties().OrderBy(member => member.Name, StringComparer.Ordinal);
        return CreateHash(string.Concat(members.Select(member => $"{member.Name}={member.Value}")) + key);
    }

    public static string CreateHash(string input) => Tools.Md5Cast(input);
}
