using Quillfen.Network.Packages;
using Quillfen.Network.Sockets;

namespace Quillfen.Network.Messages;

/// <summary>
/// Packages over a connection of bytes. Numbered ones are held back until the connection is established;
/// whoever resends them sees them all the same.
/// </summary>
public sealed class PackageDataConnection
{
    readonly IDataConnection lowLevelConnection;

    public PackageDataConnection(IDataConnection lowLevelConnection)
    {
        this.lowLevelConnection = lowLevelConnection;
        lowLevelConnection.OnDataReceived += Receive;
    }

    public event Action<WPackage>? OnDataSent, OnDataReceived;

    /// <summary>Raised first: for the numbering, the acknowledgements and the time limit.</summary>
    public event Action<WPackage>? OnBeforeDataReceived;
    public event Action<Exception>? OnError;

    public bool PassOnlySystemMessages { get; set; } = true;

    public void Send(WPackage package)
    {
        if (package.isSystem || !PassOnlySystemMessages) lowLevelConnection.Send(WPackageToBinarySerializer.SerializeToBinary(package));
        OnDataSent?.Invoke(package);
    }

    void Receive(byte[] bytes)
    {
        WPackage package;
        try
        {
            package = WPackageToBinarySerializer.DeserealizeFromBinary(bytes);
        }
        catch (PackageParseException error)
        {
            OnError?.Invoke(error);
            return;
        }
        OnBeforeDataReceived?.Invoke(package);
        OnDataReceived?.Invoke(package);
    }
}
