/*
 * Exercises the trophy road window: where it scrolls on opening, how rewards are claimed, and what
 * it shows as seasons and unlocks change. Most tests set a rating with Reach, open the road from
 * the menu widget and click a step's take button, then compare wallet, markers and server. Claims
 * are also disturbed on purpose by a full disk, a lowered rating, a slow reply or a client that
 * ends midway. Scroll positions are compared as world heights within a small tolerance.
 */
using Engine;
using Halden.Cards.CardPopup;
using Halden.Common;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Progression.TrophyRoad;
using Halden.Scenarios;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Tests;

public sealed class RoadWindowTests : IDisposable
{
    // Heights are in units of the world, of which the stage has ten.
    const float twoPixels = .01f;
    /// <summary>
    /// The coins a new player owns before any claim; the refused and interrupted claims are checked
    /// against it.
    /// </summary>
    const int start = 200;
    /// <summary>
    /// Takes the reward of the first step from the balance data, so the expected sum follows a
    /// change of that table.
    /// </summary>
    static readonly int afterStep = start + Balance.Of("paper_1.rewards[0].count", "data/trophy_road.json");
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("road");

    public void Dispose() => folder.Delete(recursive: true);

    static float Height(HeadlessGame game, string name) => game.See($"PvpRoadView/{name}").Rect.Position.Y;
    static long Coins(HeadlessGame game) => game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);

    [Fact]
    public void The_road_opens_at_the_first_unclaimed_step_else_at_the_pointer()
    {
        using var game = SignedIn.EnterMenu(folder);
        var steps = game.Get<TrophyRoadService>().GetSteps().SelectMany(league => league.Rewards).ToList();
        // Marks the steps up to 590, the best rating set below, as claimed except those named. The
        // named ones are then the rewards left to take.
        void Open(params string[] unclaimed)
        {
            string[] claimed = [.. steps.Where(step => step.Value.ReqExp <= 590).Select(step => step.Key).Except(unclaimed)];
            game.Get<QvCommandServer>().SimulateCommand(new OnSyncTrophyRoadCommand { claimedStepIds = claimed });
            game.OpenRoad();
        }
        game.Reach(510, best: 590);

        // Both steps are open to claim, and the road must stop at cork_2, the earlier one. The
        // button then moves it to the pointer of the current rating.
        Open("cork_2", "pine_1");
        Assert.Equal(Height(game, "scrollRect"), Height(game, "step_cork_2"), twoPixels);
        game.Click("scrollToTopButton");
        game.Run(.3);
        Assert.Equal(Height(game, "scrollRect"), Height(game, "pointer"), twoPixels);
        // After a long drag a single Escape must still bring back the main screen.
        game.Drag("scrollRect", 0, 600);
        game.PressEscape();
        Assert.True(game.Get<MainPresenter>().IsShown);

        Open();
        Assert.Equal(Height(game, "scrollRect"), Height(game, "pointer"), twoPixels);
        // The two marks are separate: the pointer follows the current rating of 510, the filler
        // the best one of 590. As 590 lies halfway between 570 and 610, the filler must end midway
        // between those separators.
        Assert.Equal((Height(game, "step_pine_1") + Height(game, "step_pine_2")) / 2, Height(game, "pointer"), twoPixels);
        Assert.Equal((Height(game, "separator_570") + Height(game, "separator_610")) / 2, game.See("bestFiller").Rect.Corner(1).Y, twoPixels);
        Assert.DoesNotContain(game.See("PvpRoadView").GetBelow<Button>(), button => button.Object.Name == "takeButton");
        // At some ratings the pointer is as high as the number of a step.
        Assert.True(game.See("label_530").Rect.Corner(3).X < game.See("pointer").Rect.Corner(0).X);

        // Opening it again changes nothing, and one Escape is still enough.
        game.Await(game.Get<PvpRoadPresenter>().LoadAndShowWindow(default));
        game.PressEscape();
        Assert.False(game.Has("PvpRoadView"));
    }

    [Fact]
    public void A_reward_that_the_disk_refuses_opens_the_fatal_window_and_can_be_taken_later()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.Reach(85);
        game.OpenRoad();
        long coins = Coins(game);
        game.ExpectErrors("Error message received");
        game.ExpectException("cannot be written");
        // Passes the server's failure to the console as an exception, where the expectation set
        // above can meet it.
        game.Server!.Failed = EngineConsole.LogException;
        UnsavedMatchTests.Fill(game.Server, isFull: true);
        game.Click("step_paper_1/takeButton");
        game.Run(2);
        // The disk must take writes again before the restart, or the second claim would fail like
        // the first.
        UnsavedMatchTests.Fill(game.Server, isFull: false);
        game.Click("restartButton");
        game.Run(8);
        // The refused claim paid nothing, even after the client has loaded its state anew.
        Assert.Equal(coins, Coins(game));

        game.OpenRoad();
        game.Click("step_paper_1/takeButton");
        game.Run(1);
        game.Click("RewardsView/confirmButton");
        game.Run(3);
        Assert.True(Coins(game) > coins);
    }

    [Fact]
    public void Coins_a_card_and_a_chest_are_shown_and_counted_once()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.Reach(85);
        game.OpenRoad();
        // Finds the button through the scenario service, by window, league and step, instead of by
        // object name.
        var button = game.Await(game.Get<ScenarioService>().GetUIElement("pvp_road", "paper", "paper_1", "", default));
        button.Object.Get<Button>()!.Click();
        // The second click follows with no time run in between. The exact sum checked below shows
        // that the reward is paid once.
        button.Object.Get<Button>()!.Click();
        game.Run(1);
        game.Click("RewardsView/confirmButton");
        game.Run(.2);
        Assert.True(game.Has("float_icon_0"));
        // Gives the flying coins time to land, so that the counter on the road can agree with the
        // wallet.
        game.Run(4);
        Assert.Equal(afterStep, Coins(game));
        Assert.Equal($"{afterStep}", game.Read("PvpRoadView/soft"));
        Assert.True(game.Has("step_paper_1/takenMarker"));

        foreach (string step in (string[])["paper_2", "paper_4"])
        {
            // Brings the step into view before its button is clicked, and the Run after it lets
            // the new position take effect.
            game.See("PvpRoadView").Get<PvpRoadView>()!.ScrollToWorldPos(game.See($"step_{step}").Rect.Position, immediate: true);
            game.Run();
            game.Click($"step_{step}/takeButton");
            game.Run(.2);
            Assert.True(game.Has("RewardsView"));
            if (step == "paper_2") AssertFirstCopyHasNoLevel(game);
            game.TakeAllRewards();
            Assert.True(game.Get<TrophyRoadService>().IsRewardClaimed("paper", step));
        }
        Assert.False(game.Get<UserCardsController>().IsCardLocked(new CardId("ice_lamp")));
        Assert.InRange(game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Hard), 32, 34);
        game.AssertMirrorsServer();
    }

    /// <summary>
    /// Needs the rewards window to be open on a card. A first copy shows its amount, "x1", and no
    /// level.
    /// </summary>
    static void AssertFirstCopyHasNoLevel(HeadlessGame game)
    {
        game.Run(1);
        Assert.Equal("x1", game.Read("RewardsView/cardView/amountLabel"));
        Assert.False(game.Has("RewardsView/cardView/levelLabel"));
    }

    [Fact]
    public void A_refused_step_gets_its_button_back()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("is not reached");
        game.Reach(20);
        game.OpenRoad();
        // Lowers the rating on the server without a sync. The client still offers the step it saw
        // at 20, so the click reaches a server that refuses it.
        game.Players().Rate(game.Self(), 0);
        game.Click("step_paper_1/takeButton");
        game.Run(.5);
        Assert.True(game.Has("HintView"));
        Assert.Equal(start, Coins(game));

        // With the rating restored, the same button has to work again, which it could not if the
        // refusal had left it disabled.
        game.Reach(20);
        game.Click("step_paper_1/takeButton");
        game.TakeAllRewards();
        Assert.Equal(afterStep, Coins(game));
        game.AssertMirrorsServer();
    }

    [Fact]
    public void A_step_stays_taken_on_a_road_that_was_opened_anew_during_the_claim()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.Reach(20);
        game.OpenRoad();
        // The reply now takes longer than the half second OpenRoad runs, so it arrives when the
        // old window is gone and the new one stands.
        game.RoundTrip = 1;
        game.Click("step_paper_1/takeButton");
        game.PressEscape();
        game.OpenRoad();
        game.TakeAllRewards();
        Assert.True(game.Has("step_paper_1/takenMarker"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_game_that_ends_during_a_claim_loses_nothing_and_gets_nothing_twice(bool hasReachedServer)
    {
        using (var killed = SignedIn.EnterMenu(folder))
        {
            killed.Reach(20);
            killed.OpenRoad();
            // Offline, the claim never leaves the client; online, the server books it but the
            // client ends before the coins are counted. Both cases must end with the reward paid
            // exactly once.
            killed.IsOffline = !hasReachedServer;
            killed.Click("step_paper_1/takeButton");
            killed.Run(.2);
            Assert.Equal(start, Coins(killed));
        }
        using var game = SignedIn.Start(folder);
        game.Run(5);
        game.OpenRoad();
        // The button returns only if the claim was lost. If the server had booked it, the reward
        // is collected without another click.
        Assert.Equal(!hasReachedServer, game.Has("step_paper_1/takeButton"));
        if (!hasReachedServer) game.Click("step_paper_1/takeButton");
        game.TakeAllRewards();
        Assert.Equal(afterStep, Coins(game));
        game.AssertMirrorsServer();
    }

    [Fact]
    public void The_top_leagues_leave_the_road_with_their_season_and_come_back()
    {
        using var game = SignedIn.EnterMenu(folder);
        // The hours add up. The start lies in a season, 77 hours later it is at rest, and 24 more
        // reach the next season.
        foreach (var (hours, isSeason) in ((int, bool)[])[(0, true), (77, false), (24, true)])
        {
            game.MoveCalendar(TimeSpan.FromHours(hours));
            game.OpenRoad();
            Assert.Equal(isSeason, game.Has("league_comet"));
            Assert.Equal(isSeason, game.Has("label_5000"));
            Assert.Equal(isSeason ? "The season ends in" : "The next season starts in", game.Read("topLeagueTimeDescLabel"));
            // The groove must end at the last step that is shown, or at the placeholder while the
            // top leagues are away.
            Assert.Equal(Height(game, isSeason ? "step_clockmaker_3" : "topLeaguePlaceholder"), game.See("groove").Rect.Corner(1).Y, twoPixels);
            game.PressEscape();
        }
    }

    [Fact]
    public void Unlocks_that_are_built_again_replace_the_old_ones()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.ExpectErrors("Arena 'nowhere' not found");
        // One unlock names a real card, the other an arena that does not exist. The card must
        // appear once after two openings, and the arena block must stay hidden.
        ItemData[] unlocks = [new(RewardTypeEnum.CardUnlock, 1) { item = "kettle" }, new(RewardTypeEnum.ArenaUnlock, 1) { item = "nowhere" }];
        game.Get<TrophyRoadService>().GetSteps().First().SetBaseInfo("leagues/paper_view", 0, unlocks);
        game.OpenRoad();
        game.PressEscape();
        game.OpenRoad();
        Assert.Single(game.See("league_paper").GetBelow<PvpRoadLeagueCardView>());
        Assert.False(game.Has("league_paper/arenas"));
        game.Click("league_paper/card_kettle");
        Assert.True(game.Get<CardPopupPresenter>().IsShown);
    }

    [Fact]
    public void Each_kind_of_prize_explains_itself()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.OpenRoad();
        (string Step, string Window)[] prizes =
            [("paper_1", "DefaultTooltip"), ("paper_2", "CardPopupView"), ("paper_4", "purchase_confirm_chest_jade")];
        foreach (var (step, window) in prizes)
        {
            game.See("PvpRoadView").Get<PvpRoadView>()!.ScrollToWorldPos(game.See($"step_{step}").Rect.Position, immediate: true);
            game.Run();
            game.Click($"step_{step}/rewardButton");
            game.Run(.5);
            Assert.True(game.Has(window), window);
            // The card and chest windows are closed before the next step; the tooltip is left as
            // it is.
            if (window != "DefaultTooltip") game.PressEscape();
        }
    }
}
