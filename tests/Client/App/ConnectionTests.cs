/*
 * Takes the headless game through outages, restarts and abandoned requests, and checks the state
 * of its connections and whether the fatal window shows. Each test signs in through
 * SignedIn.EnterMenu, or goes on into a match with EnterMatch, then switches IsOffline or
 * RoundTrip and lets game time pass with Run. Without a Run between two switches no game time
 * passes. Facade and IsBroken look their objects up at every use, so they answer for the present
 * state of the game after a restart as well.
 */
using System.Net;
using System.Net.Sockets;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Net;
using Halden.Progression.Profile;
using Halden.Ui;
using Halden.Ui.Oops;
using Quillfen.Network.Connection;
using Quillfen.Network.Http;
using Quillfen.Stratum.MarloTasks;

namespace Tests;

/// <summary>Who ends a connection on purpose hears of no failure.</summary>
public sealed class ConnectionTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance for each test case, so each has a folder of its own until
    /// Dispose.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("connection");

    public void Dispose() => folder.Delete(recursive: true);

    HeadlessGame EnterMatch()
    {
        var game = SignedIn.EnterMenu(folder);
        game.Click("startButton");
        game.Run(10);
        Assert.True(TheGame.GetClass<GameService>().IsValidGame && Facade.IsCombatConnected);
        return game;
    }

    static QvServerFacade Facade => TheGame.GetClass<QvServerFacade>();
    static bool IsBroken => TheGame.GetClass<OopsPresenter>().IsShown;

    [Fact]
    public void A_match_can_be_left_while_its_connection_is_down()
    {
        using var game = EnterMatch();
        game.IsOffline = true;
        game.Run(1);
        Assert.Equal(SystemConnectionState.WaitReconnect, Facade.Combat.State);
        Facade.ForceReconnect(); // There is no socket to leave.
        Facade.DisconnectFromCombat();
        game.IsOffline = false;
        // Long enough for a forgotten attempt to reconnect to show itself; the main connection
        // comes back by itself, the combat one must not.
        game.Run(30);
        Assert.Equal((SystemConnectionState.Disconnected, true, false), (Facade.Combat.State, Facade.IsMainConnected, IsBroken));
    }

    /// <summary>The game hears of the cut a little late, and sends on until then.</summary>
    [Fact]
    public void A_slow_line_that_was_cut_for_a_moment_is_resumed()
    {
        using var game = SignedIn.EnterMenu(folder);
        var commands = game.Get<QvCommandServer>();
        int answers = 0;
        commands.RegisterHandler<OnUserStatCommand>(() => answers++);
        game.RoundTrip = 1;
        Ask();
        // A cut of no length, while the first question is on its way. The second is sent 0.2
        // seconds later, before a round trip of 1 second could tell of the cut. Both must be
        // answered, and neither twice.
        game.IsOffline = true;
        game.IsOffline = false;
        game.Run(.2);
        Ask();
        game.Run(10);
        Assert.Equal((2, false), (answers, IsBroken));

        void Ask() => commands.SendCommandAndForget(new RequestUserStatCommand { userIds = [game.Self()] });
    }

    [Fact]
    public void A_window_that_waits_for_the_server_does_not_keep_the_player_from_beginning_anew()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("fatal");
        game.IsOffline = true;
        // The window's data cannot arrive now, so the interface stays busy; the click on
        // startButton at the end shows that the restart has set it free.
        game.Get<ProfilePresenter>().LoadAndShowWindow(game.Get<UserController>().GetSelfProfileModel(), default).Forget();
        Assert.True(game.Get<GuiController>().IsBusy);
        game.RunUntil(() => IsBroken);
        game.Run(1);

        game.IsOffline = false;
        game.Click("restartButton");
        game.Run(5);
        game.Click("startButton");
    }

    /// <summary>After a sleep or a change of the network a host may never hear of a call over the old one.</summary>
    [Fact]
    public void Calls_go_over_new_connections_after_a_restart_and_after_a_drop()
    {
        using var game = SignedIn.EnterMenu(folder);
        using var host = new TcpListener(IPAddress.Loopback, 0);
        host.Start();
        var connections = new List<Socket>();
        // The host answers one request on each connection and then turns to the next, while the
        // list keeps the old ones open. A call that reused an old connection would therefore get
        // no answer and run into the limit of 20 seconds.
        Task.Run(async () =>
        {
            while (true)
            {
                connections.Add(await host.AcceptSocketAsync());
                await connections[^1].ReceiveAsync(new byte[4096]);
                await connections[^1].SendAsync("HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n"u8.ToArray());
            }
        });

        Assert.Equal(200, Call());
        game.Restart();
        Assert.Equal(200, Call());
        game.IsOffline = true;
        game.Run(1);
        game.IsOffline = false;
        game.Run(5);
        Assert.Equal(200, Call());
        connections.ForEach(connection => connection.Dispose());

        int Call()
        {
            using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(20));
            var answer = game.Get<EngineHttpConnection>().RegisterRequest(new(HttpMethod.Get, new($"http://{host.LocalEndpoint}/")), limit.Token);
            // The socket works in real time but the answer needs the game's own loop, so the test
            // turns it by hand until the task ends.
            for (; answer.Status == MarloTaskStatus.Pending; Thread.Sleep(1)) game.Run();
            return answer.Result.Status;
        }
    }

    [Fact]
    public void Each_restart_looks_for_the_domain_that_answers_and_asks_the_last_one_first()
    {
        using var game = SignedIn.EnterMenu(folder);
        string answering = "";
        var asked = new List<string>();
        // Null leaves a request to the usual handling; status 0 stands for a host that does not
        // answer.
        game.Link.Trouble = request =>
        {
            if (!request.Uri.AbsolutePath.EndsWith("check_domain_availability.json")) return null;
            asked.Add(request.Uri.Host);
            return request.Uri.Host == answering ? new(request, 200, HttpBody.Json("""{"ok":1}""")) : new(request, 0);
        };
        const string usual = "account.brindle.example", reserve = "account.brindlegame.example";

        Assert.Equal($"{usual} of {usual}, {reserve}", Find()); // The computer has no network yet.
        answering = reserve;
        // A second search in the same run asks nobody, so the domain that answers now is found
        // only after a restart.
        Assert.Equal($"{usual} of ", Find());
        game.Restart();
        Assert.Equal($"{reserve} of {usual}, {reserve}", Find());
        game.Restart();
        Assert.Equal($"{reserve} of {reserve}", Find());
        answering = ""; // The computer wakes, and its network is not back yet.
        game.Restart();
        Assert.Equal($"{reserve} of {reserve}, {usual}", Find());

        string Find()
        {
            asked.Clear();
            var domains = game.Get<MarloCheckDomainAvailability>();
            domains.Search();
            game.Run(1);
            return $"{domains.NormalizeHostDomain(usual)} of {string.Join(", ", asked)}";
        }
    }

    [Theory]
    [InlineData("answered")]
    [InlineData("refused")]
    [InlineData("forgotten by a restart")]
    public void The_reply_to_a_window_that_has_closed_is_nobody_elses(string fate)
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("too many players");
        var server = game.Get<QvCommandServer>();
        using var window = new CancellationTokenSource();
        long[] asked = fate == "refused" ? [.. Enumerable.Range(0, 500)] : [2002];
        game.RoundTrip = 1;
        // Given up after 0.3 seconds of a 1-second round trip, so without a restart its reply, or
        // for 500 ids its refusal, is still to come when the next question of the same kind is
        // sent. That one must get the player's own figures and not those of 2002.
        var abandoned = server.SendCommandAndWait<OnUserStatCommand>(Question(asked), window.Token);
        game.Run(.3);
        window.Cancel();
        if (fate == "forgotten by a restart")
        {
            game.RoundTrip = 0;
            game.Restart();
        }

        var next = game.Await(server.SendCommandAndWait<OnUserStatCommand>(Question(game.Self().Value), default));
        Assert.True(abandoned.IsCanceled);
        Assert.Equal(game.Self(), next!.data.Single().userId);
        game.Run(1);

        static RequestUserStatCommand Question(params long[] ids) => new() { userIds = [.. ids.Select(id => new PlayerId(id))] };
    }

    [Fact]
    public void Who_begins_anew_in_one_outage_gets_over_the_next()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("Nobody is there", "[ConnectionController]");
        game.IsOffline = true;
        game.Run(.5);
        game.Get<GlobalStateController>().Restart();
        game.Run(1);
        game.IsOffline = false;
        game.Run(8);
        Assert.True(Facade.IsMainConnected);

        // The restart during the first outage must leave reconnecting in order: this cut of half a
        // second has to heal without another restart.
        game.IsOffline = true;
        game.Run(.5);
        game.IsOffline = false;
        game.Run(3);
        Assert.True(Facade.IsMainConnected);
    }

    [Fact]
    public void Disconnecting_ends_with_the_main_connection()
    {
        using var game = EnterMatch();
        Facade.DisconnectFromCombat();
        game.Run(1);
        Assert.Equal(SystemConnectionState.Disconnected, Facade.Combat.State);
        var leaving = TheGame.GetClass<ConnectionController>().Disconnect(default);
        // The main connection needs time to close, and the task must not end before that.
        Assert.False(leaving.IsCompleted);
        game.Await(leaving);
        Assert.Equal(SystemConnectionState.Disconnected, Facade.Main.State);
        game.Run(5);
        Assert.False(IsBroken);
    }
}
