/*
 * Checks that goods given to a player before or during a match stay out of its results and reach
 * him at home. Watch has to come first: it sets the game that the helpers use and counts the
 * chests that are opened. Buy lets the server complete a payment and counts the chests in it. The
 * tests buy at different moments around a match, end the match or its search, and leave it to
 * AssertChestsOpen to compare the two counts.
 */
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Data.Inventory;
using Halden.Guilds.Commands;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Shops.OfferPopup;
using Server.Content;
using Server.Matches;
using Server.Payments;
using Server.Players;

namespace Tests;

/// <summary>
/// What a player was given before a match, or while it loads, is not the match's own: he opens his chests at home.
/// </summary>
public sealed class EarlierGoodsTests
{
    /// <summary>
    /// Set by Watch. The test framework makes a new instance for each case, so the two counts below
    /// start at zero.
    /// </summary>
    HeadlessGame game = null!;
    int bought, opened;

    static bool HasMatch => TheGame.GetClass<GameService>().HasMatchInfo;

    [Theory]
    [InlineData("duel")]
    [InlineData("practice")]
    [InlineData("friendly battle")]
    public void The_results_of_a_duel_show_no_goods(string kind)
    {
        using var table = new GuildTable();
        Watch(table.Game);
        var mate = table.JoinGuildOf("Oswin");
        // The other two kinds start from the guild page, where the player already is.
        if (kind == "duel") game.Click("tab_home");
        game.Run(1);
        // A card of level 0, which the player does not own yet, so that it can be told as new
        // after the match.
        string newCard = game.Server!.Get<CardStore>().All(game.Self()).First(card => card.Level == 0).Card;
        if (kind != "duel") Buy("chest_oak 1", $"{newCard} 1");
        switch (kind)
        {
            case "duel":
                game.Click("startButton");
                game.Run(1);
                // This one arrives during the search and the one below when the match is there.
                // The other kinds had theirs before the match, so each kind comes to two chests.
                BuyChest();
                break;
            case "practice":
                game.Click("hamburgerButton");
                game.Click("practiceButton");
                break;
            default:
                mate.Ask(new GuildCreateMatchCommand());
                table.Click("actionButton");
                mate.Follow();
                // Both sides have to be ready, and the mate answers with the key from the last
                // match message he got.
                mate.GetReady(mate.Last<OnMatchCreatedCommand>().data.matchKey);
                break;
        }
        game.RunUntil(() => HasMatch);
        BuyChest();
        game.Run(60);
        TheGame.GetClass<GameController>().ForceEndGame();
        game.RunUntil(() => game.Has("leaveGameButton"));
        // A duel shows what it earned itself, the others nothing. A token or chest among the tiles
        // would be one of the bought goods.
        Assert.Equal(kind == "duel" ? ["Coins", "Experience"] : [], game.Root.GetBelow<MiniRewardView>().Select(tile => Shopper.Texts(tile)[0]));
        game.Click("leaveGameButton");
        game.Run(3);
        AssertChestsOpen();
        // The new card was bought only for the other two kinds. It must still count as new,
        // although a match was played since.
        Assert.Equal(kind != "duel", game.Get<UserCardsController>().IsCardNew(new(newCard)));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_results_of_a_survival_match_show_no_goods(bool hasExpired)
    {
        using var player = new SurvivalPlayer();
        Watch(player.Game);
        player.Start();
        game.Run(62);
        player.Leave();
        BuyChest();
        if (hasExpired)
        {
            // After a day the match cannot be continued, and its results are claimed instead. One
            // chest was bought on this way and two on the other.
            game.MoveCalendar(TimeSpan.FromDays(1));
            player.Sync();
            game.Run(1);
            game.Click("claimRewardWithResultsButton");
        }
        else
        {
            player.Choose(0);
            game.Click("continueMatchButton");
            game.RunUntil(() => HasMatch);
            BuyChest();
            game.Run(SurvivalPlayer.Intro);
            // More damage than the nexus can bear, which ends the match at once.
            player.Siege.Battle.HealthRules.TakeDamage(player.Siege.Player.Nexus, float.MaxValue, null);
        }
        player.TakeResults();
        AssertChestsOpen();
    }

    [Fact]
    public void A_chest_that_was_held_back_for_a_match_comes_when_the_search_ends_without_one()
    {
        using var running = SignedIn.EnterMenu();
        Watch(running);
        game.Click("startButton");
        game.RunUntil(() => HasMatch);
        BuyChest();
        // Only the server drops the match. The client is then back in its search, where the cancel
        // button can be clicked.
        game.OnServer<Matches>(matches => matches.Of(game.Self())!.Abort());
        game.RunUntil(() => game.Has("cancelButton"));
        game.Click("cancelButton");
        AssertChestsOpen();
    }

    void Watch(HeadlessGame running)
    {
        game = running;
        game.BeforeClick += name =>
        {
            // One click on this button stands for one opened chest. Clicks made before Watch, as
            // when the page was opened, are not counted.
            if (name == "resultsContainer/confirmButton") opened++;
        };
    }

    /// <summary>The store reports a payment that was begun long ago.</summary>
    void BuyChest() => Buy("chest_oak 1", "token 1");

    void Buy(params string[] goods)
    {
        game.OnServer<PaymentStore>(payments =>
        {
            int id = payments.Add(game.Self(), new("bag", "bag", "bag", ItemText.ReadAll(goods)));
            game.Server!.Get<Purchases>().Complete(payments.Find(id)!, $"order {id}");
        });
        // Counts entries and not amounts: "chest_oak 1" adds one, and so would "chest_oak 2".
        // Callers therefore name one chest an entry.
        bought += goods.Count(item => item.StartsWith("chest"));
        game.Run();
    }

    /// <summary>
    /// Rewards are taken both before and after the way home, since those held back may come only
    /// there. In the end the opened chests equal the bought ones and the pool is empty.
    /// </summary>
    void AssertChestsOpen()
    {
        game.TakeAllRewards();
        game.Get<OfferPopupPresenter>().CloseWindow();
        game.Click("tab_home");
        game.TakeAllRewards();
        Assert.Equal((bought, 0), (opened, game.Get<RewardsController>().GetPoolRewards().Count()));
        game.AssertMirrorsServer();
    }
}
