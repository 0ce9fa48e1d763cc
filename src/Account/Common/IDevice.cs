using System.Security.Cryptography;
using Engine;

namespace Quillfen.Kinlay.Common;

/// <summary>What tells this device from all others.</summary>
public interface IDevice
{
    string? Id { get; }
}

/// <summary>A desktop has no id of its own: it gets a random one at the first start, in a file that only the player can read.</summary>
public sealed class SystemInfoDevice(PlayerFolder folder) : IDevice, IDefaultBindGlobal
{
    const string file = "device";
    const int length = 32;

    public string Id
    {
        get
        {
            folder.Read(file); // Fails for a locked one: whoever went on without it would begin an empty game.
            return folder.Load(file, Parse) ?? Make();
        }
    }

    static string Parse(string id) =>
        id.Length == length && id.All(char.IsAsciiHexDigitLower) ? id : throw new FormatException("This is no id of a device");

    string Make()
    {
        string id = RandomNumberGenerator.GetHexString(length, lowercase: true);
        folder.WriteText(file, id);
        return id;
    }
}
