using Quillfen.Network.Packages;

namespace Quillfen.Network.Messages;

/// <summary>Follows the numbers of received packages and reports a gap or a repeat.</summary>
public sealed class IncomingMessageCounter
{
    ushort lastPackageNum;

    public IncomingMessageCounter(PackageDataConnection connection) => connection.OnBeforeDataReceived += Count;

    public event Action<Exception>? OnError;

    /// <summary>The last number received, 0 before any: what every outgoing package acknowledges.</summary>
    public ushort GetId() => lastPackageNum;
    public void Reset() => lastPackageNum = 0;

    void Count(WPackage package)
    {
        if (package.isSystem) return;
        ushort last = lastPackageNum, expected = MessageIdSource.Next(last);
        lastPackageNum = package.packageNum;
        if (package.packageNum != expected)
            OnError?.Invoke(new WrongMessageOederException($"Wrong package order: current {last}, expected {expected}, real {package.packageNum}"));
    }
}
