/*
 * Compares the binary form of messages with rows written by hand. A row pairs an action that sends
 * a message with the package it must become; Bytes turns the row's text into bytes, and Line plays
 * the network under a real stack of connections. Rows of the client are checked for writing, rows
 * of the servers for writing and reading. Two further tests start above the bytes: one decodes
 * JSON commands from a package, the other ends a transaction by the name of the server's message.
 */
using System.Buffers.Binary;
using System.Text;
using Halden.Data.Flags;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Packages;
using Quillfen.Network.Sockets;
using Quillfen.Network.SystemMessages;

namespace Tests;

// The packages below the commands, as bytes: number, last number received, command, request, channel, flags, and then the data.
// What stands between apostrophes is text.
public sealed partial class WireTests
{
    /// <summary>
    /// Static fields are initialised in the order they are written, so this must stay above
    /// loginExtra and packagesOfClient, which read it. Both use this one message, so the "instance"
    /// in the expected text is the one that is sent.
    /// </summary>
    static readonly AuthMessage login = LogIn();
    static readonly string loginExtra = Convert.ToBase64String(Encoding.UTF8.GetBytes(
        $$"""{"instance":"{{login.Extra["instance"]}}","main":"1","version":"proto_alpha_2","some_extra":"open_sesame"}"""));

    /// <summary>
    /// Where the flags contain 0010, the data begin with a count of fields, each led by its length:
    /// in 04 04 'owls' 01 02 04 9B1E1C9E 02 0010 there are four fields, of 4, 1, 4 and 2 bytes. The
    /// connect and broadcast rows then hold a whole inner package, with its own 14-byte header.
    /// </summary>
    static readonly (Action<WMessageConnection> Send, string Package)[] packagesOfClient =
    [
        (channel => channel.Send(new SynchronizeMessage()), "0000 0304 9B1E1C9E 0000 0000 0010  01 02 0002"),
        (channel => channel.Send(new ReconnectMessage([10, 11, 12])), "0000 0304 3D797FF8 0000 0000 0010  01 02 0002 0A0B0C"),
        (channel => channel.Send(new PingMessage()), "0000 0304 0CE9A99E 0000 0000 0000"),
        (channel => channel.Send(new FrontRequestTime()), "0000 0304 04195B15 0000 0000 0000"),
        (channel => channel.SendRequest(new FrontConnectMessage("game", login), 0x0708),
            $"0001 0304 3895ECA2 0708 0000 0030  01 04 'game' 0000 0000 F786352E 0000 0000 0000 'key of 7 {loginExtra}'"),
        (channel => channel.Send(new FrontDisconnectMessage()), "0001 0304 70E2C67B 0000 0506 0000"),
        (channel => channel.Send(new FrontClientBroadcastMessage("owls", BroadcastMessageFlags.SendCopyToServer, new SynchronizeMessage())),
            "0001 0304 7B7E28A2 0000 0506 0010  04 04 'owls' 01 02 04 9B1E1C9E 02 0010 0000 0000 9B1E1C9E 0000 0000 0010 01 02 0002"),
        (channel => channel.Send(new QvMessage { destBackId = "game", cmd_id = "xserver.save_flag", transaction_id = 9, args = new JObject { ["a"] = 1 } }), """
            0001 0304 383FCECA 0000 0506 0001
            '{"name":null,"destBackId":"game","cmd_id":"xserver.save_flag","srv_time":0,"transaction_id":9,"args":{"a":1}}'
            """),
    ];

    /// <summary>
    /// Numbers are big-endian: 5000 is 00001388 in the ConfigMessage row, 4501 is 1195 and 4001 is
    /// 0FA1. FrontTimeMessage instead writes its milliseconds as decimal text.
    /// </summary>
    static readonly (Action<WMessageConnection> Send, string Package)[] packagesOfServers =
    [
        (channel => channel.Send(new AcknowledgeMessage([10, 11, 12])), "0000 0304 F928C828 0000 0000 0000  0A0B0C"),
        (channel => channel.Send(new ConfigMessage(pingInterval: 5000, serverPingInterval: 6000, zombieLifetime: 60000, maxUnconfirm: 32)),
            "0000 0304 D6FFA4BF 0000 0000 0010  04 04 00001388 04 00001770 04 0000EA60 02 0020"),
        (channel => channel.Send(new ZombieMessage()), "0000 0304 6EE44459 0000 0000 0000"),
        (channel => channel.Send(new FatalErrorMessage(4501)), "0000 0304 BAF86E00 0000 0000 0000  1195"),
        (channel => channel.SendResponse(new ErrorMessage("No such back"), 0x0708), "0000 0304 37EB7003 0708 0000 0000  'No such back'"),
        (channel => channel.SendResponse(new FrontBackIDMessage(0x0506), 0x0708), "0001 0304 A302FB90 0708 0000 0010  01 02 0506"),
        (channel => channel.Send(new FrontTimeMessage(DateTimeOffset.FromUnixTimeMilliseconds(1893456000123))),
            "0001 0304 AFF27CCD 0000 0000 0000  '1893456000123'"),
        (channel => channel.Send(new AckMessage("ready")), "0001 0304 829C47A9 0000 0506 0000  'ready'"),
        (channel => channel.Send(new FrontDisconnectedMessage(4001)), "0001 0304 D0F894CF 0000 0506 0010  01 02 0FA1"),
    ];

    [Fact]
    public void Packages_are_written_byte_by_byte() => Assert.All(packagesOfClient.Concat(packagesOfServers), row =>
    {
        byte[] expected = Bytes(row.Package);
        // A fresh line for each row starts the numbering anew, so no row depends on the ones
        // before it.
        var line = new Line();
        row.Send(line.Open(expected));
        Assert.Equal(Convert.ToHexString(expected), Convert.ToHexString(line.Sent));
    });

    [Fact]
    public void Packages_of_the_servers_are_read_byte_by_byte() => Assert.All(packagesOfServers, row =>
    {
        byte[] package = Bytes(row.Package);
        var line = new Line();
        var channel = line.Open(package);
        // Whatever is read is sent straight back, so a field lost or misread shows up as a
        // difference in Sent.
        channel.OnDataReceived += channel.Send;
        line.Receive(package);
        // The first 14 bytes are the header, which the echo writes anew, so only the data are
        // compared. If nothing was echoed, Sent is shorter than that and the slice throws, even
        // for a package without data.
        Assert.Equal(Convert.ToHexString(package[14..]), Convert.ToHexString(line.Sent[14..]));
    });

    [Theory]
    [InlineData("0C694847", """[{"cmd_id": "xclient.pong"}, {"cmd_id": "xclient.go_away"}]""", "xclient.pong, xclient.go_away")]
    [InlineData("0C694847", """{"cmd_id": "xclient.error", "args": {"error_msg": "Closed", "type": "refusal"}}""", "xclient.error Closed refusal")]
    [InlineData("089ECDF4", """{"name": "xserver.dance", "type": "unknown"}""", "xclient.error xserver.dance unknown")]
    public void Commands_come_alone_or_in_a_list_or_back_as_failed(string id, string body, string heard)
    {
        var package = WPackageToBinarySerializer.DeserealizeFromBinary(Bytes($"0001 0304 {id} 0000 0506 0001 '{body}'"));
        var message = QvProtocol.CreateMapper().Deserialize(package);
        var commands = (message as QvMessageSequance)?.messages ?? [(QvMessage)message!];
        // Missing parts become empty text and Trim removes the blanks, so a command without
        // arguments leaves just its name. In the third case the refused name "xserver.dance"
        // arrives as error_msg of an "xclient.error".
        Assert.Equal(heard, string.Join(", ", commands.Select(command => $"{command.cmd_id} {command.args?["error_msg"]} {command.args?["type"]}".Trim())));
    }

    [Theory]
    [InlineData("xclient.transaction_commit", true)]
    [InlineData("xclient.transaction_rollback", false)]
    public async Task A_transaction_ends_by_one_of_two_names(string name, bool isCommitted)
    {
        using var game = new Joined();
        var server = game.Connect(1).Get<QvCommandServer>();
        var saved = server.SendCommandWithTransaction(new SaveFlagCommand(), default);
        server.OnReceivedMessageFromServer(new() { cmd_id = name, transaction_id = 1 });
        // Checked before the await, so that an answer that did not end the transaction fails here
        // instead of leaving the test waiting.
        Assert.True(saved.IsCompleted);
        Assert.Equal(isCommitted, await saved);
    }

    static AuthMessage LogIn()
    {
        var settings = new QvConnectionSettings("key of 7", "open_sesame");
        settings.Add(new() { host = "ws://front", id = "game" }, isMainBack: true);
        return settings.Authorize("game");
    }

    /// <summary>
    /// Splitting at apostrophes puts hex at even places and text at odd ones: "01 04 'game'" gives
    /// 01 04 67 61 6D 65. Blanks and line breaks in the hex are dropped, so rows may be spaced
    /// freely, but text cannot contain an apostrophe.
    /// </summary>
    static byte[] Bytes(string package) => [.. package.Split('\'').SelectMany((piece, index) =>
        index % 2 == 0 ? Convert.FromHexString(string.Concat(piece.Split())) : Encoding.UTF8.GetBytes(piece))];

    sealed class Line : IDataConnection
    {
        public event Action<byte[]>? OnDataReceived;
        public byte[] Sent { get; private set; } = [];

        /// <summary>
        /// Only the last package is kept; an earlier one is overwritten.
        /// </summary>
        public void Send(byte[] data) => Sent = data;
        public void Receive(byte[] data) => OnDataReceived!(data);

        /// <summary>The channel of a package, on a line that has already brought package 0304.</summary>
        public WMessageConnection Open(byte[] package)
        {
            var packages = new PackageDataConnection(this) { PassOnlySystemMessages = false };
            var incoming = new IncomingMessageCounter(packages);
            // A bare header with number 0304 and zeros elsewhere. It must come after the counter
            // is built, so that later packages name 0304 as the last one received.
            Receive([3, 4, .. new byte[12]]);
            // The channel stands at byte 10, after 2 + 2 + 4 + 2 bytes of number, last number,
            // command and request.
            return new MessageConnectionFactory(packages, QvProtocol.CreateMapper(), new(), incoming)
                .CreateConnection(BinaryPrimitives.ReadUInt16BigEndian(package.AsSpan(10)));
        }
    }
}
