/*
 * Keeps the table of open back connections, keyed by back id. OpenConnection sends a request over
 * the system connection, waits for the channel number and registers an entry for it. An entry
 * leaves the table through Drop, whether the caller closes it, the front reports it closed, or the
 * system connection becomes Disconnected. Listeners follow all this through the events.
 */
using Quillfen.Network.Connection;
using Quillfen.Network.Messages;
using Quillfen.Network.SystemMessages;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Network.Fronts;

/// <summary>Opens and closes the connections to backs, each on a channel of its own. They survive as long as the system connection can be resumed.</summary>
public sealed class FrontController
{
    readonly Dictionary<string, WConnectionEntry> connections = [];
    /// <summary>
    /// Ids whose request is still unanswered. They are not in connections yet, so a second call for
    /// the same id is caught here.
    /// </summary>
    readonly HashSet<string> openning = [];
    readonly WSystemConnectionSM systemConnection;
    readonly MessageConnectionFactory connectionFactory;
    readonly IDRequestManager requests;

    public FrontController(IDRequestManager requests, WSystemConnectionSM systemConnection, MessageConnectionFactory connectionFactory)
    {
        this.requests = requests;
        this.systemConnection = systemConnection;
        this.connectionFactory = connectionFactory;
        // Only Disconnected ends the backs; during WaitReconnect the entries stay, since the
        // connection may still be resumed.
        systemConnection.OnStateChanged += change =>
        {
            if (change.newState == SystemConnectionState.Disconnected) DropAll();
        };
    }

    /// <summary>Raised before anything else can arrive from the back.</summary>
    public event Action<WConnectionEntry>? OnConnectionOpened;
    public event Action<WConnectionEntry>? OnConnectionClosed;
    public event Action<Exception>? OnError;

    public WMessageConnection? this[string backId] => connections.GetValueOrDefault(backId)?.connection;

    /// <summary>
    /// Refusals come as exceptions from the awaited task: a back already open or being opened, a
    /// system connection in the wrong state, or an answer without a channel.
    /// </summary>
    public async MarloTask<WConnectionEntry> OpenConnection(string backId, IWMessage? startMessage)
    {
        if (connections.ContainsKey(backId)) throw new ConnectionAlreadyExistException($"Connection with id: {backId} already exist");
        if (systemConnection.ConnectionState is not (SystemConnectionState.Connected or SystemConnectionState.WaitReconnect))
            throw new InvalidOperationException($"A back can be opened while Connected or WaitReconnect, not while {systemConnection.ConnectionState}");
        if (!openning.Add(backId)) throw new ConnectionAlreadyExistException($"Open process for id: {backId} already started");
        try
        {
            // The id stays in openning until Open has returned, so no other call can add the same
            // key to connections meanwhile.
            return Open(backId, await requests.RegisterRequest(new FrontConnectMessage(backId, startMessage)));
        }
        finally
        {
            // Runs after a failed or cancelled request as well; otherwise that id could never be
            // opened again.
            openning.Remove(backId);
        }
    }

    public void CloseConnection(string backId)
    {
        var entry = connections.GetValueOrDefault(backId) ?? throw new ArgumentException($"Connection with backId: {backId} not exist");
        // The message goes out before Drop disposes the connection it travels on. Once
        // Disconnected, nothing is sent and only the local entry is removed.
        if (systemConnection.ConnectionState != SystemConnectionState.Disconnected) entry.connection.Send(new FrontDisconnectMessage());
        Drop(entry);
    }

    WConnectionEntry Open(string backId, IWMessage response)
    {
        if (response is not FrontBackIDMessage { channelId: var channelId })
            throw new OpenConnectionException(response is ErrorMessage ? $"Error response for request. Error: {response}" : "Unknown response");
        var entry = new WConnectionEntry(channelId, backId, connectionFactory.CreateConnection(channelId));
        connections.Add(backId, entry);
        // The front reports the closing on the back's own channel, so each entry listens on its
        // connection.
        entry.connection.OnDataReceived += message =>
        {
            if (message is FrontDisconnectedMessage { disconnectReason: var reason }) HandleClosedByServer(entry, reason);
        };
        OnConnectionOpened?.Invoke(entry);
        return entry;
    }

    void HandleClosedByServer(WConnectionEntry entry, ushort reason)
    {
        // Listeners hear OnConnectionClosed first, then OnError with the reason.
        Drop(entry);
        OnError?.Invoke(new ClosedByServerException(reason, entry.backStringId));
    }

    void DropAll()
    {
        // Requests still waiting are cancelled before the open entries are dropped, so their
        // OpenConnection calls do not wait for an answer on a lost connection.
        requests.CancelAllRequests();
        // Drop changes the dictionary and calls listeners, so the loop walks a copy.
        foreach (var entry in connections.Values.ToArray()) Drop(entry);
    }

    /// <summary>
    /// The entry is disposed and out of the table before listeners are called; a listener that
    /// looks up the id finds null.
    /// </summary>
    void Drop(WConnectionEntry entry)
    {
        entry.connection.Dispose();
        connections.Remove(entry.backStringId);
        OnConnectionClosed?.Invoke(entry);
    }
}
