/*
 * Drives a headless client and its server through the moments at which a match or connection goes
 * wrong, and checks that the player still ends up in the match, in its results, in the menu or
 * before the fatal window. Most tests enter a match or the menu, cause trouble on the server, in
 * the log's timing or on the line, then let frames pass and read the state through the static
 * properties. EnterMatch hands out the server's match, which stays usable while RestartUntil
 * restarts only the client. The folder holds the server's data, so a second game opened on it
 * continues with the same player.
 */
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Ui;
using Halden.Ui.Load;
using Halden.Ui.Main;
using Halden.Ui.Oops;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using Server.Host;
using Server.Matches;
using Server.Players;

namespace Tests;

/// <summary>Whatever happens to a match or its connections, the player is led on.</summary>
public sealed class MatchTroubleTests : IDisposable
{
    /// <summary>
    /// A map id for commands that the test makes up itself.
    /// </summary>
    const string anyMap = "brook";
    /// <summary>
    /// xUnit creates an instance of the class for each test case, so no two cases share stored
    /// players or matches.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("trouble");

    /// <summary>
    /// This and the properties below look their object up on each access, so a check after a
    /// restart doesn't rest on an instance fetched before it.
    /// </summary>
    static GameService Service => TheGame.GetClass<GameService>();
    static QvServerFacade Facade => TheGame.GetClass<QvServerFacade>();
    static bool IsBroken => TheGame.GetClass<OopsPresenter>().IsShown;
    static bool IsInMatch => Service.IsValidGame && !IsBroken;
    /// <summary>
    /// The visible menu alone isn't enough: a match still held by the service, a lost main
    /// connection or a fatal window over the menu would each leave the player stuck.
    /// </summary>
    static bool IsInMenu => TheGame.GetClass<MainPresenter>().IsShown && Facade.IsMainConnected && !Service.HasGame && !IsBroken;

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_practice_loads_its_scene_while_the_server_is_slow_to_answer()
    {
        using var game = SignedIn.EnterMenu(folder);
        // Has to come before the start of the practice, or the answer could arrive within the two
        // seconds and the scene would no longer be loading without match info.
        game.IsServerAsleep = true;
        game.Get<GlobalStateController>().StartPractice();
        game.Run(2);
        Assert.NotNull(TheGame.TryGetClass<GameController>());
        Assert.True(game.Has("LoadView") && !Service.HasMatchInfo);

        game.IsServerAsleep = false;
        game.Run(8);
        Assert.True(IsInMatch && !game.Has("LoadView"));
    }

    /// <param name="moment">A line of the log; the match ends so many frames after it.</param>
    [Theory]
    [InlineData("Send start game command", 3)]
    [InlineData("=== RESUME PVP STATE ===", 0)]
    [InlineData("=== Start Game ===", 0)]
    [InlineData("=== Game Initialized ===", 0)]
    public void A_match_that_ends_on_the_way_back_into_it_shows_its_results(string moment, int frames)
    {
        using var game = EnterMatch(out var match);
        RestartUntil(game, moment);
        // RestartUntil returns after the frame that logged the line. With 3 the match ends three
        // frames later, with 0 before the client runs another frame.
        for (int frame = 0; frame < frames; frame++) game.Run();
        match.Battle.HealthRules.TakeDamage(match.Seats[0].Side.Other.Nexus, float.MaxValue, null);
        for (int step = 0; step < 40; step++) // The game stands still meanwhile, as on a slow machine.
        {
            // Forty steps of 50 ms let two seconds pass for the server before the client's next
            // frame, so the end of the match is already waiting when the client goes on.
            game.Pass(TimeSpan.FromMilliseconds(50));
            game.Server!.Step();
        }
        game.Run(10);
        Assert.Equal("VICTORY", game.See("resultLabel").Get<Text>()!.Value);
        game.Click("leaveGameButton");
        game.Run(3);
        Assert.True(IsInMenu);
        Assert.Equal(1, game.Server!.Get<PlayerStore>().Get(match.Seats[0].Player).Wins);
        game.AssertMirrorsServer();
    }

    /// <param name="seconds">Between the room on the disk and the restart. In a minute the server stores the result by itself.</param>
    [Theory, InlineData(0), InlineData(65)]
    public void A_win_that_the_disk_refuses_is_shown_after_a_restart_and_is_paid_once(int seconds)
    {
        using var game = EnterMatch(out var match);
        game.ExpectErrors("Error message received");
        game.ExpectException("cannot be written");
        // The disk must be full before the nexus falls, because the result is to be stored at that
        // moment.
        UnsavedMatchTests.Fill(game.Server!, isFull: true);
        match.Battle.HealthRules.TakeDamage(match.Seats[0].Side.Other.Nexus, float.MaxValue, null);
        game.Run(5);
        Assert.True(IsBroken && !game.Has("resultLabel"));

        UnsavedMatchTests.Fill(game.Server!, isFull: false);
        // The tenth of a second keeps the first case well under the server's minute, while 65.1
        // seconds lie beyond it.
        game.Run(seconds + .1);
        game.Click("restartButton");
        game.Run(10);
        // After 0 seconds the restart leads back to the unfinished result. After 65 the server has
        // already settled the match, so the player comes straight to the menu and there is no
        // button to click.
        Assert.Equal(seconds == 0, game.Has("resultLabel"));
        if (seconds == 0) game.Click("leaveGameButton");
        game.Run(5);
        Assert.True(IsInMenu);
        // One win in both cases shows that neither the failed attempt nor the later one is lost or
        // counted twice.
        Assert.Equal(1, game.Server!.Get<PlayerStore>().Get(match.Seats[0].Player).Wins);
        game.AssertMirrorsServer();
    }

    [Fact]
    public void The_flags_that_were_taken_before_a_resume_are_in_the_results()
    {
        using var game = EnterMatch(out var match);
        var seat = match.Seats[0];
        var nexus = seat.Side.Other.Nexus;
        // Takes four fifths of the health, so the nexus survives and the match goes on through the
        // restart.
        match.Battle.HealthRules.TakeDamage(nexus, nexus.Health * .8f, null);
        RestartUntil(game, "=== GAME STATE ===");
        game.Run(1);
        // The player gives up, so the nexus stays standing, and the two flags at full alpha come
        // from the damage dealt before the restart.
        game.Server!.Get<Turns>().Run(() => match.Resign(seat));
        game.Run(10);
        Assert.Equal(2, game.See("playerFlags").GetBelow<Image>().Count(flag => flag.Alpha == 1));
    }

    [Fact]
    public void The_key_that_an_ousted_device_knows_opens_the_seat_no_more()
    {
        using var game = EnterMatch(out var match);
        // Computed before the restart, while the key of the first connection is still the one in
        // force.
        string known = RawClient.ProofOf(match.Seats[0].Player, match.Seats[0].Key);
        RestartUntil(game, "=== GAME STATE ===");
        Assert.Null(new RawClient(game.Server!).Open($"lobby-{match.Plan.Number}", known));
        // The refused attempt must not disturb the client that holds the seat now, hence the
        // second look at the match.
        game.Run(1);
        Assert.True(IsInMatch);
    }

    [Fact]
    public void A_match_that_is_called_off_on_the_way_back_into_it_leads_to_the_menu()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("Connected to combat server");
        // EnterMatch would wait until the battle runs. Here the loop below stops as soon as the
        // client knows of a match, and the restart follows at once.
        game.Click("startButton");
        while (!Service.HasMatchInfo) game.Run();
        var match = game.Server!.Get<Matches>().Of(Service.PlayerId)!;
        RestartUntil(game, "=== RESUME PVP STATE ===");
        game.Server.Get<Turns>().Run(match.Abort);
        game.Run(6);
        Assert.True(IsInMenu);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_lobby_may_close_after_the_finish(bool isLoading)
    {
        using var game = EnterMatch(out var match);
        game.ExpectErrors("Received error", "Connected to combat server");
        var seat = match.Seats[0];
        if (isLoading)
        {
            RestartUntil(game, "=== RESUME PVP STATE ===");
            while (!seat.IsLoading) game.Run();
        }
        // Tells only the client that the match is over; the battle on the server goes on until the
        // resignation below. The command goes out before the lobby closes, so the client can tell
        // this closure from a failure.
        Push(game, new OnMatchFinishCommand { matchKey = seat.Key, winnerId = seat.Player });
        game.Server!.Get<Turns>().Run(seat.Client!.Close);
        game.Run(.2);
        Assert.False(IsBroken);
        game.Server.Get<Turns>().Run(() => match.Resign(seat));
        game.Run(10);
        // A client that was still loading has no battle to show results for and goes to the menu.
        // Otherwise See fails the test if the label is missing.
        if (isLoading) Assert.True(IsInMenu);
        else game.See("resultLabel");
    }

    [Fact]
    public void An_end_in_the_batch_of_the_beginning_is_not_lost()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.IsServerAsleep = true; // The test answers in its place.
        TheGame.GetClass<GlobalStateController>().StartPractice();
        game.Run(1);
        var commands = TheGame.GetClass<QvCommandServer>();
        // No frame runs between the two commands, so the finish arrives before the client could
        // act on the start.
        commands.SimulateCommand(new OnPracticeStartCommand { data = new() { matchKey = "key", mapId = anyMap, backend = Lobby(1) } });
        commands.SimulateCommand(new OnMatchFinishCommand { matchKey = "key" });
        Assert.NotNull(Service.MatchInfo?.Finish);
    }

    [Fact]
    public void A_refused_start_ends_at_once()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("There is no deck");
        // Without a deck the server refuses the practice, and that refusal is the error expected
        // above.
        game.Server!.Get<Database>().Execute("delete from decks");
        TheGame.GetClass<GlobalStateController>().StartPractice();
        game.Fail(() => Assert.Throws<AggregateException>(() => game.Run(2)));
        Assert.True(IsBroken);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_second_opponent_replaces_the_first(bool isLoading)
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("There is no such match", "Connected to combat server");
        game.Click("startButton");
        var matches = game.Server!.Get<Matches>();
        var player = Assert.Single(game.Server.Get<Clients>().All).Player;
        game.Run(3.5);
        var commands = TheGame.GetClass<QvCommandServer>();
        // Keeps the server's real opponent back while the made-up one with key 99 takes its place
        // first.
        game.IsServerAsleep = true;
        commands.SimulateCommand(new OnFindEnemyCommand { data = new() { key = 99, team = [new() { userId = 1002 }] } });
        // With isLoading the client goes a step further and tries to enter lobby-99, which the
        // server doesn't have.
        if (isLoading) commands.SimulateCommand(new OnMatchCreatedCommand { data = new() { matchKey = "key", mapId = anyMap, backend = Lobby(99) } });
        game.Run(1);
        game.IsServerAsleep = false;
        game.Run(2);
        Assert.True(IsInMatch);
        // Number 1 on both sides shows that the server's own match has displaced the made-up 99.
        Assert.Equal((1, 1), (matches.Of(player)!.Plan.Number, Service.MatchId));
    }

    [Fact]
    public void A_battle_that_cannot_be_entered_goes_on_after_the_fatal_window()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("isn't ready to send data");
        game.ExpectException("broken");
        game.Click("startButton");
        var window = new BrokenWindow();
        game.App.Scope.Fill(window);
        // The window must be open before the battle begins, since its failure comes when the
        // battle closes it.
        game.Await(window.LoadAndShowWindow(default));
        game.Run(15);
        Assert.True(IsBroken);
        game.Click("restartButton");
        game.Run(10);
        Assert.True(IsInMatch);
    }

    [Fact]
    public void A_match_that_a_killed_server_loses_counts_for_nobody()
    {
        // Disposing the game in the middle of the match takes the server down with it; the next
        // game starts on the same folder.
        using (EnterMatch(out _)) { }
        using var game = SignedIn.Start(folder);
        game.Run(5);
        Assert.True(IsInMenu);
        var player = game.Server!.Get<PlayerStore>().Get(Assert.Single(game.Server.Get<Clients>().All).Player);
        Assert.Equal(0, player.Wins + player.Losses + player.Draws);
    }

    [Theory, InlineData(2, false), InlineData(15, true)]
    public void An_outage_is_mended_or_shown_also_while_the_clock_is_held(double seconds, bool isFatal)
    {
        using var game = EnterMatch(out _);
        if (isFatal) game.ExpectErrors("Reconnect to main server fatal failed");
        var said = new List<string>();
        void Hear(string line, string stackTrace, ConsoleLineKind kind) => said.Add(line);
        // Nothing in the test lets the clock go again, so both mending and giving up have to work
        // while it stands.
        game.App.Loop.Clock.Hold(this);
        EngineConsole.Received += Hear;
        game.IsOffline = true;
        game.Run(seconds);
        EngineConsole.Received -= Hear;
        game.IsOffline = false;
        game.Run(2);
        // After 2 seconds this expects (false, true, true), after 15 seconds (true, false, false).
        Assert.Equal((isFatal, !isFatal, !isFatal), (IsBroken, Facade.IsMainConnected, Facade.IsCombatConnected));
        Assert.Contains(said, line => line.Contains("1006 Cut"));
    }

    [Fact]
    public void A_reconnect_does_not_outlive_a_restart()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.IsOffline = true;
        game.Run(1.2);
        game.IsOffline = false;
        TheGame.GetClass<GlobalStateController>().Restart();
        // Half a minute is twice the outage that is fatal in the test above, which gives a
        // leftover reconnect time to show itself.
        game.Run(30);
        Assert.True(IsInMenu);
    }

    [Fact]
    public void The_fatal_window_ends_both_connections_also_while_they_are_resumed()
    {
        using var game = EnterMatch(out _);
        game.IsOffline = true;
        game.Run(.5);
        // Comes while both connections are being resumed, and brings up the fatal window before
        // the line is back.
        TheGame.GetClass<QvCommandServer>().SimulateCommand(new OnAlreadyConnectCommand());
        game.IsOffline = false;
        game.Run(5);
        // IsWanted is checked, not the connected state, because a connection that is still wanted
        // could come back later.
        Assert.Equal((true, false, false), (IsBroken, Facade.Main.IsWanted, Facade.Combat.IsWanted));
    }

    /// <summary>The battle closes it, and it fails then.</summary>
    sealed class BrokenWindow : BasePresenter<LoadView>
    {
        public override UILayerEnum Layer => UILayerEnum.Load;
        protected override string Key => settings.load;
        /// <summary>
        /// Opening works as usual; the exception reaches whatever code hides the window.
        /// </summary>
        protected override void OnHide() => throw new InvalidOperationException("broken");
    }

    /// <summary>
    /// Needs a folder without a player in it. The caller disposes the game, while the match is the
    /// server's object and lets a test act behind the client's back.
    /// </summary>
    HeadlessGame EnterMatch(out Match match)
    {
        var game = SignedIn.EnterMenu(folder);
        game.Click("startButton");
        game.Run(15);
        Assert.True(IsInMatch);
        match = game.Server!.Get<Matches>().Of(Service.PlayerId)!;
        return game;
    }

    /// <summary>
    /// Returns after the frame in which the log wrote exactly this line, or fails after 300 frames,
    /// so a changed log text can't let a test act at the wrong moment.
    /// </summary>
    static void RestartUntil(HeadlessGame game, string moment)
    {
        bool hasCome = false;
        void Hear(string line, string stackTrace, ConsoleLineKind kind) => hasCome |= line == moment;
        // Subscribed before the restart, because the line may be written during the call itself.
        EngineConsole.Received += Hear;
        TheGame.GetClass<GlobalStateController>().Restart();
        for (int frame = 0; frame < 300 && !hasCome; frame++) game.Run();
        EngineConsole.Received -= Hear;
        Assert.True(hasCome);
    }

    static OnMatchCreatedCommand.Backend Lobby(int number) => new() { host = "server.local", id = $"lobby-{number}" };

    /// <summary>
    /// Sends through the server's connection to the player, in a turn of the server, whereas
    /// SimulateCommand hands a command straight to the client.
    /// </summary>
    static void Push(HeadlessGame game, IData command)
    {
        var client = game.Server!.Get<Clients>().Find(Service.PlayerId)!;
        game.Server.Get<Turns>().Run(() => client.Send(command));
    }
}
