/*
 * Tests the results window without playing a match: the start and end states are set by hand, the
 * rewards come as a simulated server command, and only then is the window opened. The asserts read
 * its labels and the wallet.
 */
using Halden.App;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Pve.Results;
using Halden.Ui.Views;
using Quillfen.Stratum.Events;

namespace Tests;

public sealed class SurvivalResultsTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each case, so no two cases share a server
    /// folder. The game is disposed at the end of the test method, before Dispose deletes the
    /// folder.
    /// </summary>
    readonly DirectoryInfo server = Directory.CreateTempSubdirectory("results");

    public void Dispose() => server.Delete(recursive: true);

    static long Coins(HeadlessGame game) => game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);

    /// <summary>Opens the results of an expired match, and waits until the first goal begins to count.</summary>
    static void Show(HeadlessGame game, string rewards)
    {
        // Takes the bare reward object and wraps it into the list. The command has to precede the
        // window, which shows the rewards that have arrived.
        game.Get<QvCommandServer>().SimulateCommand<OnApplyRewardCommand>($$"""{"data": [{{rewards}}]}""");
        game.Await(game.Get<GameSurvivalResultsPresenter>().LoadAndShowWindow(default));
        game.Run(1);
    }

    [Fact]
    public void Taps_skip_the_counts_which_end_on_the_best_results_and_each_copy_of_a_card_is_shown()
    {
        using var game = SignedIn.Enter(server.FullName, 1001);
        var results = game.Get<GameSurvivalResultsPresenter>();
        results.SetStartState("lawn", bestTime: 140, explored: .3f, defeatedCamps: 1, maxCamps: 3);
        results.SetEndState(GameResultEnum.Draw, matchTime: 65, bestTime: 140, explored: .456f, defeatedCamps: 2);
        Show(game, """{"type": "cardexp", "item": "archer", "count": 3, "source": "fort_defeat"}""");
        string[] goals = ["survive", "explore", "camps"];
        foreach (string goal in goals) game.Click($"{goal}/row");
        // The time shows the best, 140 seconds, because 65 is below it, and so sets no record.
        // Explored .456 rounds to 46% and beats .3, and 2 camps beat 1 but miss the star at 3.
        Assert.Equal(["2m 20s", "46%", "2/3"], goals.Select(goal => game.Read($"{goal}/ValueLabel")));
        Assert.Equal([false, true, true], goals.Select(goal => game.Has($"{goal}/newRecordContainer")));
        Assert.False(game.Has("camps/Star"));
        Assert.Equal(3, game.See("cardsTransform").GetBelow<BaseCardView>().Count());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void With_all_goals_reached_only_the_time_is_paid_and_a_restart_does_not_pay_it_twice(bool wasRestarted)
    {
        const string minutes = """{"type": "currency", "item": "soft", "count": 40, "source": "pve_ingame_time"}""";
        using var game = SignedIn.Enter(server.FullName, 1001);
        var results = game.Get<GameSurvivalResultsPresenter>();
        results.SetStartState("lawn", bestTime: 300, explored: 1, defeatedCamps: 3, maxCamps: 3);
        results.SetEndState(GameResultEnum.Draw, matchTime: 250, bestTime: 300, explored: .5f, defeatedCamps: 0);
        long before = Coins(game);
        Show(game, minutes);
        if (wasRestarted)
        {
            // Sends the same reward again after a restart. The wallet must still grow by 40, not
            // 80.
            game.Get<EventDispatcher>().Trigger<OnRestart>();
            Show(game, minutes);
        }
        Assert.False(game.Has("resultsContainer"));
        game.Click("GameSurvivalResultsView");
        game.Run(.5);
        // The label names the 40 coins while the wallet is unchanged: they are added on leaving
        // the window.
        Assert.Equal(("40", before), (game.Read("bonusTimeRewardLabel"), Coins(game)));
        game.Click("leaveGameButton");
        Assert.Equal(before + 40, Coins(game));
    }
}
