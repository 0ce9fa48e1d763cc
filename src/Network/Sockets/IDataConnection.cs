namespace Quillfen.Network.Sockets;

/// <summary>Whole binary messages, one package each. What can't be sent is dropped: the protocol sends it again.</summary>
public interface IDataConnection
{
    event Action<byte[]>? OnDataReceived;

    void Send(byte[] data);
}
