namespace Quillfen.Network.Base;

/// <summary>What each layer of the protocol offers the next: bytes, then packages, then messages.</summary>
public interface IDataConnection<T>
{
    event Action<T>? OnDataSent, OnDataReceived;
    event Action<Exception>? OnError;

    void Send(T data);
}
