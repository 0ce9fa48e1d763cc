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

    sealed class Answers
    {
        [Answers]
        void Answer(Client client, Ask ask) => client.Send(new OnAnswer { number = ask.number });
    }

    sealed class Socket : ISocket
    {
        public ushort? Closed { get; private set; }
        public void Send(byte[] message) { }
        public void Close(ushort code) => Closed ??= code;
    }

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
                var noise = new byte[random.Next(200)];
                random.NextBytes(noise);
                return noise;
        }
    }

    static async Task Ping(Joined game, Scope client, int number)
    {
        var answer = client.Get<QvCommandServer>().SendCommandAndWait<OnAnswer>(new Ask { number = number }, default);
        game.Run(.1);
        Assert.Equal(number, (await answer)!.number);
    }

    [Fact]
    public async Task A_client_that_talks_garbage_loses_its_connection_and_the_others_do_not_notice()
    {
        using var game = new Joined(typeof(Answers));
        var talk = new List<byte[]>();
        game.Between = sockets => new Tap(sockets, talk.Add, static message => message);
        await Ping(game, game.Connect(1), 1);
        game.Between = static sockets => sockets;
        var good = game.Connect(1234567); // No spoiled authorization becomes this one by chance.

        var random = new Random(1);
        var codes = new HashSet<ushort>();
        for (int round = 0; round < rounds; round++)
        {
            var socket = new Socket();
            var visitor = game.Server.Open(socket);
            int spoiled = random.Next(talk.Count);
            for (int i = 0; i < talk.Count; i++) visitor.Receive(i == spoiled ? Spoil(random, talk[i]) : talk[i]);
            visitor.Receive([1, 2, 3]);
            Assert.NotNull(socket.Closed);
            codes.Add(socket.Closed.Value);
        }
        ushort[] expected =
        [
            CloseCodes.ConnectionNotEnstabilished, CloseCodes.WrongState,
            FatalErrorsCodes.PackageParseError, FatalErrorsCodes.WrongReconnectKey,
        ];
        Assert.Empty(codes.Except(expected));
        await Ping(game, good, 2);
    }

    [Fact]
    public async Task A_server_that_talks_garbage_costs_the_client_its_connection_and_nothing_else()
    {
        using var game = new Joined(typeof(Answers));
        var random = new Random(2);
        int until = int.MaxValue;
        game.Between = sockets => new Tap(sockets, static _ => { }, message => until-- > 0 ? message : Spoil(random, message));
        for (int round = 1; round < rounds / 10; round++)
        {
            until = random.Next(12);
            var client = game.Add(2);
            var connecting = client.Get<QvServerFacade>().ConnectToMain();
            game.Run(1);
            client.Get<QvServerFacade>().Main.Disconnect();
            game.Run(1);
            Assert.True(connecting.IsCompletedSuccessfully);
            Assert.Equal(SystemConnectionState.Disconnected, client.Get<QvServerFacade>().Main.State);
        }
        until = int.MaxValue;
        await Ping(game, game.Connect(2), 2);
    }
}
