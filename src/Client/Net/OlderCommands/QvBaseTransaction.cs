/*
 * Lets a holder end a transaction through ShootCommit or ShootRollback without knowing the
 * command's type.
 */
namespace Halden.Net.OlderCommands;

/// <summary>A transaction, whatever its command.</summary>
public abstract class QvBaseTransaction
{
    public ushort id { get; protected set; }
    public abstract bool hasRollbackHandler { get; }

    public abstract void ShootCommit();
    public abstract void ShootRollback();
}
