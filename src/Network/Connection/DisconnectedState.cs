namespace Quillfen.Network.Connection;

/// <summary>Nothing is left of an earlier connection: the next one begins with number 1.</summary>
sealed class DisconnectedState : ConnectionStateBase
{
    public override SystemConnectionState SystemState => SystemConnectionState.Disconnected;

    protected override void OnEnter()
    {
        Context.MessageIdSource.Reset();
        Context.IncomingMessageCounter.Reset();
        Context.Resender.Clear();
        Context.ZombieTimeoutModule.Reset();
        Settings.reconnectKey = null;
    }

    public override void Connect() => ChangeState(new BackConnectingState());
}
