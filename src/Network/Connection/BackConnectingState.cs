/*
 * Opens the socket on entry and hands over to the handshake in WConnectingState once it is open; a
 * Disconnect before that closes with the normal code, which rules out resuming.
 */
namespace Quillfen.Network.Connection;

/// <summary>The socket is opening.</summary>
sealed class BackConnectingState : ConnectionStateBase
{
    public override SystemConnectionState SystemState => SystemConnectionState.Connecting;

    protected override void OnEnter() => Context.ConnectionController.OpenConnection();
    public override void HandleConnectionOpend() => ChangeState(new WConnectingState());
    public override void Disconnect() => CloseConnection(CloseCodes.NormalCloseCode);
}
