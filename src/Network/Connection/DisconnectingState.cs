using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;

namespace Quillfen.Network.Connection;

/// <summary>The socket is closing or closed. The codes of both sides decide whether the connection can be resumed.</summary>
sealed class DisconnectingState : ConnectionStateBase
{
    readonly WebSocketCloseArgs? closed;
    readonly ushort closeCode;

    public DisconnectingState(ushort closeCode) => this.closeCode = closeCode;
    public DisconnectingState(WebSocketCloseArgs closed) => this.closed = closed;

    public override SystemConnectionState SystemState => SystemConnectionState.Disconnecting;

    protected override void OnEnter()
    {
        if (Context.ZombieTimeoutModule is { Active: false, TimeoutReached: false } lifetime) lifetime.Start();
        if (closed is { } end) HandleConnectionClosed(end);
        else Context.ConnectionController.CloseConnection(closeCode);
    }

    public override void HandleConnectionClosed(WebSocketCloseArgs end) =>
        ChangeState(Settings.CanReconnect(closeCode) && Settings.CanReconnect(end.closeCode) ? new WaitReconnectState() : new DisconnectedState(), end.error);

    /// <summary>Drops the key, so that the connection can't be resumed.</summary>
    public override void Disconnect() => Settings.reconnectKey = null;

    public override void HandleMessage(IWMessage message) { }
}
