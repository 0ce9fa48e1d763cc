using Halden.Net;

namespace Server.Host;

/// <summary>
/// A command whose answering method has returned without ending it, as a purchase that waits for its payment.
/// The next command of the same name rolls it back.
/// </summary>
public sealed class OpenTransaction(Client client, QvMessage command)
{
    public bool IsOpen => client.Open == this;
    internal QvMessage Command => command;

    public void Commit() => client.End(command, isCommitted: true);
}
