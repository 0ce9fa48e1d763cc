namespace Halden.Net.OlderCommands;

/// <summary>A command with what is to be done when the server commits it or rolls it back.</summary>
public sealed class QvTransaction<T>(T command, Action<T>? onCommit, Action<T>? onRollback) : QvBaseTransaction
{
    public override bool hasRollbackHandler => onRollback != null;

    public void SetId(ushort id) => this.id = id;
    public override void ShootCommit() => onCommit?.Invoke(command);
    public override void ShootRollback() => onRollback?.Invoke(command);
}

public sealed class QvTransactionCommit : IQvCommand
{
    public string commandName => "xclient.transaction_commit";
    public void SetCommandName(string name) => throw new NotImplementedException();
}

public sealed class QvTransactionRollback : IQvCommand
{
    public string commandName => "xclient.transaction_rollback";
    public void SetCommandName(string name) => throw new NotImplementedException();
}
