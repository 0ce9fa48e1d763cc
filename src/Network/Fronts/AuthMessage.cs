using System.Security.Cryptography;
using System.Text;
using Newtonsoft.Json;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;

namespace Quillfen.Network.Fronts;

/// <summary>What a back asks of a client before it takes commands. The authorization is a credential: no text shows it.</summary>
public sealed class AuthMessage(string authString, IReadOnlyDictionary<string, string> extra) : IWMessage
{
    /// <summary>One number for the whole process, odd so that it is never 0.</summary>
    static readonly ulong instanceId = BitConverter.ToUInt64(RandomNumberGenerator.GetBytes(8)) | 1;

    public AuthMessage(string authString, string buildVersion, bool isMain, IReadOnlyDictionary<string, string>? additional = null)
        : this(authString, MakeExtra(buildVersion, isMain, additional))
    {
        ArgumentException.ThrowIfNullOrEmpty(authString);
        ArgumentException.ThrowIfNullOrEmpty(buildVersion);
    }

    public string AuthString { get; } = authString;
    public IReadOnlyDictionary<string, string> Extra { get; } = extra;

    /// <summary>Whether it goes to the main back. When that one closes, the player has left the server.</summary>
    public bool IsMain => Extra.GetValueOrDefault("main") == "1";

    static Dictionary<string, string> MakeExtra(string buildVersion, bool isMain, IReadOnlyDictionary<string, string>? additional)
    {
        var extra = new Dictionary<string, string> { ["instance"] = $"{instanceId}", ["main"] = isMain ? "1" : "0", ["version"] = buildVersion };
        foreach (var (key, value) in additional ?? new Dictionary<string, string>())
            if (!extra.TryAdd(key, value)) throw new ArgumentException($"Attempt to override exist extra data with key {key}");
        return extra;
    }
}

/// <summary>The authorization, a space and the extra data as JSON in Base64.</summary>
public sealed class AuthMessagesMapper() : SingleMessageMapper<AuthMessage>("xserver.syn")
{
    protected override void Serialize(AuthMessage message, WPackageBuilder payload)
    {
        byte[] extra = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(message.Extra));
        payload.SetBody(Encoding.UTF8.GetBytes($"{message.AuthString} {Convert.ToBase64String(extra)}"), WSupportedFormats.Raw);
    }

    protected override AuthMessage Deserialize(MessageData data)
    {
        string text = data.Text;
        int space = text.LastIndexOf(' ');
        if (space < 1) throw new MessageMappingException("Parse AuthMessage failed");
        string extra = Encoding.UTF8.GetString(Convert.FromBase64String(text[(space + 1)..]));
        return new(text[..space], JsonConvert.DeserializeObject<Dictionary<string, string>>(extra) ?? []);
    }
}
