namespace Quillfen.Network.Connection;

/// <summary>
/// One connection of the protocol, over as many sockets as it takes: a dropped one can be resumed for a while. A change
/// that takes several steps raises one event.
/// </summary>
public sealed class WSystemConnectionSM
{
    readonly List<StateChangeEntry> changeEntries = [];
    ConnectionStateBase currentState = new DisconnectedState();
    bool transactionStarts;

    public WSystemConnectionSM(WSystemConnectionContext context)
    {
        Context = context;
        context.ApplySettings();
        context.SystemConnection.OnDataReceived += message => currentState.HandleMessage(message);
        context.SystemConnection.OnError += Report;
        context.PackageConnection.OnError += error => currentState.HandleUnreadablePackage(error);
        context.ConnectionController.OnOpened += () => currentState.HandleConnectionOpend();
        context.ConnectionController.OnClosed += closed => currentState.HandleConnectionClosed(closed);
        currentState.Enter(this);
    }

    public event Action<ConnectionStateChangedArgs>? OnStateChanged;

    /// <summary>Raised for a failure that does not change the connection's state.</summary>
    public event Action<Exception>? OnError;

    public SystemConnectionState ConnectionState => currentState.SystemState;
    internal WSystemConnectionContext Context { get; }

    public void Connect() => currentState.Connect();
    public void Disconnect() => currentState.Disconnect();

    /// <summary>Closes the socket; the connection can be resumed.</summary>
    public void Pause() => currentState.Pause();

    internal void Report(Exception error) => OnError?.Invoke(error);

    /// <summary>A state may change again while it is entered: all of that is one change.</summary>
    internal void SetCurrentState(ConnectionStateBase next, Exception? error)
    {
        var startState = ConnectionState;
        bool isOutermost = !transactionStarts;
        transactionStarts = true;
        if (isOutermost) changeEntries.Clear();

        currentState.OnExit();
        currentState = next;
        if (next.SystemState != startState) changeEntries.Add(new(next.SystemState, error));
        next.Enter(this);

        if (!isOutermost) return;
        transactionStarts = false;
        if (changeEntries.Count > 0) OnStateChanged?.Invoke(new(startState, [.. changeEntries]));
    }
}
