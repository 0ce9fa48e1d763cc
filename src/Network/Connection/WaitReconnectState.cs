/*
 * Covers the time between a lost socket and what follows: Connect goes on to BackConnectingState,
 * while Disconnect or the zombie timeout ends in DisconnectedState.
 */
namespace Quillfen.Network.Connection;

/// <summary>The socket is gone; for a while the connection can be resumed.</summary>
sealed class WaitReconnectState : ConnectionStateBase
{
    public override SystemConnectionState SystemState => SystemConnectionState.WaitReconnect;

    protected override void OnEnter()
    {
        Context.ZombieTimeoutModule.OnTimeout += GiveUp;
        // The timeout may have run out before the handler was attached, so its flags are checked
        // once here.
        if (Context.ZombieTimeoutModule is { Active: false, TimeoutReached: true }) GiveUp();
    }

    public override void OnExit() => Context.ZombieTimeoutModule.OnTimeout -= GiveUp;

    public override void Connect() => ChangeState(new BackConnectingState());
    public override void Disconnect() => ChangeState(new DisconnectedState());

    void GiveUp() => ChangeState(new DisconnectedState(), new ZombieTimeoutException("Zombie timeout reached"));
}
