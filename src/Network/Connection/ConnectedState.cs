/*
 * Holds the working phase after the handshake. OnEnter subscribes to the failure sources, opens
 * the way for ordinary packages, resends, and starts the pings and the server time limit; OnExit
 * undoes this. Each failure closes the connection with a code that decides whether it can be
 * resumed. A ConfigMessage from the server replaces the limits while the connection runs.
 */
using Quillfen.Network.Messages;
using Quillfen.Network.SystemMessages;

namespace Quillfen.Network.Connection;

/// <summary>Packages flow; what was not acknowledged before is sent again.</summary>
sealed class ConnectedState : ConnectionStateBase
{
    public override SystemConnectionState SystemState => SystemConnectionState.Connected;

    protected override void OnEnter()
    {
        // DisconnectingState starts this timer only if it is neither running nor expired, so the
        // reset gives the next drop a full lifetime.
        Context.ZombieTimeoutModule.Reset();
        Context.IncomingMessageCounter.OnError += HandleWrongOrder;
        Context.ServerTimeoutModule.OnTimeout += HandleTimeout;
        Context.Resender.OnOverflow += HandleOverflow;
        Context.PackageConnection.PassOnlySystemMessages = false;
        Context.Resender.Resend();
        Context.PingProvider.Activate();
        Context.ServerTimeoutModule.Start();
    }

    public override void OnExit()
    {
        // The context outlives this state; a handler left behind would still act for it after the
        // change.
        Context.IncomingMessageCounter.OnError -= HandleWrongOrder;
        Context.ServerTimeoutModule.OnTimeout -= HandleTimeout;
        Context.Resender.OnOverflow -= HandleOverflow;
        Context.PackageConnection.PassOnlySystemMessages = true;
        Context.ServerTimeoutModule.Stop();
        Context.PingProvider.Deactivate();
    }

    public override void HandleMessage(IWMessage message)
    {
        if (message is not ConfigMessage config) return;
        Settings.pingInterval = config.pingInterval;
        Settings.zombieLifeTime = config.zombieLifetime;
        // With a server interval of 5000 ms and the default of 4 pings, 20000 ms of silence are
        // allowed.
        Settings.serverTimeout = config.serverPingInterval * Settings.pingsToTimeout;
        Settings.maxUnconfirm = config.maxUnconfirm;
        Context.ApplySettings();
    }

    public override void Disconnect() => CloseConnection(CloseCodes.NormalCloseCode);

    public override void Pause()
    {
        if (!Settings.allowReconnect) throw new InvalidOperationException("Pause unavailable allowReconnect is false");
        // Zombie is 4005, below the fatal codes from 4500 on and not the normal 1000, so the
        // connection can be resumed if there is a key.
        CloseConnection(CloseCodes.Zombie);
    }

    void HandleWrongOrder(Exception error) => CloseConnection(CloseCodes.WrongState, new WWorkingException("Wrong message order error", error));
    void HandleTimeout() => CloseConnection(CloseCodes.Timeout, new WWorkingException("Server timeout reached"));
    /// <summary>
    /// A fatal code: CanReconnect refuses it, and the closing ends in DisconnectedState, which
    /// clears the resender.
    /// </summary>
    void HandleOverflow() => CloseConnection(FatalErrorsCodes.ResendOverflow, new WWorkingException("Resend message queue is overflowed"));
}
