using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json.Linq;
using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.Providers;
using Server.Host;

namespace Server.Accounts;

/// <summary>Somebody who has proven who they are, by one kind of account.</summary>
/// <param name="Names">All by which the account may be known.</param>
public sealed record Login(ProviderType Provider, IReadOnlyList<string> Names)
{
    const int mostNames = 5, longestName = 200;

    public static Login Read(JObject data)
    {
        var provider = (ProviderType)((int?)(data["provider"] as JValue) ?? 0);
        string[] names = provider switch
        {
            ProviderType.Guest => ReadDevices(data),
            // A network for development: it believes everybody.
            ProviderType.FakeSN => [$"{provider}:{data["uid"]}"],
            _ => throw new Refusal($"Nobody can sign in with {provider} here"),
        };
        if (names.Length is 0 or > mostNames || names.Any(name => name.Length > longestName))
            throw new Refusal("Nobody is known by that");
        return new(provider, names);
    }

    /// <summary>Whoever knows a device's id plays as its guest.</summary>
    static string[] ReadDevices(JObject data)
    {
        var signed = new JObject { ["device_id"] = data["device_id"], ["guest_name"] = data["guest_name"] };
        string expected = GuestProviderMixin.CalculateSignature(signed, KinlaySettings.Config?.Guest.ClientToken);
        string given = data["sig"]?.ToString() ?? "";
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(given)))
            throw new Refusal("The signature is wrong");
        return data["device_id"]?.ToString().Split(',', StringSplitOptions.RemoveEmptyEntries) ?? [];
    }
}
