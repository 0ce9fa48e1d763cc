/*
 * Tests which regions a player may enter, what a finished or expired match pays, and how claims
 * behave when the clock is wrong. Most tests take a Survivor from Qualified, play or idle through
 * a match, and compare the messages he heard with the stores on the server. Coins and Rewards turn
 * wallets and reward lists into values that compare easily, and Reach writes progress straight
 * into the store where playing for it would take too long. A new Survivor on the same game is the
 * same player signing in again, which the tests need after a server was killed or much time has
 * passed.
 */
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Match.Commands;
using Halden.Pve;
using Halden.Services.Ads;
using Halden.Shops.SlotMachine;
using Quillfen.Stratum.Data;
using Server.Content;
using Server.Players;
using Server.Survival;

namespace Tests;

/// <summary>Regions, results and claims.</summary>
public class SurvivalTests
{
    /// <summary>
    /// Gives one text for each item, such as "pve_match_win soft 200". Anything but currency
    /// becomes "card", so the tests fix the number of cards but not which card it is.
    /// </summary>
    static string[] Rewards(IEnumerable<ItemData> items) =>
        [.. items.Select(item => $"{item.source} {(item.type == RewardTypeEnum.Currency ? item.item : "card")} {item.count}")];

    static long Coins(Joined game, Survivor player) => game.Server.Get<WalletStore>().Count(player.Id, CurrencyTypeEnum.Soft);

    /// <summary>
    /// Replaces the whole Best score of one region and keeps the rest of its progress. Single
    /// throws unless the store holds exactly one entry for the region.
    /// </summary>
    static void Reach(Joined game, Survivor player, string region, SiegeScore best)
    {
        var store = game.Server.Get<RegionStore>();
        player.Sync();
        store.Save(player.Id, store.All(player.Id).Single(progress => progress.RegionId == region) with { Best = best });
    }

    [Fact]
    public void A_start_that_is_refused_is_aborted()
    {
        using var game = new Joined();
        var player = new Survivor(game);
        // The local function uses the variable player, so after the new sign-in below it speaks
        // for the qualified one. Clearing Heard first proves that the refusal is the sole answer.
        void Aborts(IData start)
        {
            player.Heard.Clear();
            player.Send(start);
            Assert.IsType<OnFindMatchCanceled>(Assert.Single(player.Heard));
        }

        Assert.Empty(player.Last<OnSyncPveCommand>().openedRegions);
        Aborts(new StartPvECommand { usedDeck = "0", region = "lawn" });

        player = Survivor.Qualified(game);
        Assert.Equal(["lawn"], player.Sync().openedRegions);
        // The first three differ in one value each from the start that works, deck "0" in "lawn";
        // the fourth has no saved match to go back to.
        Aborts(new StartPvECommand { usedDeck = "0", region = "pond" });
        Aborts(new StartPvECommand { usedDeck = "0", region = "moon" });
        Aborts(new StartPvECommand { usedDeck = "1", region = "lawn" });
        Aborts(new ResumePvECommand());

        player.Start();
        // A match that is still running cannot be resumed, and once it is left, the save blocks a
        // new start until it is played or claimed.
        Aborts(new ResumePvECommand());
        player.Leave();
        Aborts(new StartPvECommand { usedDeck = "0", region = "lawn" });
    }

    [Fact]
    public void A_held_region_pays_each_goal_once_and_opens_the_next()
    {
        using var game = new Joined();
        var player = Survivor.Qualified(game);
        long coins = Coins(game, player);
        player.Start();
        // PlayUntil tests its condition before it asserts that there is no result, so it can stop
        // at the end of the battle without failing.
        player.PlayUntil(() => player.Siege.Battle.Result != null);
        player.Heard.Clear();
        game.Run(1.2);

        // The order counts: rewards, then the finish, then the end of the match. Routes are left
        // out because pawns may still be sent on their way in between.
        Assert.Equal(
            [typeof(OnApplyRewardCommand), typeof(OnMatchFinishCommand), typeof(OnPveMatchDestroyCommand)],
            player.Heard.Select(message => message.GetType()).Where(type => type != typeof(OnEntitySetRouteCommand)));
        var finish = player.Last<OnMatchFinishCommand>();
        Assert.Equal((player.Id, 300f, 100), (finish.winnerId.Value, finish.inGameTime, finish.unfoggedPercent));
        Assert.Equal(MatchResultEnum.Win, player.Last<OnPveMatchDestroyCommand>().result);
        Assert.Equal(
            [
                "pve_match_win soft 200", "pve_match_win hard 6", "pve_unfog soft 80",
                "fort_defeat card 5", "fort_defeat card 3", "fort_defeat card 5", "pve_ingame_time soft 50"
            ],
            Rewards(player.Last<OnApplyRewardCommand>().items));
        // The soft coins add up to 200 + 80 + 50 = 330.
        Assert.Equal(coins + 330, Coins(game, player));

        var sync = player.Sync();
        var lawn = sync.regions["lawn"].maps[0];
        Assert.Equal((true, 300, 100, 3), (lawn.isCompleted, lawn.bestTime, lawn.exploredPercent, lawn.defeatedCamps.Length));
        Assert.Null(sync.notFinishedMatch);
        // The wait for the next region is 600 seconds; the few below that allow for the time that
        // has passed since the win.
        Assert.InRange(sync.openingRegionsTime["pond"] - game.GetUtcNow().ToUnixTimeSeconds(), 597, 600);
        player.Send(new RequestUserStatCommand { userIds = [player.Id] });
        var stat = player.Last<OnUserStatCommand>().data[0];
        Assert.Equal((3, 1), (stat.pvpStarsTotal, stat.pveCompletedMaps));

        var (region, progress) = game.Server.Get<Regions>().Update(player.Id)[0];
        // Rating the stored best score against the progress that already contains it leaves only
        // the minutes: victory, exploring and camps are paid once, time in each match.
        Assert.Equal(["pve_ingame_time soft 50"], Rewards(game.Server.Get<SurvivalResults>().Earned(region, progress, progress.Best)));

        game.Pass(TimeSpan.FromMinutes(10));
        sync = new Survivor(game).Last<OnSyncPveCommand>();
        Assert.Equal(["lawn", "pond"], sync.openedRegions);
        Assert.Empty(sync.openingRegionsTime);
    }

    [Fact]
    public void An_idle_player_loses_and_is_paid_his_minutes()
    {
        using var game = new Joined();
        var player = Survivor.Qualified(game);
        player.Start();
        // Written while the match is running, so its end must merge the new result with this score
        // and not overwrite the camp.
        Reach(game, player, "lawn", new() { FallenCamps = [player.Siege.Camps[0].Tile] });
        while (!player.Heard.OfType<OnPveMatchDestroyCommand>().Any()) game.Run(1);

        var finish = player.Last<OnMatchFinishCommand>();
        Assert.Equal((Constants.enemy, MatchResultEnum.Lose), (finish.winnerId, player.Last<OnPveMatchDestroyCommand>().result));
        Assert.InRange(finish.inGameTime, 60, 179);
        // The cast comes before the division, so only full minutes count: 119.9 seconds become
        // 119, and 119 / 60 gives 1. The camp from before brings nothing.
        Assert.Equal([$"pve_ingame_time soft {(int)finish.inGameTime / 60 * SurvivalPlayer.CoinsAMinute}"], Rewards(player.Last<OnApplyRewardCommand>().items));
        var sync = player.Sync();
        Assert.Equal(((int)finish.inGameTime, false), (sync.regions["lawn"].maps[0].bestTime, sync.regions["lawn"].isCompleted));
        Assert.Single(sync.regions["lawn"].maps[0].defeatedCamps); // From an earlier match.
        Assert.Empty(sync.openingRegionsTime);
    }

    [Fact]
    public void A_film_takes_most_of_the_wait_away_and_the_new_time_follows_it()
    {
        using var game = new Joined();
        var player = Survivor.Qualified(game);
        player.Send(new ShowSlotsAdCommand());
        // No region is waiting to open yet, so there is nothing that a film could shorten.
        Assert.Equal(OnAdRequestedCommand.NoFilmLeft, player.Last<OnAdRequestedCommand>().requestId);

        // Holding the first region starts the wait of 600 seconds for "pond".
        Reach(game, player, "lawn", new() { IsHeld = true });
        player.Send(new ShowSlotsAdCommand());
        player.Send(new AdShownCommand { requestId = player.Last<OnAdRequestedCommand>().requestId });
        // Of the 600 seconds about 30 are left after the film.
        Assert.InRange(player.Last<OnSyncPveCommand>().openingRegionsTime["pond"] - game.GetUtcNow().ToUnixTimeSeconds(), 29, 30);
        game.Run(29);
        // Start fails if the server refuses, so this shows that the region opens by the shortened
        // time, without another sign-in.
        player.Start("pond");
    }

    [Fact]
    public void A_match_that_has_run_out_is_claimed_once()
    {
        using var game = new Joined();
        var player = Survivor.Qualified(game);
        game.Server.Get<DeckStore>().Save(player.Id, 0, "Ducks first", game.Server.Get<GameContent>().Rules.newPlayer.deck);
        player.Start();
        // After the start delay about 63 of these seconds count, which makes one full minute to be
        // paid.
        game.Run(70);
        player.Leave();
        var saved = player.Sync().notFinishedMatch!;
        var claim = new GetPveRewardsCommand { matchKey = saved.matchKey };
        Assert.Equal([$"pve_ingame_time soft {SurvivalPlayer.CoinsAMinute}"], Rewards(saved.rewards));
        Assert.Equal("Ducks first", saved.deckName);
        // While the save can still be resumed, it cannot be claimed.
        Assert.False(player.Ask(claim));

        // Just beyond the 24 hours that a save lasts: from here on resuming is refused and
        // claiming allowed.
        game.Pass(TimeSpan.FromHours(24.1));
        player = new(game);
        long coins = Coins(game, player);
        player.Send(new ResumePvECommand());
        Assert.Single(player.Heard.OfType<OnFindMatchCanceled>());
        Assert.False(player.Ask(new GetPveRewardsCommand { matchKey = "another" }));

        player.Heard.Clear();
        Assert.True(player.Ask(claim));
        Assert.False(player.Ask(claim));
        Assert.Equal(Rewards(saved.rewards), Rewards(Assert.IsType<OnApplyRewardCommand>(Assert.Single(player.Heard)).items));
        Assert.Equal(coins + SurvivalPlayer.CoinsAMinute, Coins(game, player));
        // A claim also records the match's time as progress in its region, as a finished match
        // does.
        Assert.Equal(saved.inGameTime, player.Sync().regions["lawn"].maps[0].bestTime);
        player.Start();
    }

    /// <param name="hours">By so many the clock is ahead, until the network puts it right.</param>
    [Theory, InlineData(1), InlineData(72)]
    public void A_claimed_match_keeps_nobody_from_another_when_the_clock_is_put_right(int hours)
    {
        using var game = new Joined();
        var player = Survivor.Qualified(game);
        player.Start();
        // Too short for a full minute; this test is about the way being free, not about coins.
        game.Run(2);
        player.Leave();
        game.Pass(TimeSpan.FromHours(23.5));
        // With 23.5 hours passed, even one hour ahead makes the save look expired, although half
        // an hour is really left.
        game.Error = TimeSpan.FromHours(hours);
        game.KillServer();
        player = new(game);
        Assert.True(player.Ask(new GetPveRewardsCommand { matchKey = player.Sync().notFinishedMatch!.matchKey }));
        game.Error = default;
        game.Run(1);
        // By the right clock the claimed save would still have time to run, yet it must not block
        // a new match.
        player.Start();
    }

    [Fact]
    public void A_match_that_was_claimed_while_the_clock_was_ahead_goes_on_and_only_its_new_minutes_are_paid()
    {
        using var game = new Joined();
        var player = Survivor.Qualified(game);
        player.Start();
        game.Run(70);
        player.Leave();
        game.Error = TimeSpan.FromDays(3);
        game.KillServer();
        game.Run(1);
        player = new(game);
        // Taken before the first claim, so the sum at the end covers both claims.
        long coins = Coins(game, player);
        Assert.True(player.Ask(new GetPveRewardsCommand { matchKey = player.Sync().notFinishedMatch!.matchKey }));
        Assert.Null(player.Sync().notFinishedMatch);

        game.Error = default;
        game.KillServer();
        player = new(game);
        // With the right clock the match is back, but the minute already paid is no longer among
        // its rewards.
        Assert.Empty(player.Sync().notFinishedMatch!.rewards);
        player.Resume();
        player.PlayUntil(() => player.Siege.SecondsHeld > 125);
        player.Leave();
        game.Pass(TimeSpan.FromHours(24.1));
        player = new(game);
        Assert.True(player.Ask(new GetPveRewardsCommand { matchKey = player.Sync().notFinishedMatch!.matchKey }));
        // The match lasted over 125 seconds, two full minutes. One was paid by the first claim and
        // one by the second; paying the whole time again would make three.
        Assert.Equal(coins + 2 * SurvivalPlayer.CoinsAMinute, Coins(game, player));
        player.Start();
    }
}
