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

    public static Login Read(JObject data, Development development)
    {
        if (!Enum.TryParse($"{data["provider"]}", out ProviderType provider)) throw new Refusal("There is no such provider");
        string[] ids = provider switch
        {
            ProviderType.Guest => ReadDevices(data),
            ProviderType.FakeSN => ReadPretended(data, development),
            _ => throw new Refusal($"Nobody can sign in with {provider} here"),
        };
        if (ids.Length is 0 or > mostNames || ids.Any(id => id.Length is 0 or > longestName))
            throw new Refusal("Nobody is known by that");
        return new(provider, [.. ids.Select(id => NameOf(provider, id))]);
    }

    /// <summary>
    /// No two providers share a name. Devices have always been kept by their bare ids,
    /// so only an id that could be taken for a provider's name gets the prefix.
    /// </summary>
    static string NameOf(ProviderType provider, string id) =>
        provider == ProviderType.Guest && !Enum.IsDefined(typeof(ProviderType), id.Split(':')[0]) ? id : $"{provider}:{id}";

    /// <summary>The fake network believes everybody.</summary>
    static string[] ReadPretended(JObject data, Development development)
    {
        development.Demand("The fake network");
        return [$"{data["uid"]}"];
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
