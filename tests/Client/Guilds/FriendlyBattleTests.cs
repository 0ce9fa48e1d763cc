/*
 * Plays friendly battles between the game under test and a guild mate who is driven by commands.
 * An invitation is made either on the page, through Invite, or by the mate's
 * GuildCreateMatchCommand, and is then accepted, cancelled, refused or abandoned. While the player
 * waits he is not in the main menu state and his page is blocked; most tests therefore finish with
 * AssertFree, which checks that nothing of the wait is left. Time passes in seconds through Run,
 * so its numbers have to fit the time limits under test.
 */
using Engine;
using Halden.App.States;
using Halden.Guilds;
using Halden.Guilds.Commands;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Ui.Main;
using Halden.Ui.Oops;
using Server.Guilds;
using Server.Host;

namespace Tests;

public sealed class FriendlyBattleTests
{
    /// <summary>
    /// The chat line of an open invitation. It has to match the shown text word for word, or the
    /// check in AssertFree that it is gone would pass for nothing.
    /// </summary>
    const string invitation = "Who wants a friendly battle?";

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_friendly_battle_changes_nothing_and_leaves_the_chat_whole(bool isInviter)
    {
        using var table = new GuildTable();
        var game = table.Game;
        var mate = table.JoinGuildOf("Oswin");
        // Both directions end in the same battle: either the mate answers the player's invitation
        // by its key, or the player clicks the button on the mate's line.
        if (isInviter)
        {
            Invite(table);
            mate.Send(new GuildJoinMatchCommand { matchKey = mate.LastInvitation });
        }
        else
        {
            mate.Ask(new GuildCreateMatchCommand());
            game.Run(.5);
            table.Click("actionButton");
        }
        mate.Follow();
        // The match key comes with OnMatchCreatedCommand, so the mate can get ready only after the
        // acceptance has made the match.
        mate.GetReady(mate.Last<OnMatchCreatedCommand>().data.matchKey);
        game.Run(10);
        Assert.True(game.Get<GameService>().IsValidGame);
        // Sent while the player is in battle, to see that the chat he comes back to has not missed
        // it.
        mate.Send(new SendToGuildChatCommand { message = "gg" });
        mate.GiveUp();
        game.Run(15);

        Assert.Equal("Dawn Watch", game.Read("playerContainer/guild"));
        Assert.Equal("Dawn Watch", game.Read("enemyContainer/guild"));
        game.Click("leaveGameButton");
        game.Run(3);
        table.OpenPage();
        // Past the first line only "gg" may stand here: the message from the battle has arrived
        // and the invitation has gone.
        Assert.Equal(["gg"], table.Chat[1..]);
        // The mate has just given up, so a battle that counted would show in the ratings and in
        // the wins.
        Assert.Equal((1200, 1), (game.Players().Get(game.Self()).Rating, game.Players().Get(game.Self()).Wins));
        Assert.Equal(600, game.Players().Get(mate.Id).Rating);
        AssertFree(table);
    }

    [Fact]
    public void The_inviter_waits_on_his_page_until_his_own_invitation_ends()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var mate = table.JoinGuildOf("Oswin");
        Invite(table);
        // The mate opens and withdraws an invitation of his own while the player's is still open.
        // If the page took any cancel for its own, the player would be free too early.
        mate.Ask(new GuildCreateMatchCommand());
        mate.Send(new GuildCancelMatchCommand());
        game.Run(1);
        Assert.False(game.Get<GlobalStateController>().IsInMainMenu);
        // The blocker reaches to the edge of the guild tab, within half a unit.
        Assert.Equal(game.See("tab_guilds").Rect.Corner(0).X, game.See("guildBlocker").Rect.Corner(2).X, .5);

        table.Click("actionButton");
        AssertFree(table);
    }

    [Fact]
    public void A_restart_after_a_failure_ends_the_wait()
    {
        using var table = new GuildTable();
        table.JoinGuildOf("Oswin");
        Invite(table);
        // The failure window is called up directly, in place of a real failure, while the
        // invitation is still open.
        table.Game.Await(table.Game.Get<OopsPresenter>().TryShowWindow(default, "broken", "test", "test", default));
        table.Game.Restart();
        table.OpenPage();
        // The settings can be reached only if the restart has not carried the wait over.
        table.Click("hamburgerButton", "settingsButton");
        Assert.True(table.Game.Has("SettingsView"));
    }

    [Fact]
    public void An_inviter_who_leaves_the_guild_waits_no_longer()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin");
        Invite(table);
        // On a slow line he has opened the guild's window before the invitation locked its button.
        game.Await(game.Get<GuildController>().LeaveGuild(default));
        game.Run(1);

        // He has cancelled nothing; leaving the guild alone must end the wait.
        Assert.True(game.Get<GlobalStateController>().IsInMainMenu);
        table.Click("tab_home");
    }

    [Fact]
    public void The_invitation_of_a_killed_game_goes()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var mate = table.JoinGuildOf("Oswin");
        mate.Ask(new GuildCreateMatchCommand());
        Assert.Contains(invitation, table.Chat);
        // The mate sends no cancel, so the line can go only because his game is gone.
        mate.Vanish();
        game.Run(1);
        AssertFree(table);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_inviter_who_goes_after_the_acceptance_holds_nobody(bool isKilled)
    {
        using var table = new GuildTable();
        var game = table.Game;
        var mate = table.JoinGuildOf("Oswin");
        mate.Ask(new GuildCreateMatchCommand());
        game.Run(.5);
        table.Click("actionButton");
        // A killed game leaves a battle that begins with its opponent marked as disconnected; one
        // that quits is not checked for that. Either way the battle must be over within the next
        // thirty seconds, or there would be no button to leave it.
        if (isKilled)
        {
            mate.Vanish();
            game.Run(8);
            Assert.True(game.Get<GameService>().CurrentGame is { IsValid: true, OpponentDisconnected: true });
        }
        else mate.Quit();
        game.Run(30);

        game.Click("leaveGameButton");
        game.Run(3);
        table.OpenPage();
        AssertFree(table);
    }

    [Fact]
    public void A_fighter_who_comes_late_joins_the_battle_that_began_without_him()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var mate = table.JoinGuildOf("Oswin");
        mate.Ask(new GuildCreateMatchCommand());
        game.Run(.5);
        table.Click("actionButton");
        // He vanishes right after the acceptance and before he has reported ready, yet the battle
        // has to begin.
        mate.Vanish();
        game.Run(8);
        Assert.True(game.Get<GameService>().CurrentGame is { IsValid: true, OpponentDisconnected: true });

        mate.Return();
        mate.Follow();
        // The start he hears on his return must carry the saved match, as he joins a battle that
        // is already running.
        Assert.NotNull(mate.Last<OnMatchStartCommand>().savedMatchData);
        mate.GetReady(mate.Last<OnMatchCreatedCommand>().data.matchKey);
        Assert.Single(mate.Heard.OfType<OnServerReadyCommand>());
        game.Run(30);
        Assert.True(game.Get<GameService>().CurrentGame is { IsValid: true, OpponentDisconnected: false });
        // After such a span an opponent who stays away has lost his battle, as the test before
        // shows. No result here means that the return was counted.
        Assert.Null(game.Match()!.Battle.Result);
    }

    [Fact]
    public void Who_accepts_too_late_is_told()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var mate = table.JoinGuildOf("Oswin");
        mate.Ask(new GuildCreateMatchCommand());
        game.Run(.5);
        // The cancel is on its way when he clicks.
        game.Server!.Get<Turns>().Run(() => game.Server.Get<FriendlyBattles>().Withdraw(mate.Id));
        // The button is pressed directly, before the game has run on and heard of the withdrawal,
        // so the acceptance goes out for an invitation that the server no longer has.
        game.See("actionButton").Get<Button>()!.Click();
        game.Run(1);

        Assert.Equal("This invitation is no longer open", game.Hint());
        AssertFree(table);
    }

    [Fact]
    public void Who_accepts_and_hears_nothing_gives_up_after_thirty_seconds()
    {
        using var table = new GuildTable();
        var game = table.Game;
        var mate = table.JoinGuildOf("Oswin");
        mate.Ask(new GuildCreateMatchCommand());
        game.Run(.5);
        // The answer goes astray.
        game.Get<QvCommandServer>().UnregisterHandler<OnGuildMatchCanceledCommand>(() => { });
        // An empty handler takes the place of the real one: the cancel still arrives but changes
        // nothing, so only the time limit can end the wait.
        game.Get<QvCommandServer>().RegisterHandler<OnGuildMatchCanceledCommand>(() => { });
        mate.Send(new GuildCancelMatchCommand());
        game.Click("actionButton");

        // 29 seconds in he still waits, and at 31 he has given up, which encloses the limit of
        // thirty.
        game.Run(29);
        Assert.False(game.Get<GlobalStateController>().IsInMainMenu);
        game.Run(2);
        Assert.Equal("This invitation is no longer open", game.Hint());
        AssertFree(table);
    }

    [Fact]
    public void An_overdue_invitation_has_no_time_left()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin");
        // The timestamp lies so far back that the time left would be negative; the label must stop
        // at zero.
        game.Get<QvCommandServer>().SimulateCommand<OnReceiveChatMessageCommand>(
            """{"type": "guild_create_match", "id": 70, "timestamp": 5, "sender_id": 7001, "match_key": "old"}""");
        game.Run(1);
        Assert.Equal("Open for 0s", game.Read("expireTimeLabel"));
    }

    [Fact]
    public void A_refused_invitation_leaves_the_button_alive()
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin");
        game.ExpectErrors("The player is in no guild", "Error! What to do?");
        // Only the server's store forgets the player. His page still shows the guild and its
        // button, so the invitation goes out and is refused.
        game.Server!.Get<GuildStore>().RemoveMember(game.Self());
        Invite(table);
        AssertFree(table);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_turns_the_page_before_his_invitation_is_posted_waits_or_is_free(bool seeksDuel)
    {
        using var table = new GuildTable();
        var game = table.Game;
        table.JoinGuildOf("Oswin");
        // The answer takes four seconds, so the player has turned the page before his invitation
        // is posted. The run of five seconds below outlasts it.
        game.RoundTrip = 4;
        Invite(table);
        table.Click("tab_home");
        if (seeksDuel) table.Click("HomeView/startButton");
        game.Run(5);

        // Without a duel the posted invitation brings him back to the guild tab, where he cancels
        // it. If he is seeking a duel he stays with the search, and ending that must leave no
        // invitation behind.
        if (seeksDuel)
        {
            game.ExpectErrors("Unhandled message: xclient.find.enemy", "Unhandled message: xclient.match.abort"); // They come after the cancel.
            game.Click("FindMatchView/cancelButton");
        }
        else
        {
            Assert.True(game.Get<MainPresenter>().IsGuildTab);
            game.Click("actionButton");
        }
        game.Run(5);
        AssertFree(table);
    }

    [Fact]
    public void The_late_end_of_one_invitation_lets_nobody_invite_twice()
    {
        using var table = new GuildTable();
        table.JoinGuildOf("Oswin");
        Invite(table);
        // With a slow line the cancel of the first invitation is still under way when the second
        // is made.
        table.Game.RoundTrip = 2;
        table.Click("actionButton");
        Invite(table);
        table.Game.Run(.6);
        // If the end of the first were taken for that of the second, the button would be alive
        // again here and a third invitation could go out.
        Assert.False(table.Game.See("matchButton").Get<Button>()!.IsInteractable);
        table.Game.Run(3);
        table.Click("actionButton");
        table.Game.Run(3);
        AssertFree(table);
    }

    static void Invite(GuildTable table) => table.Click("matchButton", "ConfirmPopupView/confirmButton");

    /// <summary>
    /// Needs the guild page to be open, because matchButton is looked up there; after a battle
    /// OpenPage has to come first. The state, the blocker, the button and the chat line are checked
    /// one by one, since each could be left behind alone.
    /// </summary>
    static void AssertFree(GuildTable table)
    {
        var game = table.Game;
        Assert.True(game.Get<GlobalStateController>().IsInMainMenu);
        Assert.False(game.Has("guildBlocker"));
        Assert.True(game.See("matchButton").Get<Button>()!.IsInteractable);
        Assert.DoesNotContain(invitation, table.Chat);
    }
}
