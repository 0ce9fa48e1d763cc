using Quillfen.Network.Base;
using Quillfen.Stratum.Logging;

namespace Quillfen.Network.Sockets;

/// <summary>Gives the protocol one connection that can be opened again: each time with a new socket, and with time limits on opening and closing.</summary>
public sealed class WSConnectionAdapter : IDataConnection
{
    readonly IWebSocketFactory socketFactory;
    readonly ITickProvider tickProvider;
    readonly TimeoutModule connectionTimeoutModule, disconnectionTimeoutModule;
    IWSConnection? wsConnection;

    public WSConnectionAdapter(
        IWebSocketFactory socketFactory, ITickProvider tickProvider,
        TimeoutModule connectionTimeoutModule, TimeoutModule disconnectionTimeoutModule)
    {
        this.socketFactory = socketFactory;
        this.tickProvider = tickProvider;
        this.connectionTimeoutModule = connectionTimeoutModule;
        this.disconnectionTimeoutModule = disconnectionTimeoutModule;
        connectionTimeoutModule.OnTimeout += () => Fail(new ConnectionTimeoutException("Connecting timeout reached"));
        disconnectionTimeoutModule.OnTimeout += () => Fail(new DisconnectionTimeoutException("Disconnecting timeout reached"));
    }

    public event Action? OnOpened;
    public event Action<WebSocketCloseArgs>? OnClosed;
    public event Action<byte[]>? OnDataReceived;

    public Uri? URI { get; set; }

    public void OpenConnection()
    {
        var uri = URI ?? throw new InvalidOperationException("Cannot open connection while URI not set");
        if (wsConnection != null) throw new InvalidOperationException("Cannot open connection -> the last one is not closed");
        wsConnection = socketFactory.GetConnection(uri, tickProvider);
        wsConnection.OnOpened += HandleOpened;
        wsConnection.OnClosed += HandleClosed;
        wsConnection.OnDataReceived += data => OnDataReceived?.Invoke(data);
        connectionTimeoutModule.Start();
        wsConnection.Open();
    }

    public void CloseConnection(ushort code)
    {
        switch (wsConnection?.State)
        {
            case WebSocketState.Open:
                disconnectionTimeoutModule.Start();
                wsConnection.Close(code);
                break;
            case WebSocketState.Openning:
                HandleClosed(new(4001, "Connection aborted"));
                break;
            default:
                throw new InvalidOperationException("Cannot close connection -> not in open state");
        }
    }

    public void Send(byte[] data)
    {
        if (wsConnection?.State == WebSocketState.Open) wsConnection.Send(data);
    }

    void HandleOpened()
    {
        connectionTimeoutModule.Reset();
        OnOpened?.Invoke();
    }

    void HandleClosed(WebSocketCloseArgs closed)
    {
        EngineConsole.Log($"The socket to {URI?.Authority} has ended with code {closed.closeCode} {closed.closeMessage}".TrimEnd());
        connectionTimeoutModule.Reset();
        disconnectionTimeoutModule.Reset();
        wsConnection?.Dispose();
        wsConnection = null;
        OnClosed?.Invoke(closed);
    }

    void Fail(Exception error) => HandleClosed(new((ushort)WebSocketDefaultCloseCodes.CloseAbnormal, error.Message, error));
}
