using System.Security.Cryptography;
using System.Text;
using Engine;
using Newtonsoft.Json;

namespace Quillfen.Kinlay.Common;

/// <summary>
/// The device's identity. Whoever knows the id, plain or obfuscated, can sign in as this device's guest:
/// neither may reach a log or the statistics, which get the <see cref="ReportId"/>.
/// </summary>
public sealed class DeviceHelper(IDevice device, Preferences preferences) : IDefaultBindGlobal
{
    const string key = "Kinlay.Device.Ids";
    string? id;
    List<string>? known;

    /// <summary>Replaces every id of this class.</summary>
    public string? TestDeviceId { get; set; }

    public string? DeviceId => TestDeviceId ?? RealId;
    public string DeviceIdObfuscated => TestDeviceId ?? ObfuscateDeviceId(RealId);

    /// <summary>All ids that this player's folder has seen, the first one first.</summary>
    public string[] CachedDeviceIds => TestDeviceId is { } test ? [test] : [.. Known];
    public string[] CachedDeviceIdsObfuscated => TestDeviceId is { } test ? [test] : [.. Known.Select(ObfuscateDeviceId)];

    /// <summary>Tells devices apart in logs and statistics; nobody can sign in with it. Even a full disk that keeps no id can be reported.</summary>
    public string ReportId
    {
        get
        {
            try
            {
                return Hash("report:" + DeviceId);
            }
            catch (IOException)
            {
                return "unknown";
            }
        }
    }

    string? RealId
    {
        get
        {
            if (id != null) return id;
            id = device.Id;
            if (!string.IsNullOrWhiteSpace(id)) Remember(id);
            return id;
        }
    }

    List<string> Known
    {
        get
        {
            _ = RealId;
            return known ??= Load();
        }
    }

    public static string ObfuscateDeviceId(string? input)
    {
        if (input == null) return "0-obf-000000000000000000000000000" + Random.Shared.NextSingle() * float.MaxValue;
        for (int pass = 0; pass < 117; pass++) input = Hash(input);
        return input;
    }

    static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)));

    void Remember(string newId)
    {
        known ??= Load();
        if (known.Contains(newId)) return;
        known.Add(newId);
        preferences.Set(key, JsonConvert.SerializeObject(known));
        preferences.Save();
    }

    /// <summary>A damaged list must not keep the player out.</summary>
    List<string> Load()
    {
        try
        {
            var ids = JsonConvert.DeserializeObject<List<string?>>(preferences.GetText(key));
            return [.. (ids ?? []).OfType<string>()];
        }
        catch (JsonException)
        {
            Log.Error("The list of known device ids is damaged and begins anew.");
            return [];
        }
    }
}
