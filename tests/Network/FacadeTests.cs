/*
 * Tests the connection that carries several backs, "game" and "guilds", over one socket: opening,
 * closing, failing, requests with responses, and logging. Create builds a bare MarloServerFacade
 * on the sockets of a Joined game, while other tests use the QvServerFacade of a connected client.
 * Work moves on when the game runs, so the tests start something, call Run and then read the
 * finished tasks. Results come in the order in which the backs were registered.
 */
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Base;
using Quillfen.Network.Connection;
using Quillfen.Network.Fronts;
using Quillfen.Network.Messages;
using Quillfen.Network.Sockets;
using Quillfen.Network.Stack;
using Quillfen.Stratum.Json;
using Quillfen.Stratum.Logging;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

public sealed class FacadeTests
{
    sealed class Greeting : IWMessage;

    static readonly AuthMessage login = new("key of 1", "test", true, null);

    [Fact]
    public void Backs_open_and_close_one_by_one_and_the_server_with_the_last()
    {
        using var game = new Joined();
        var facade = Create(game);
        var closed = new List<string>();
        facade.OnBackConnectionClosed += back => closed.Add(back.BackId);
        var opened = facade.Connect();
        game.Run(.5);
        Assert.Equal(["game", "guilds"], opened.Select(task => task.Result));
        // Connecting again while all is open must give the same backs, not an error or a second
        // connection.
        Assert.Equal(["game", "guilds"], facade.Connect().Select(task => task.Result));
        Assert.Throws<MarloServerFacadeException>(() => facade.RegisterNewBackConnectionData("game", login));
        Assert.Throws<KeyNotFoundException>(() => facade.SendMessage("other", new Greeting()));

        facade.Disconnect("guilds");
        // One back is still open, so the shared connection has to stay until "game" leaves too.
        Assert.Equal(SystemConnectionState.Connected, facade.ConnectionState);
        facade.Disconnect("game");
        game.Run(1);
        Assert.Equal(["guilds", "game"], closed);
        Assert.Equal(SystemConnectionState.Disconnected, facade.ConnectionState);
    }

    [Fact]
    public void A_failed_attempt_fails_every_back_and_leaves_room_for_the_next()
    {
        using var game = new Joined();
        var facade = Create(game);
        // Without a server the sockets have nothing to connect to. It is put back below, and the
        // same facade must then connect although its first attempt failed.
        game.Sockets.Server = null;
        var failed = facade.Connect();
        game.Run(1);
        Assert.Contains("back Id guilds too", Assert.IsType<MarloServerFacadeException>(failed[1].Error).Message);
        game.Sockets.Server = game.Server;
        var opened = facade.Connect();
        game.Run(1);
        Assert.All(opened, task => Assert.Equal(MarloTaskStatus.Resolved, task.Status));
    }

    [Fact]
    public void A_request_ends_with_its_response_or_with_its_back()
    {
        using var game = new Joined();
        // Our server answers commands by pushes alone: the tap makes them responses to the last request.
        const int idOffset = 8;
        // Two zeros mean that no request was noted yet, and AddId then leaves packages as they
        // are.
        byte[] id = [0, 0];
        bool isAsking = false;
        var facade = Create(game, new Tap(game.Sockets, NoteId, AddId));
        facade.Connect();
        game.Run(.5);
        var heard = new List<IWMessage>();
        facade.SubscribeToBackMessages("game", heard.Add, heard.Add, error => throw error);
        var question = new QvMessage { cmd_id = "xserver.sync_cards", args = new JObject(), transaction_id = 1 };

        // The flag is up during the send alone, so NoteId takes the id of this request and not of
        // other packages that pass the tap.
        isAsking = true;
        var answered = facade.SendRequestResponceMessage("game", question);
        isAsking = false;
        game.Run(.1);
        // Both callbacks add to one list, so the question comes first as sent and its response
        // second. Take(2) leaves out whatever follows.
        Assert.Equal([question, answered.Result], heard.Take(2));

        // No response comes for a Greeting here, and closing its back must cancel the waiting task
        // instead of leaving it open forever.
        var unanswered = facade.SendRequestResponceMessage("game", new Greeting());
        facade.Disconnect("game");
        Assert.IsAssignableFrom<OperationCanceledException>(unanswered.Error);

        void NoteId(byte[] sent)
        {
            if (isAsking) id = sent[idOffset..(idOffset + 2)];
        }

        // Overwrites bytes 8 and 9 with the noted id and keeps the length, so the client matches
        // the push to its request.
        byte[] AddId(byte[] received) => id is [0, 0] ? received : [.. received[..idOffset], .. id, .. received[(idOffset + 2)..]];
    }

    [Fact]
    public void A_back_that_is_removed_leaves_the_others_connected()
    {
        using var game = new Joined();
        var main = game.Connect(1).Get<QvServerFacade>().Main;
        main.RemoveBack("guilds");
        game.Run(1);
        Assert.True(main.IsConnected);
        // The removed back has lost its controller, so sending to it throws at once while the
        // connection itself stays up.
        Assert.Null(main.Controllers!.frontController["guilds"]);
        Assert.Throws<InvalidOperationException>(() => main.Send(new() { destBackId = "guilds", cmd_id = "xserver.test" }));
    }

    [Fact]
    public void The_game_logs_each_command_once_and_the_server_none()
    {
        using var game = new Joined();
        var client = game.Connect(1);
        var lines = new List<string>();
        // The event is static and outlives the test, so the handler is taken off again after the
        // run.
        EngineConsole.Received += Hear;
        client.Get<QvServerFacade>().Send(new() { destBackId = "game", cmd_id = "xserver.sync_cards", args = new JObject(), transaction_id = 9 });
        game.Run(.2);
        EngineConsole.Received -= Hear;
        // Single fails on two lines as well as on none, so a server that logged the same command
        // would be noticed.
        Assert.Single(lines, line => line.Contains("[xserver.sync_cards] ::"));
        Assert.Single(lines, line => line.Contains("RECEIVED [xclient.transaction_"));

        void Hear(string text, string trace, ConsoleLineKind kind) => lines.Add(text);
    }

    [Fact]
    public void A_text_that_looks_like_a_date_stays_as_it_was_written()
    {
        const string text = "2026-01-01T10:00:00+03:00";
        // Newtonsoft.Json reads such a text as a date by default, and casting it back to a string
        // would then give another form.
        Assert.Equal(text, (string?)new JsonParser().deserialize<QvMessage>($$"""{"args":"{{text}}"}""")!.args);
    }

    /// <summary>
    /// Takes other sockets where a test wants to stand between, such as a Tap; otherwise those of
    /// the game are used. Both backs must be registered before Connect, which opens what it knows.
    /// </summary>
    static MarloServerFacade Create(Joined game, IWebSocketFactory? sockets = null)
    {
        var builder = new QvProtocolBuilder(new JsonParser(), sockets ?? game.Sockets, game.Add(1).Get<ITickProvider>(), game);
        var facade = new MarloServerFacade(builder, [new("ws://memory/")], new ParameterlessMapper<Greeting>("test.greeting"));
        facade.RegisterNewBackConnectionData("game", login);
        facade.RegisterNewBackConnectionData("guilds", new("key of 1", "test", false, null));
        return facade;
    }
}
