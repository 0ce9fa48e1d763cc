using System.Reflection;
using Halden.Common;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Server.Host;

/// <summary>One player's connection, to the game's servers or to a match. It survives cuts.</summary>
public sealed class Client(Session session, string back, DataParser parser, Turns turns, Action<QvMessageSequance> send, Action close)
{
    const int remembered = 100;

    readonly List<QvMessage> outbox = [];
    readonly OrderedDictionary<uint, bool> endings = [];
    bool isClosing;

    public Session Session { get; } = session;
    public PlayerId Player => Session.Player;

    /// <summary>The back that this connection was opened for.</summary>
    public string Back { get; } = back;

    /// <summary>The player has ended the connection himself.</summary>
    public bool HasLeft { get; internal set; }

    /// <summary>A connection to the game that has been sent its syncs.</summary>
    public bool IsLoggedIn { get; internal set; }

    /// <summary>Logged in, and not away at a match, from the way there to its results: they would take a gift for their own reward.</summary>
    public bool IsAtHome { get; internal set; }

    /// <summary>False while the connection is interrupted: the player may be gone for good.</summary>
    public bool IsReached { get; internal set; } = true;

    /// <summary>A connection to a match, not to the game.</summary>
    public bool IsInMatch => Session.IsLobby(Back);

    internal QvMessage? Answering { get; set; }
    internal OpenTransaction? Open { get; private set; }

    /// <summary>Tells the client at the end of the running turn, when that succeeds.</summary>
    public void Send(IData command) => Send(NameOf(command), parser.SerializeNested(command));
    public void Send(string name, JObject args)
    {
        RemoveNulls(args);
        Send(new QvMessage { cmd_id = name, args = args });
    }

    /// <summary>Ends the connection at the end of the running turn; the player has to sign in again.</summary>
    public void Close()
    {
        turns.Enlist(this);
        isClosing = true;
    }

    /// <summary>The command that is being answered is not committed when its method returns.</summary>
    public OpenTransaction KeepTransactionOpen()
    {
        Open = new(this, Answering ?? throw new InvalidOperationException("No command of this client is being answered"));
        return Open;
    }

    /// <summary>Whether a transaction that comes a second time was committed; null for a new one.</summary>
    internal bool? EndingOf(uint transaction) => endings.TryGetValue(transaction, out bool isCommitted) ? isCommitted : null;

    /// <summary>Ends the transaction of a command, if it has one.</summary>
    internal void End(QvMessage command, bool isCommitted)
    {
        if (Open?.Command == command) Open = null;
        if (command.transaction_id == 0) return;
        if (endings.Count == remembered) endings.RemoveAt(0);
        endings[command.transaction_id] = isCommitted;
        string ending = isCommitted ? "xclient.transaction_commit" : "xclient.transaction_rollback";
        Send(new QvMessage { cmd_id = ending, transaction_id = command.transaction_id });
    }

    internal void Send(QvMessage message)
    {
        turns.Enlist(this);
        outbox.Add(message);
    }

    internal void Deliver()
    {
        if (outbox.Count > 0) send(new([.. outbox]));
        if (isClosing) close();
        Drop();
    }

    internal void Drop()
    {
        outbox.Clear();
        isClosing = false;
    }

    internal static void RemoveNulls(JObject args)
    {
        var nulls = args.Descendants().OfType<JProperty>().Where(property => property.Value is JValue { Value: null });
        foreach (var property in nulls.ToArray()) property.Remove();
    }

    static string NameOf(IData command) =>
        command.GetType().GetCustomAttribute<CommandDataAttribute>()?.Name
        ?? throw new ArgumentException($"{command.GetType()} is not a command.");
}
