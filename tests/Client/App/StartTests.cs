/*
 * Starts the game together with its server and follows it to the menu, through faults set on the
 * way: outages, refused sign-ins, version limits and restarts at bad moments. Start and SignIn
 * bring a new player in, and IsInMenu is the goal of most tests; OopsPresenter tells whether the
 * fatal window stands in the way. A fault must be removed before the click on restartButton that
 * is meant to succeed. Two games on the same folder have to follow one another, with the first
 * disposed before the second begins.
 */
using System.Runtime.CompilerServices;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Services.Audio;
using Halden.Shops.SlotMachine;
using Halden.Ui.Main;
using Halden.Ui.Oops;
using Newtonsoft.Json.Linq;
using Quillfen.Network.Connection;
using Quillfen.Network.Http;
using Quillfen.Stratum.Logging;
using Server.Host;

namespace Tests;

/// <summary>The whole game from its start, with the local server on the same clock.</summary>
public sealed class StartTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("start");

    public void Dispose() => folder.Delete(recursive: true);

    HeadlessGame Start()
    {
        // Both paths stay the same within a test, so a second start finds the player's files and
        // the server's data of the first.
        var game = new HeadlessGame(player: new(Path.Combine(folder.FullName, "player")), server: Path.Combine(folder.FullName, "server"));
        game.App.Begin();
        game.Run(1);
        return game;
    }

    /// <summary>The first answers of a new player.</summary>
    static void SignIn(HeadlessGame game)
    {
        game.Click("neutralButton");
        game.Run(1);
        game.Click("guestLogin");
        game.Run(5);
    }

    /// <summary>
    /// The home tab alone is not enough, since it may show while the connection is down.
    /// </summary>
    static bool IsInMenu() => TheGame.GetClass<MainPresenter>().IsTab(MainScrollTabEnum.Home) && TheGame.GetClass<QvServerFacade>().IsMainConnected;

    [Fact]
    public void A_new_player_comes_to_the_menu_and_finds_himself_at_the_next_start()
    {
        using (var game = Start())
        {
            SignIn(game);
            Assert.True(IsInMenu());
            Assert.True(TheGame.GetClass<DeckService>().GetActiveDeck().IsValid());
            Assert.Equal(Balance.Of("slots.jackpot.starts_at"), TheGame.GetClass<SlotsController>().CurrentJackpotValue);

            game.Click("HomeView/card_Tower Model relay");
            game.Run(.5);
            Assert.Equal("Winding Post", game.See("CardPopupView/titleLabel").Get<Text>()!.Value);
            game.App.Keyboard.Edit(EditCommand.Escape);

            game.Click("hamburgerButton");
            game.Click("settingsButton");
            game.Run(.5);
            game.Click("musicToggle");
            game.Click("Русский");
            // Labels already on the screen have to change with the language, and so do the deck's
            // name and the level.
            Assert.Equal("Главная", game.See("tab_home/Text").Get<Text>()!.Value);
            Assert.Equal("Моя колода", game.See("deckNameLabel").Get<Text>()!.Value);
            Assert.Equal("Уровень 1", game.See("HomeView/activeDeckView/levelLabel").Get<Text>()!.Value);
        }
        using (var game = Start())
        {
            // No SignIn here: the stored player must get in without a question, with his language
            // and with the music switched off.
            game.Run(5);
            Assert.True(IsInMenu());
            Assert.Equal(1, TheGame.GetClass<UserController>().Level);
            Assert.False(TheGame.GetClass<AudioController>().EnableMusic);
            Assert.Equal("Главная", game.See("tab_home/Text").Get<Text>()!.Value);
        }
    }

    [Fact]
    public void Whenever_the_server_is_gone_the_fatal_window_leads_back_to_the_menu()
    {
        // Start would begin at once, but this game has to be offline before Begin.
        using var game = new HeadlessGame(player: new(Path.Combine(folder.FullName, "player")), server: Path.Combine(folder.FullName, "server"));
        game.ExpectErrors("Nobody is there", "Connect to kinlay failed", "Connected to main server f", "Reconnect to main server fatal failed");
        var oops = TheGame.GetClass<OopsPresenter>();
        game.IsOffline = true;
        game.App.Begin();
        game.Run(5);
        Assert.Equal("Connection lost", game.See("titleLabel").Get<Text>()!.Value);
        game.IsOffline = false;
        game.Click("restartButton");
        game.Run(1);
        // It takes the connection, and never says that it is ready.
        game.IsServerAsleep = true;
        SignIn(game);
        game.RunUntil(() => oops.IsShown);
        game.Run(5);
        game.IsServerAsleep = false;
        game.Click("restartButton");
        // A cut while the settings are still under way, which no start has loaded yet.
        game.RunUntil(() => TheGame.GetClass<QvServerFacade>().IsMainConnected);
        game.IsOffline = true;
        game.IsOffline = false;
        game.Run(5);
        Assert.True(IsInMenu());

        // A short break is no matter for the player.
        Assert.Equal(["started", "fail", "success"], Outlive(seconds: 2));
        Assert.True(IsInMenu() && !oops.IsShown);

        // An outage of 60 seconds outlasts the attempts to reconnect, where one of 2 did not.
        Assert.Equal(["started", "fail", "fail_fatal"], Outlive(seconds: 60));
        // Offline again under the fatal window, so that the first restart fails and only the
        // second, with the line back, reaches the menu.
        game.IsOffline = true;
        Assert.True(oops.IsShown);
        game.Click("restartButton");
        game.Run(10);
        Assert.True(oops.IsShown);
        game.IsOffline = false;
        game.Click("restartButton");
        game.Run(5);
        Assert.True(IsInMenu() && !oops.IsShown);

        // Gives what the statistics hear of an outage.
        IEnumerable<string> Outlive(double seconds)
        {
            const string step = "Event send: reconnect_main_";
            var steps = new List<string>();
            EngineConsole.Received += Hear;
            game.IsOffline = true;
            game.Run(seconds);
            game.IsOffline = false;
            game.Run(5);
            EngineConsole.Received -= Hear;
            // Repeated attempts log the same step again; Distinct keeps the first of each, so the
            // list shows the order and not the number of tries.
            return steps.Distinct();

            void Hear(string text, string stackTrace, ConsoleLineKind kind)
            {
                if (text.StartsWith(step)) steps.Add(text[step.Length..]);
            }
        }
    }

    [Theory]
    [InlineData("client_min_version", false)]
    [InlineData("client_last_version", true)]
    public void A_program_that_is_too_old_stays_outside_and_one_that_is_not_the_newest_may_go_on(string limit, bool mayGoOn)
    {
        using var game = Start();
        // Only the answer to the sign-in is changed: the server gives its own, and a limit of 99.0
        // is put above the version of this program. Null leaves other requests alone.
        game.Link.Trouble = request =>
        {
            if (request.Uri.AbsolutePath != "/v3/auth") return null;
            var answer = JObject.Parse(game.Server!.Answer(request).Body!.AsText());
            answer["project"]![limit] = "99.0";
            return new(request, 200, HttpBody.Json($"{answer}"));
        };
        SignIn(game);
        Assert.True(game.Has("HardUpdateView") && !game.Has("MainView"));
        // Below the minimum there is no way past the window; below the newest version laterButton
        // leads on.
        Assert.Equal(mayGoOn, game.Has("laterButton"));
        if (!mayGoOn) return;
        game.Click("laterButton");
        game.Run(5);
        Assert.True(IsInMenu());
    }

    [Fact]
    public void A_sign_in_that_the_server_refuses_leads_to_the_fatal_window_and_on()
    {
        using var game = Start();
        game.ExpectErrors("Error message received");
        game.ExpectException("The server has refused the sign-in");
        var oops = TheGame.GetClass<OopsPresenter>();
        // The failure is wanted here, so the server's report of it is dropped. Renaming the table
        // makes the sign-in fail but keeps the rows, and the name is given back below for the last
        // restart.
        game.Server!.Failed = _ => { };
        game.Server.Get<Database>().Execute("alter table decks rename to lost_decks");
        SignIn(game);
        Assert.True(oops.IsShown);
        game.Click("restartButton");
        game.Run(5);
        Assert.True(oops.IsShown);

        game.Server.Get<Database>().Execute("alter table lost_decks rename to decks");
        game.Click("restartButton");
        game.Run(5);
        Assert.True(IsInMenu() && !oops.IsShown);
    }

    [Fact]
    public void A_connection_that_cannot_be_ended_leads_to_the_fatal_window_and_on()
    {
        using var game = SignedIn.EnterMenu(folder);
        // Throws while the restart is closing the main connection. It has to come off before
        // restartButton is clicked, or the next closing would fail in the same way.
        TheGame.GetClass<QvServerFacade>().Main.OnStateChanged += Break;
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Fail(() => Assert.Throws<AggregateException>(() => game.Run(5)));
        Assert.True(TheGame.GetClass<OopsPresenter>().IsShown);
        TheGame.GetClass<QvServerFacade>().Main.OnStateChanged -= Break;
        game.Click("restartButton");
        game.Run(5);
        Assert.True(IsInMenu() && !TheGame.GetClass<OopsPresenter>().IsShown);

        static void Break(SystemConnectionState state)
        {
            if (state == SystemConnectionState.Disconnecting) throw new IOException("broken");
        }
    }

    [Fact]
    public void A_restart_while_the_services_load_is_no_failure_of_theirs()
    {
        using var game = SignedIn.EnterMenu(folder);
        var states = game.Get<GlobalStateController>();
        var steps = new List<string>();
        EngineConsole.Received += Hear;
        states.Restart();
        game.Run(8);
        EngineConsole.Received -= Hear;

        Assert.Equal(["services_start", "services_start", "services_success"], steps);
        Assert.True(IsInMenu());

        void Hear(string text, string stackTrace, ConsoleLineKind kind)
        {
            if (!text.StartsWith("Event send: services_")) return;
            steps.Add(text["Event send: ".Length..]);
            // Restarts from inside the first services_start, when loading has just begun. The
            // count keeps it to one; without it each start would set off another restart. A step
            // for a failure would show up in the list.
            if (steps.Count == 1) states.Restart();
        }
    }

    [Fact]
    public void A_log_file_begins_anew()
    {
        string path = Path.Combine(folder.FullName, "log");
        // Longer than the new log, so leftovers would show if the file were written over and not
        // emptied first.
        File.WriteAllText(path, new string('x', 9999));
        using (var game = new HeadlessGame())
        {
            TheGame.GetClass<LogController>().CreateLogWriter(path);
            EngineConsole.Log("Hello");
        }
        Assert.StartsWith("[01/01/2026 00:00:00] L Hello\n", File.ReadAllText(path));
        Assert.DoesNotContain("x", File.ReadAllText(path));
    }

    [Fact]
    public void A_restart_leaves_no_window_behind()
    {
        using var game = Start();
        SignIn(game);
        var old = Restart();
        GC.Collect();
        Assert.True(IsInMenu() && !old.IsAlive);

        // Kept out of line so that no reference to the old window lingers in the caller's frame,
        // which could keep it alive through GC.Collect.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Restart()
        {
            var menu = new WeakReference(game.See("MainView"));
            TheGame.GetClass<GlobalStateController>().Restart();
            game.Run(4);
            return menu;
        }
    }
}
