namespace Server.Links;

/// <summary>What the server needs of a socket: it sends whole messages, one package each, and closes.</summary>
public interface ISocket
{
    void Send(byte[] message);
    void Close(ushort code);
}
