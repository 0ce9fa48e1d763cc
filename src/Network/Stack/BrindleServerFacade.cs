using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Stack;

/// <summary>One server: a connection to its front, and behind that the backs that were registered.</summary>
public sealed class BrindleServerFacade
{
    static readonly TimeSpan openingTimeout = TimeSpan.FromSeconds(10);

    readonly Dictionary<string, AuthMessage> backs = [];
    readonly WProtocolControllers controllers;
    readonly IReadOnlyList<Uri> frontUris;
    readonly SystemConnector connector;
    bool isLeft;

    public BrindleServerFacade(WProtocolControllers controllers, IReadOnlyList<Uri> frontUris)
    {
        this.controllers = controllers;
        this.frontUris = frontUris;
        connector = new(controllers.systemConnection, controllers.connectionSettings);
        controllers.systemConnection.OnStateChanged += change => OnStateChanged?.Invoke(change);
        controllers.systemConnection.OnError += error => OnError?.Invoke(error);
        controllers.systemMessageConnection.OnDataReceived += message => OnSystemMessageRecieved?.Invoke(message);
        controllers.frontController.OnConnectionOpened += Follow;
        controllers.frontController.OnError += error => OnError?.Invoke(error);
    }

    public event Action<ConnectionStateChangedArgs>? OnStateChanged;
    public event Action<IWMessage>? OnSystemMessageRecieved;

    /// <summary>Every message of a back, from the first one on, with the back's id.</summary>
    public event Action<string, IWMessage>? OnBackMessageReceived;
    public event Action<Exception>? OnError;

    public SystemConnectionState ConnectionState => controllers.systemConnection.ConnectionState;

    public void RegisterNewBackConnectionData(string backId, AuthMessage authorizationMessage) => backs[backId] = authorizationMessage;

    /// <summary>Connects through the first address that answers and opens every back. When one of them fails, all is closed.</summary>
    public async MarloTask Connect()
    {
        if (backs.Count == 0) throw new InvalidOperationException("No one back connection data is registered!!! Call RegisterNewBackConnectionData first");
        try
        {
            await connector.Connect(frontUris.Distinct().TakeWhile(_ => !isLeft));
            controllers.systemConnection.OnStateChanged += GiveUp;
            await MarloTasksUtilities.WaitAll(backs.Select(back => controllers.frontController.OpenConnection(back.Key, back.Value))).OrTimeout(openingTimeout);
        }
        catch
        {
            DisconnectAll();
            throw;
        }
        finally
        {
            controllers.systemConnection.OnStateChanged -= GiveUp;
        }

        // It is not worth resuming what has not begun.
        void GiveUp(ConnectionStateChangedArgs change)
        {
            if (change.newState == SystemConnectionState.WaitReconnect) DisconnectAll();
        }
    }

    /// <summary>Resumes a dropped connection with all its backs.</summary>
    public MarloTask Reconnect() =>
        ConnectionState == SystemConnectionState.WaitReconnect
            ? connector.Connect()
            : throw new InvalidOperationException($"Connection not in {SystemConnectionState.WaitReconnect} state!!");

    public bool IsConnected(string backId) => controllers.frontController[backId] != null;

    public void SendMessage(string backId, IWMessage message) =>
        (controllers.frontController[backId] ?? throw new KeyNotFoundException($"Not found connection with back id:{backId}")).Send(message);

    /// <summary>Leaves one back, and with the last one the server.</summary>
    public void Disconnect(string backId)
    {
        controllers.frontController.CloseConnection(backId);
        if (!backs.Keys.Any(IsConnected)) DisconnectAll();
    }

    /// <summary>Closes the socket; the connection can be resumed.</summary>
    public void Pause() => controllers.systemConnection.Pause();

    public void DisconnectAll()
    {
        isLeft = true;
        if (ConnectionState != SystemConnectionState.Disconnected) controllers.systemConnection.Disconnect();
    }

    void Follow(WConnectionEntry back)
    {
        back.connection.OnDataReceived += message => OnBackMessageReceived?.Invoke(back.backStringId, message);
        back.connection.OnError += error => OnError?.Invoke(error);
    }
}
