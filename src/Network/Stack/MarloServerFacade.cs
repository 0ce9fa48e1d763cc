using Engine;
using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;
using Quillfen.Stratum.Utils;
using Opening = System.Collections.Generic.Queue<Quillfen.Stratum.MarloTasks.MarloTaskCompletionSource<string>>;

namespace Quillfen.Network.Stack;

/// <inheritdoc cref="IWFacade"/>
public class MarloServerFacade : IWFacade
{
    static readonly TimeSpan openingTimeout = TimeSpan.FromSeconds(10);

    readonly Dictionary<string, IDRequestManager> requests = [];
    readonly IReadOnlyList<Uri> frontUris;
    readonly SystemConnector connector;
    bool isLeft;

    public MarloServerFacade(
        WSProtocolBuilder builder, IReadOnlyList<Uri> frontUris, params IEnumerable<ISingleMessageMapper> mappers)
    {
        ArgumentNullException.ThrowIfNull(builder);
        ArgumentNullException.ThrowIfNull(frontUris);
        this.frontUris = frontUris;
        foreach (var mapper in mappers) builder.AddMessageMapper(mapper);
        Controllers = builder.Build();
        connector = new(Controllers.systemConnection, Controllers.connectionSettings);
        Controllers.systemConnection.OnStateChanged += RaiseStateChanged;
        Controllers.systemConnection.OnError += RaiseError;
        Controllers.systemMessageConnection.OnDataReceived += message => OnSystemMessageRecieved?.Invoke(message);
        Controllers.frontController.OnConnectionOpened += HandleOpened;
        Controllers.frontController.OnConnectionClosed += HandleClosed;
        Controllers.frontController.OnError += RaiseError;
    }

    public event Action<ConnectionStateChangedArgs>? OnStateChanged;
    public event Action<IWMessage>? OnSystemMessageRecieved;
    public event Action<BackConnectionClosedEventArgs>? OnBackConnectionClosed;
    public event Action<Exception>? OnError;

    public WProtocolControllers Controllers { get; }
    public SystemConnectionState ConnectionState => Controllers.systemConnection.ConnectionState;

    /// <summary>What each back is told when it is opened.</summary>
    protected OrderedDictionary<string, AuthMessage> Backs { get; } = [];

    public void RegisterNewBackConnectionData(string backId, AuthMessage authorizationMessage)
    {
        backId.ValidateEmptyString(nameof(backId));
        ArgumentNullException.ThrowIfNull(authorizationMessage);
        if (IsConnected(backId)) throw new MarloServerFacadeException($"Cannot register back '{backId}' while connected");
        Backs[backId] = authorizationMessage;
    }

    public MarloTask<string>[] Connect()
    {
        if (Backs.Count == 0)
            throw new MarloServerFacadeException("No one back connection data is registered!!! Call RegisterNewBackConnectionData first");
        if (ConnectionState == SystemConnectionState.WaitReconnect)
            throw new MarloServerFacadeException($"From state {ConnectionState} you will need call ReConnect()");
        isLeft = false;
        var opening = new Opening(Backs.Select(_ => new MarloTaskCompletionSource<string>()));
        MarloTask<string>[] tasks = [.. opening.Select(source => source.ResultTask)];
        OpenAll([.. Backs.Keys], opening).Forget();
        return tasks;
    }

    public MarloTask Reconnect() =>
        ConnectionState == SystemConnectionState.WaitReconnect
            ? connector.Connect()
            : throw new MarloServerFacadeException($"Connection not in {SystemConnectionState.WaitReconnect} state!!");

    public virtual bool IsConnected(string backId) => Controllers.frontController[backId.ValidateEmptyString(nameof(backId))] != null;

    public void SendMessage(string backId, IWMessage message)
    {
        message.CheckArgumentForNull("message cannot be null");
        GetConnection(backId).Send(message);
    }

    public MarloTask<IWMessage> SendRequestResponceMessage(string backId, IWMessage message, CancellationToken token = default)
    {
        message.CheckArgumentForNull("message cannot be null");
        var connection = GetConnection(backId);
        if (!requests.ContainsKey(backId)) requests[backId] = new(connection, Controllers.messageIdSource);
        return requests[backId].RegisterRequest(message, token);
    }

    public void SubscribeToBackMessages(
        string backId, Action<IWMessage> dataReceivedHandler, Action<IWMessage> dataSentHandler, Action<Exception> errorHandler)
    {
        CheckSubscription(backId, dataReceivedHandler, dataSentHandler, errorHandler);
        var connection = GetConnection(backId);
        connection.OnDataReceived += dataReceivedHandler;
        connection.OnDataSent += dataSentHandler;
        connection.OnError += errorHandler;
    }

    public void UnsubscribeToBackMessages(
        string backId, Action<IWMessage> dataReceivedHandler, Action<IWMessage> dataSentHandler, Action<Exception> errorHandler)
    {
        CheckSubscription(backId, dataReceivedHandler, dataSentHandler, errorHandler);
        if (FindConnection(backId) is not { } connection) return;
        connection.OnDataReceived -= dataReceivedHandler;
        connection.OnDataSent -= dataSentHandler;
        connection.OnError -= errorHandler;
    }

    public void Disconnect(string backId)
    {
        if (ConnectionState is SystemConnectionState.Disconnected or SystemConnectionState.Disconnecting) return;
        if (!Backs.ContainsKey(backId)) throw new KeyNotFoundException($"No connection found with back id: {backId}");
        Controllers.frontController.CloseConnection(backId);
        if (!Backs.Keys.Any(IsConnected)) DisconnectAll();
    }

    public void DisconnectAll()
    {
        isLeft = true;
        if (ConnectionState != SystemConnectionState.Disconnected) Controllers.systemConnection.Disconnect();
    }

    public void Pause() => Controllers.systemConnection.Pause();

    /// <summary>Raises no more events. The connection itself stays open.</summary>
    public void Dispose()
    {
        Controllers.systemConnection.OnStateChanged -= RaiseStateChanged;
        Controllers.systemConnection.OnError -= RaiseError;
        Controllers.frontController.OnError -= RaiseError;
    }

    /// <summary>Runs before anything else can arrive from the back.</summary>
    protected virtual void HandleOpened(WConnectionEntry back) { }

    protected void RaiseError(Exception error) => OnError?.Invoke(error);

    void RaiseStateChanged(ConnectionStateChangedArgs change)
    {
        EngineConsole.Log($"System Connection state changed to: {change.newState}");
        OnStateChanged?.Invoke(change);
    }

    void HandleClosed(WConnectionEntry back)
    {
        if (requests.Remove(back.backStringId, out var unanswered)) unanswered.CancelAllRequests();
        if (Backs.ContainsKey(back.backStringId)) OnBackConnectionClosed?.Invoke(new(back.backStringId));
    }

    async MarloTask OpenAll(string[] backIds, Opening opening)
    {
        try
        {
            if (ConnectionState != SystemConnectionState.Connected)
                await connector.Connect(frontUris.Distinct().TakeWhile(_ => !isLeft));
            Controllers.systemConnection.OnStateChanged += GiveUp;
            await MarloTasksUtilities.WaitAll(backIds.Select(backId => Open(backId, opening)).ToArray()).OrTimeout(openingTimeout);
        }
        catch (Exception error)
        {
            foreach (var (backId, source) in backIds[^opening.Count..].Zip(Abandon(opening)))
                source.SetError(new MarloServerFacadeException(
                    $"System connaction not connected, and back connection to back Id {backId} too ", error));
        }
        finally
        {
            Controllers.systemConnection.OnStateChanged -= GiveUp;
        }

        // A connection that is lost before it has opened is not resumed but begun anew.
        void GiveUp(ConnectionStateChangedArgs change)
        {
            if (change.newState == SystemConnectionState.WaitReconnect && opening.Count > 0) DisconnectAll();
        }
    }

    async MarloTask Open(string backId, Opening opening)
    {
        try
        {
            if (!IsConnected(backId)) await Controllers.frontController.OpenConnection(backId, Backs[backId]);
            if (opening.TryDequeue(out var next)) next.SetValue(backId);
        }
        catch (Exception error)
        {
            foreach (var source in Abandon(opening))
                source.SetError(new MarloServerFacadeException($"Connection to back id {backId} Failed", error));
        }
    }

    /// <summary>Closes everything before those who still wait hear of the failure, so that they can try again.</summary>
    MarloTaskCompletionSource<string>[] Abandon(Opening opening)
    {
        var waiting = opening.ToArray();
        opening.Clear();
        if (waiting.Length > 0) DisconnectAll();
        return waiting;
    }

    WMessageConnection? FindConnection(string backId) => Backs.ContainsKey(backId)
        ? Controllers.frontController[backId]
        : throw new KeyNotFoundException($"Not found connection with back id:{backId}");

    WMessageConnection GetConnection(string backId) =>
        FindConnection(backId) ?? throw new InvalidOperationException($"Connection is not yet established to back id:{backId}");

    static void CheckSubscription(string backId, Delegate dataReceivedHandler, Delegate dataSentHandler, Delegate errorHandler)
    {
        backId.ValidateEmptyString("backId cannot be null");
        dataReceivedHandler.CheckArgumentForNull("dataReceivedHandler cannot be null");
        dataSentHandler.CheckArgumentForNull("dataSentHandler cannot be null");
        errorHandler.CheckArgumentForNull("errorHandler cannot be null");
    }
}
