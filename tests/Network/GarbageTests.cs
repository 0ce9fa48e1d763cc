/*
 * Spoils packages between a server and its clients and checks which side ends the connection, with
 * what code or state, and that others go on working. `game.Between` puts a `Tap` around the
 * sockets: its first function gets what the client sends, its second may alter what comes to the
 * client. Tests of the server record a good talk that way and replay it, damaged, through
 * `Server.Open` and `Receive`; tests of the client damage the server's messages on their way.
 * `Between` must be set before `Connect` or `Add`, because a client takes its sockets when it is
 * made.
 */
using Engine;
using Halden.Net;
using Quillfen.Network.Connection;
using Quillfen.Stratum.Data;
using Server.Host;
using Server.Links;

namespace Tests;

/// <summary>Neither side trusts what the other sends.</summary>
public class GarbageTests
{
    /// <summary>
    /// Noise from the server gets a tenth of these rounds, as each of them may simulate 31 seconds.
    /// </summary>
    const int rounds = 300;

    [CommandData(BackEnum.Game, "xserver.ping.garbage")]
    sealed class Ask : IData
    {
        [DataName("number")] public int number;
    }

    [CommandData("xclient.pong.garbage")]
    sealed class OnAnswer : IData
    {
        [DataName("number")] public int number;
    }

    /// <summary>
    /// The number comes back as it was sent, so a test can tell its own answer from another. A
    /// negative number makes the handler throw after it has already called `Send`.
    /// </summary>
    sealed class Answers
    {
        [Answers]
        void Answer(Client client, Ask ask)
        {
            client.Send(new OnAnswer { number = ask.number });
            if (ask.number < 0) throw new InvalidOperationException("The feature has a fault");
        }
    }

    /// <summary>
    /// Stands for a visitor's socket without a network. `??=` keeps the first code, so a later
    /// close can't hide why the server gave up.
    /// </summary>
    sealed class Socket : ISocket
    {
        public ushort? Closed { get; private set; }
        public void Send(byte[] message) { }
        public void Close(ushort code) => Closed ??= code;
    }

    /// <summary>The package's number stands in its first two bytes.</summary>
    static byte[] Renumber(byte[] message, int by) => [message[0], (byte)(message[1] + by), .. message[2..]];

    /// <summary>
    /// "cut body" has no arm of its own and falls to the last one, which drops five bytes from the
    /// end. A message must have at least five bytes, or the ranges throw.
    /// </summary>
    static byte[] Spoil(string fault, byte[] message) => fault switch
    {
        "gap" => Renumber(message, 1),
        "repeat" => Renumber(message, -1),
        "cut header" => message[..5],
        _ => message[..^5],
    };

    /// <summary>
    /// Picks one of five kinds of damage: nothing at all, a shorter beginning, 1 to 299 zero bytes
    /// at the end, 1 to 7 overwritten bytes, or up to 199 bytes of noise. Overwriting may hit one
    /// place twice or write the value that was there, so a message can come out unchanged. That arm
    /// also needs a message that isn't empty.
    /// </summary>
    static byte[] Spoil(Random random, byte[] message)
    {
        var spoiled = message.ToList();
        switch (random.Next(5))
        {
            case 0: return [];
            case 1: return [.. spoiled.Take(random.Next(message.Length))];
            case 2: return [.. spoiled, .. new byte[random.Next(1, 300)]];
            case 3:
                for (int i = random.Next(1, 8); i > 0; i--) spoiled[random.Next(message.Length)] = (byte)random.Next(256);
                return [.. spoiled];
            default:
                byte[] noise = new byte[random.Next(200)];
                random.NextBytes(noise);
                return noise;
        }
    }

    /// <summary>
    /// `Run(.1)` makes three steps of 1/30 second. Nothing moves the clock after it, so the answer
    /// must have come by then.
    /// </summary>
    static async Task Ping(Joined game, Scope client, int number)
    {
        var answer = client.Get<QvCommandServer>().SendCommandAndWait<OnAnswer>(new Ask { number = number }, default);
        game.Run(.1);
        Assert.Equal(number, (await answer)!.number);
    }

    /// <summary>
    /// The talk of player 1 is replayed on a second socket, all but its last package unharmed. The
    /// socket must still be open at that point, which shows that the replay itself is acceptable
    /// and only the spoiled package brings the code. In the end neither the visitor nor the client
    /// that was recorded is left in `Clients`.
    /// </summary>
    [Theory]
    [InlineData("gap", CloseCodes.WrongState)]
    [InlineData("repeat", CloseCodes.WrongState)]
    [InlineData("cut header", FatalErrorsCodes.PackageParseError)]
    [InlineData("cut body", FatalErrorsCodes.PackageParseError)]
    public async Task The_server_ends_a_connection_at_its_first_bad_package(string fault, ushort code)
    {
        using var game = new Joined(typeof(Answers));
        var talk = new List<byte[]>();
        game.Between = sockets => new Tap(sockets, talk.Add, static message => message);
        await Ping(game, game.Connect(1), 1);

        var socket = new Socket();
        var visitor = game.Server.Open(socket);
        talk[..^1].ForEach(visitor.Receive);
        Assert.Null(socket.Closed);
        visitor.Receive(Spoil(fault, talk[^1]));
        Assert.Equal(code, socket.Closed);
        Assert.Empty(game.Server.Get<Clients>().All);
    }

    /// <summary>
    /// Spoiling starts after the connection stands, so the answer to `Ask` is affected and not the
    /// handshake. Wrong numbers leave the client waiting to reconnect, while an unreadable header
    /// ends the connection for good.
    /// </summary>
    [Theory]
    [InlineData("gap", SystemConnectionState.WaitReconnect)]
    [InlineData("repeat", SystemConnectionState.WaitReconnect)]
    [InlineData("cut header", SystemConnectionState.Disconnected)]
    public void The_client_leaves_a_socket_at_its_first_bad_package(string fault, SystemConnectionState state)
    {
        using var game = new Joined(typeof(Answers));
        bool isSpoiled = false;
        game.Between = sockets => new Tap(sockets, static _ => { }, message => isSpoiled ? Spoil(fault, message) : message);
        var client = game.Connect(1);
        isSpoiled = true;
        client.Get<QvCommandServer>().SendCommandAndForget(new Ask());
        game.Run(.2);
        Assert.Equal(state, client.Get<QvServerFacade>().Main.State);
    }

    [Fact]
    public async Task A_command_that_fails_on_either_side_costs_no_other()
    {
        using var game = new Joined(typeof(Answers));
        var faults = new List<Exception>();
        // Replaces the handler set by `Joined`, whose list of failures would make `Run` throw.
        game.Server.Failed = faults.Add;
        var commands = game.Connect(1).Get<QvCommandServer>();
        commands.RegisterHandler<OnAnswer>(() => throw new InvalidOperationException("The handler has a fault"));
        var failsOnServer = commands.SendCommandWithTransaction(new Ask { number = -1 }, default);
        var failsOnClient = commands.SendCommandWithTransaction(new Ask { number = 1 }, default); // Its commit follows the answer.
        game.Run(.2);
        Assert.True(failsOnServer.IsCompleted && failsOnClient.IsCompleted);
        // The server's fault fails its own transaction and is the single one reported. The fault
        // in the client's handler leaves the transaction true, because the server did its part.
        Assert.Equal((false, true, 1), (await failsOnServer, await failsOnClient, faults.Count));
    }

    [Fact]
    public void A_client_that_acknowledges_nothing_is_not_kept_for()
    {
        using var game = new Joined();
        game.Connect(1);
        var client = game.Server.Get<Clients>().Find(1)!;
        // No `Run` comes between the pushes, so the client has no frame in which to acknowledge.
        // 50 pushes of 100,000 characters make 5 million waiting for it, and the server drops the
        // client instead of keeping them.
        for (int push = 0; push < 50; push++)
            game.Server.Get<Turns>().Run(() => client.Send("xclient.pong.garbage", new() { ["junk"] = new string('x', 100_000) }));
        Assert.Empty(game.Server.Get<Clients>().All);
    }

    [Fact]
    public async Task Noise_from_a_client_fails_nothing_and_the_others_do_not_notice()
    {
        using var game = new Joined(typeof(Answers));
        var talk = new List<byte[]>();
        game.Between = sockets => new Tap(sockets, talk.Add, static message => message);
        await Ping(game, game.Connect(1), 1);
        game.Between = static sockets => sockets;
        var good = game.Connect(1234567); // No spoiled authorization becomes this one by chance.

        // The fixed seed gives the same damage in each run, which the exact set of codes below
        // relies on.
        var random = new Random(1);
        var codes = new HashSet<ushort>();
        for (int round = 0; round < rounds; round++)
        {
            var socket = new Socket();
            var visitor = game.Server.Open(socket);
            int spoiled = random.Next(talk.Count);
            // The rest of the talk is still handed in after a close, so the server must also bear
            // packages for a connection it has ended. There is no `Run` in this loop, so `talk`
            // doesn't grow meanwhile.
            for (int i = 0; i < talk.Count; i++) visitor.Receive(i == spoiled ? Spoil(random, talk[i]) : talk[i]);
            if (socket.Closed is { } code) codes.Add(code);
        }
        ushort[] expected =
        [
            CloseCodes.ConnectionNotEnstabilished, CloseCodes.WrongState, FatalErrorsCodes.PackageParseError,
        ];
        Assert.Equal(expected.Order(), codes.Order());
        await Ping(game, good, 2);
    }

    [Fact]
    public async Task Noise_from_a_server_fails_nothing_and_leaves_no_connect_waiting()
    {
        using var game = new Joined(typeof(Answers));
        var random = new Random(2);
        int until = int.MaxValue;
        // `until` is shared with the lambda and counts the messages that still pass unharmed. With
        // 3, the first three arrive as they were and all later ones are spoiled, so noise can
        // begin at any point of the handshake.
        game.Between = sockets => new Tap(sockets, static _ => { }, message => until-- > 0 ? message : Spoil(random, message));
        for (int round = 1; round < rounds / 10; round++)
        {
            until = random.Next(12);
            var client = game.Add(2);
            var connecting = client.Get<QvServerFacade>().ConnectToMain();
            game.Run(1);
            // Some noise only leaves the client without an answer, and then its own time limit has
            // to end the attempt. A refused connection completes the task with a reason as its
            // result, so success of the task means just that nothing was thrown or left waiting.
            if (!connecting.IsCompleted) game.Run(30);
            Assert.True(connecting.IsCompletedSuccessfully);
            client.Get<QvServerFacade>().Main.DisconnectFromBacks();
        }
        until = int.MaxValue;
        await Ping(game, game.Connect(2), 2);
    }
}
