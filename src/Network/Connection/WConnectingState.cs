/*
 * Agrees with the server on a new or resumed connection once the socket is open. OnEnter starts
 * the time limit and sends the first message; an AcknowledgeMessage leads to ConnectedState, while
 * any other message or a timeout closes the socket. OnExit frees the shared timer for the next
 * state.
 */
using Quillfen.Network.Messages;
using Quillfen.Network.SystemMessages;

namespace Quillfen.Network.Connection;

/// <summary>The handshake: a new connection or, with a key, the old one.</summary>
sealed class WConnectingState : ConnectionStateBase
{
    public override SystemConnectionState SystemState => SystemConnectionState.Connecting;

    protected override void OnEnter()
    {
        Context.ServerTimeoutModule.OnTimeout += HandleTimeout;
        Context.ServerTimeoutModule.Start();
        // The stored key alone chooses between resuming and a new start; DisconnectedState clears
        // it.
        Context.SystemConnection.Send(Settings.reconnectKey is { } key ? new ReconnectMessage(key) : new SynchronizeMessage());
    }

    public override void OnExit()
    {
        Context.ServerTimeoutModule.Stop();
        Context.ServerTimeoutModule.OnTimeout -= HandleTimeout;
    }

    public override void HandleMessage(IWMessage message)
    {
        if (message is not AcknowledgeMessage acknowledge)
        {
            CloseConnection(CloseCodes.ConnectionNotEnstabilished, new WSyncException($"Wrong message order wait AcknowledgeMessage but was: {message}"));
            return;
        }
        // An acknowledgement without a key leaves the stored one in place, so a resumed connection
        // can be resumed again.
        if (Settings.allowReconnect && acknowledge.reconnectKey is { } key) Settings.reconnectKey = key;
        ChangeState(new ConnectedState());
    }

    public override void Disconnect() => CloseConnection(CloseCodes.NormalCloseCode);

    void HandleTimeout() => CloseConnection(CloseCodes.Timeout, new WSyncException("Connection timeout"));
}
