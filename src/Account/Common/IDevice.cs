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

    public string Id => folder.ReadText(file) is { Length: > 0 } id ? id : Make();

    string Make()
    {
        string id = RandomNumberGenerator.GetHexString(32, lowercase: true);
        folder.WriteText(file, id);
        return id;
    }
}
