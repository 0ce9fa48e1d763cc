/*
 * Talks to a LocalServer over the bare protocol and stands at both ends of the wire: as
 * IDataConnection it hands outgoing bytes to the visitor, and as ISocket it takes the server's
 * bytes and raises OnDataReceived for the channels to read. Channel 0 carries system messages;
 * Open asks there for a back and gets its channel, and Ask sends a command on that channel and
 * looks for the answer in Heard. Both need the answer to arrive before the send returns.
 */
using System.Text;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;
using Quillfen.Network.SystemMessages;
using Server.Host;
using Server.Links;

namespace Tests;

/// <summary>Speaks the protocol without the manners of our client: it sends whatever it is told to, and is answered at once.</summary>
sealed class RawClient : ISocket, IDataConnection
{
    readonly Visitor visitor;
    readonly MessageConnectionFactory channels;
    readonly WMessageConnection system;
    readonly Dictionary<ushort, WMessageConnection> backs = [];
    WMessageConnection? opened;

    public RawClient(LocalServer server)
    {
        visitor = server.Open(this);
        var packages = new PackageDataConnection(this) { PassOnlySystemMessages = false };
        channels = new(packages, QvProtocol.CreateMapper(), new(), new(packages));
        system = channels.CreateConnection(0);
        // The handler must be in place before the first request, as Open reads its result right
        // after sending.
        system.OnResponse += (_, answer) => opened = answer is FrontBackIDMessage back ? Channel(back.channelId) : null;
        system.Send(new SynchronizeMessage());
    }

    public event Action<byte[]>? OnDataReceived;

    public List<QvMessage> Heard { get; } = [];
    public ushort? CloseCode { get; private set; }

    public static string ProofOf(long player, string matchKey) => Convert.ToBase64String(Encoding.UTF8.GetBytes($"{player}~{matchKey}"));

    /// <summary>Null when the back is refused.</summary>
    public WMessageConnection? Open(string back, string authorization)
    {
        system.SendRequest(new FrontConnectMessage(back, new AuthMessage(authorization, "test", true, null)), 1);
        return opened;
    }

    /// <summary>"commit" or "rollback"; null when the server says nothing.</summary>
    public string? Ask(WMessageConnection back, string command, string args = "{}")
    {
        // Heard only grows, so an id that was answered is not used again, and the first one is 1.
        uint transaction = (uint)Heard.Count + 1;
        back.Send(new QvMessage { cmd_id = command, transaction_id = transaction, args = JToken.Parse(args) });
        return Heard.FindLast(message => message.transaction_id == transaction)?.cmd_id!.Split('_')[^1];
    }

    void IDataConnection.Send(byte[] data) => visitor.Receive(data);
    void ISocket.Send(byte[] message) => OnDataReceived?.Invoke(message);
    void ISocket.Close(ushort code) => CloseCode ??= code;

    WMessageConnection Channel(ushort number)
    {
        // A second handler on the same channel would write each message into Heard twice.
        if (backs.TryGetValue(number, out var channel)) return channel;
        channel = backs[number] = channels.CreateConnection(number);
        channel.OnDataReceived += message => Heard.AddRange((message as QvMessageSequance)?.messages ?? []);
        return channel;
    }
}
