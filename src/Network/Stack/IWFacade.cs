using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Stack;

/// <summary>One server: a connection to its front, and behind that the backs that were registered.</summary>
public interface IWFacade : IDisposable
{
    event Action<ConnectionStateChangedArgs>? OnStateChanged;
    event Action<IWMessage>? OnSystemMessageRecieved;
    event Action<BackConnectionClosedEventArgs>? OnBackConnectionClosed;

    /// <summary>
    /// Connects through the first address that answers and opens every back. When one of them fails, all is closed.
    /// There is a task for each back; they end with the backs' ids, in the order in which those open.
    /// </summary>
    MarloTask<string>[] Connect();

    /// <summary>Resumes a dropped connection with all its backs.</summary>
    MarloTask Reconnect();

    void RegisterNewBackConnectionData(string backId, AuthMessage authorizationMessage);
    void SendMessage(string backId, IWMessage message);

    /// <summary>Ends with the back's response; cancelled when the back closes before.</summary>
    MarloTask<IWMessage> SendRequestResponceMessage(string backId, IWMessage message, CancellationToken token = default);

    /// <summary>The subscription ends when the back closes.</summary>
    void SubscribeToBackMessages(
        string backId, Action<IWMessage> dataReceivedHandler, Action<IWMessage> dataSentHandler, Action<Exception> errorHandler);

    void UnsubscribeToBackMessages(
        string backId, Action<IWMessage> dataReceivedHandler, Action<IWMessage> dataSentHandler, Action<Exception> errorHandler);

    bool IsConnected(string backId);

    /// <summary>Leaves one back, and with the last one the server.</summary>
    void Disconnect(string backId);

    void DisconnectAll();

    /// <summary>Closes the socket; the connection can be resumed.</summary>
    void Pause();
}

public sealed record BackConnectionClosedEventArgs(string BackId);
