/*
 * Tests that a survival battle can be paused, left, cut off by a killed server or client, and
 * resumed at the same point. Each test starts a match through Begin, which also sets the player
 * field that later sign-ins replace. Battle and player.Siege follow the match entered last, so a
 * test keeps the earlier Siege in a local variable, resumes, and compares the two through StateOf.
 * The last two tests turn to the save itself: how long it lives and what becomes of one that
 * cannot be replayed.
 */
using Halden.Cards.Rewards;
using Halden.Match.Commands;
using Halden.Pve;
using Server.Combat;
using Server.Combat.Bot;
using Server.Combat.Modes;
using Server.Host;
using Server.Matches;
using Server.Survival;

namespace Tests;

/// <summary>Pausing, leaving and coming back.</summary>
public class SavedMatchTests
{
    /// <summary>
    /// Set by Begin and replaced by a new Survivor wherever a test signs in again; local functions
    /// and Battle therefore see the newest one.
    /// </summary>
    Survivor player = null!;

    /// <summary>
    /// Looked up at each use: after Resume this is the new battle, while a Siege kept from before
    /// still holds the old one.
    /// </summary>
    Battle Battle => player.Siege.Battle;

    /// <summary>A server on which the player has just started the first region.</summary>
    Joined Begin()
    {
        var game = new Joined();
        player = Survivor.Qualified(game);
        player.Start();
        return game;
    }

    /// <summary>All that a player could tell two battles apart by.</summary>
    static string[] StateOf(Siege siege) =>
    [
        $"step {siege.Battle.Steps}, mana {siege.Player.Mana}, bonus {siege.Player.BonusCard}, fog {siege.RevealedCells.Count}",
        string.Join(' ', siege.Player.Hand.All),
        .. siege.Battle.Sides.SelectMany(side => side.Entities).Concat(siege.Battle.NeutralTowers)
            .Select(entity => $"{entity} of {entity.PlayerId} at {entity.Position} with {entity.Health}")
    ];

    /// <summary>
    /// A new Defender is built at each call, so it carries no plans over from an earlier battle.
    /// Think may find no card to play; the tests call this only where one is expected, and Play
    /// would fail on null.
    /// </summary>
    PlayedCard AnyCard() => new Defender(player.Siege, DefenderStyle.Home, new(1)).Think()!;

    [Fact]
    public void A_pause_stops_the_start_delay_and_the_battle_and_refuses_cards()
    {
        using var game = Begin();
        player.Send(new PauseCommand());
        int steps = Battle.Steps;
        // A minute is far longer than the start delay, so a delay that ran on during the pause
        // would show up as battle steps.
        game.Run(60);
        Assert.Equal(steps, Battle.Steps);
        player.Send(new UnpauseCommand());
        // Eight seconds outlast the start delay of about seven, so that the refusal below comes
        // from the pause and not from the delay.
        game.Run(8);

        player.Send(new PauseCommand());
        Assert.False(player.Play(AnyCard()));
        player.Send(new UnpauseCommand());
        Assert.True(player.Play(AnyCard()));
    }

    [Fact]
    public void A_match_that_was_left_goes_on_as_it_stood_after_another_match()
    {
        using var game = Begin();
        // The save has to carry a bonus card and, after the loop below, at least one pawn under
        // way; the checks on the snapshot and on the routes need both.
        player.PlayUntil(() => player.Siege.Player.BonusCard != null);
        while (Battle.Sides.All(side => side.Pawns.TrueForAll(pawn => pawn.Route == null))) game.Run(1);
        player.Send(new PauseCommand());
        var left = player.Siege;
        player.Heard.Clear();
        player.Leave();
        // Heard was cleared just before leaving, so Frozen is the one message that the leaving
        // itself brings.
        Assert.Equal(MatchResultEnum.Frozen, Assert.IsType<OnPveMatchDestroyCommand>(Assert.Single(player.Heard)).result);
        var saved = player.Sync().notFinishedMatch!;
        Assert.Equal((left.SecondsHeld, left.ExploredPercent), (saved.inGameTime, saved.exploredPercent));
        Assert.Equal(left.Player.BonusCard, Assert.Single(saved.defeatedCamps).cardId.Value);

        // A practice match comes in between, so the resumed battle must come from the save and not
        // from whatever match the player had last.
        player.Send(new StartPracticeCommand { usedDeck = "0" });
        var practice = player.Last<OnPracticeStartCommand>().data;
        player.Connect(practice.backend, practice.matchKey);
        player.GetReady(practice.matchKey);
        player.Leave();

        player.Resume();
        Assert.Equal(StateOf(left), StateOf(player.Siege));
        var start = player.Last<OnMatchStartCommand>();
        var snapshot = start.savedMatchData!;
        // The client's time leaves out the seven seconds before the start: a battle at 67 seconds
        // is told as 60. The last argument is the number of decimals compared.
        Assert.Equal(left.Battle.Now - 7, start.inGameTime, 3);
        Assert.Equal((left.Player.BonusCard, left.RevealedCells.Count), (snapshot.bonusCardSourceId.Value, snapshot.unFoggedTiles.Length));
        Assert.All(snapshot.pawns.Values, pawn => Assert.NotEqual(default, pawn.parentId));
        Assert.All(snapshot.towers.Values.Where(tower => tower.sourceId.Value == "spring"), spring => Assert.Equal(0, spring.factionIndex));
        // Compared as sequences: each owned neutral tower is announced once, in the battle's
        // order, and one without an owner is not announced.
        Assert.Equal(
            left.Battle.NeutralTowers.Where(spring => spring.Owner != null).Select(spring => (spring.EntityId, spring.ParentId)),
            player.Heard.OfType<OnEntityCaptureCommand>().Select(capture => (capture.entityId, capture.parentId)));

        // The client plays its intro: nothing moves, and a refused bonus card is named again.
        Assert.False(player.Play(AnyCard()));
        Assert.Equal(left.Player.BonusCard, player.Last<OnBonusCardCommand>().cardId.Value);
        game.Run(6.5);
        Assert.Equal(left.Battle.Steps, Battle.Steps);
        // Routes are held back while the battle stands still, both in the start message and as
        // messages of their own.
        Assert.Empty(start.routes.Concat<object>(player.Heard.OfType<OnEntitySetRouteCommand>()));
        game.Run(.4);
        var walking = left.Battle.Sides.SelectMany(side => side.Pawns).Where(pawn => pawn.Route != null).Select(pawn => pawn.EntityId).ToList();
        Assert.NotEmpty(walking);
        // Checks one direction only: each pawn that was walking in the old battle gets its route,
        // while routes of further pawns do no harm.
        Assert.Empty(walking.Except(player.Heard.OfType<OnEntitySetRouteCommand>().Select(route => route.entityId)));

        // The second save must fit a battle that was resumed in between.
        int mana = player.Siege.Player.Mana;
        Assert.True(player.Play(AnyCard()));
        Assert.True(player.Siege.Player.Mana >= mana);
        // The left battle stands still, so this plays the resumed one for 20 more seconds before
        // the second save.
        player.PlayUntil(() => Battle.Now > left.Battle.Now + 20);
        left = player.Siege;
        player.Leave();
        player.Resume();
        Assert.Equal(StateOf(left), StateOf(player.Siege));
    }

    [Fact]
    public void A_killed_server_loses_no_card_and_at_most_two_seconds()
    {
        using var game = Begin();
        player.PlayUntil(() => player.Siege.Player.Towers.Count == 6);
        // Moves the kill away from the moment of the last card, so that there may be steps which
        // the save does not hold yet.
        game.Run(1.5);
        var lost = player.Siege;
        game.KillServer();

        player = new(game);
        // The unfinished match is told at the sign-in itself; the test does not ask for it.
        Assert.Equal("lawn", player.Last<OnSyncPveCommand>().notFinishedMatch!.regionId);
        player.Resume();
        // Twenty steps are the two seconds of the test's name. The lower bound matters too: a
        // resumed battle that was ahead could not be stepped level with the lost one.
        Assert.InRange(lost.Battle.Steps - Battle.Steps, 0, 20);
        while (Battle.Steps < lost.Battle.Steps) Battle.Step();
        // Bare steps without a single new card lead to the same state, so no played card is
        // missing from the save.
        Assert.Equal(StateOf(lost), StateOf(player.Siege));
    }

    [Theory, InlineData(0), InlineData(10)]
    public void A_killed_client_comes_back_to_the_moment_of_the_cut(double secondsAway)
    {
        using var game = Begin();
        game.Run(30);
        // Kept as text because the Siege may live on after the cut; a text stays at this moment.
        string[] state = StateOf(player.Siege);
        game.KillClients();
        game.Run(secondsAway);
        // After 0 seconds the match is still running on the server, after 10 it is gone. The two
        // cases thus come back to a live match and to a saved one.
        Assert.Equal(secondsAway < 5, game.Server.Get<Matches>().AnyIsRunning);

        player = new(game);
        Assert.DoesNotContain(player.Heard, message => message is OnSyncPvpCommand or OnPveMatchDestroyCommand or OnFindMatchCanceled);
        player.Resume();
        Assert.Equal(state, StateOf(player.Siege));
    }

    [Fact]
    public void The_lifetime_of_a_save_runs_only_while_it_is_not_played()
    {
        using var game = Begin();
        long SecondsLeft() => player.Sync().notFinishedMatch!.endTime - game.GetUtcNow().ToUnixTimeSeconds();

        player.Leave();
        game.Pass(TimeSpan.FromHours(23));
        player = new(game);
        player.Resume();
        game.Run(40);
        player.Leave();
        // Of 24 hours 23 have passed, which leaves 3600 seconds. Had the 40 seconds of play
        // counted, about 3560 would be left.
        Assert.InRange(SecondsLeft(), 3595, 3600);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_save_that_this_game_can_not_play_again_runs_out_and_is_claimed(bool isOtherVersion)
    {
        using var game = Begin();
        game.Run(10);
        player.Leave();
        var saves = game.Server.Get<SavedMatchStore>();
        // One case changes the save's digest and the form of its recording; the other keeps both
        // and adds a card to the recording.
        if (isOtherVersion) game.Server.Get<Database>().Execute("update saved_matches set digest = 'another', recording = '[\"in another form\"]'");
        else saves.Add(player.Id, new(90, new("rocket", new(0, 0))));

        // Sent directly, since Resume expects the match to start.
        player.Send(new ResumePvECommand());
        Assert.Single(player.Heard.OfType<OnFindMatchCanceled>());
        var saved = player.Sync().notFinishedMatch!;
        // The failed resume ends the save at once instead of leaving it for the rest of its day,
        // and only so can it be claimed below.
        Assert.True(saved.endTime <= game.GetUtcNow().ToUnixTimeSeconds());
        Assert.True(player.Ask(new GetPveRewardsCommand { matchKey = saved.matchKey }));
    }
}
