/*
 * Checks what the results screen shows and what the wallet gains after a match, without playing
 * one. Fight puts an opponent and a rating change into the match service, a simulated command
 * delivers the rewards, and the opened view then plays its animation while the game runs. The last
 * test leaves out service and server rewards and gives a small view of its own to the layout code
 * in GameOverView.
 */
using System.Numerics;
using Engine;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Match.Results;
using Halden.Net;
using Halden.Ui.Kit;
using Quillfen.Stratum.Data;

namespace Tests;

public sealed class ResultsTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("results").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// The count is 5 for each item, which the expected sums below rely on.
    /// </summary>
    static ItemData Item(RewardTypeEnum type, string? item = null, string source = "") => new(type, 5) { item = item, source = source };

    [Fact]
    public void Rewards_of_every_kind_are_shown_and_counted_once_and_the_player_can_leave()
    {
        using var game = SignedIn.Enter(folder, 1001);
        game.ExpectErrors("nobody knows this");
        var scope = game.App.Scope;
        var wallet = scope.Get<WalletController>();
        // Read before the rewards arrive, so that the check below measures only their gain.
        long money = wallet.GetMoney(CurrencyTypeEnum.Soft);
        Fight(scope, new() { data = new() { team = [new() { userId = 1002, nickname = "Oswin" }] } });
        // The three plain kinds at the end get entries of their own below, and the two chest marks
        // are left out altogether. Rating isn't excluded, so it comes twice.
        var otherTypes = Enum.GetValues<RewardTypeEnum>().Except(
        [
            RewardTypeEnum.ChestStart, RewardTypeEnum.ChestEnd,
            RewardTypeEnum.Currency, RewardTypeEnum.PlayerExp, RewardTypeEnum.PvpShopExp,
        ]);
        scope.Get<QvCommandServer>().SimulateCommand(new OnApplyRewardCommand
        {
            items =
            [
                new(CurrencyTypeEnum.CasinoToken, 1), new(CurrencyTypeEnum.Soft, 100), new(CurrencyTypeEnum.Soft, 20),
                Item(RewardTypeEnum.PlayerExp), Item(RewardTypeEnum.PvpShopExp), Item(RewardTypeEnum.Rating),
                .. otherTypes.Select(type => Item(type, "nobody knows this")),
            ],
        });
        var view = game.Open<GameResultsView>("leave_game");
        // Not awaited here, because the animation needs the frames that the next line runs.
        var showing = view.ApplyGameResult(GameResultEnum.Win, playerNexusState: 1, enemyNexusState: 3, default);
        game.Run(12);
        Assert.True(showing.IsCompletedSuccessfully);
        // 100 and 20 soft coins make 120. Showing them as well must not add them a second time.
        Assert.Equal(money + 120, wallet.GetMoney(CurrencyTypeEnum.Soft));
        string[] texts = [.. view.Object.GetBelow<MiniRewardView>().Select(tile => string.Concat(tile.Object.GetBelow<Text>().Select(text => text.Value)))];
        // Both soft entries share the first tile, and the tokens come last although the command
        // names them first.
        Assert.Equal(("Coins120", "Experiencex5", "Tokens1"), (texts[0], texts[1], texts[^1]));
        // Two Rating items of 5 each give 10, which takes precedence over the 28 set by Fight.
        Assert.Equal("+10", game.See("changeLabel").Get<Text>()!.Value);

        bool left = false;
        view.onLeaveGame += _ => left = true;
        game.Click("leaveGameButton");
        Assert.True(left);
    }

    [Fact]
    public void What_a_server_leaves_empty_or_knows_alone_spoils_no_results()
    {
        using var game = SignedIn.Enter(folder, 1001);
        var scope = game.App.Scope;
        var commands = scope.Get<QvCommandServer>();
        // Written as JSON because the nulls and the unknown league have to pass through the
        // parser, as they would from a server.
        commands.SimulateCommand<OnSyncUserCommand>("""{"data": {"nickname": null, "league": "tomorrow", "rating": 300, "biomes": null}}""");
        Fight(scope, scope.Get<DataParser>().Parse<OnFindEnemyCommand>("""{"data": {"team": [{"user_id": 1002, "nickname": null}]}}""")!);
        commands.SimulateCommand<OnApplyRewardCommand>("""{"data": [{"type": "currency", "item": "soft", "count": 5, "source": null}]}""");

        var view = game.Open<GameResultsView>("leave_game");
        var showing = view.ApplyGameResult(GameResultEnum.Win, playerNexusState: 1, enemyNexusState: 3, default);
        game.Run(12);
        Assert.True(showing.IsCompletedSuccessfully);
        Assert.Single(view.Object.GetBelow<MiniRewardView>());
        // No Rating item came this time, so the label shows the 28 from Fight.
        Assert.Equal("+28", game.See("changeLabel").Get<Text>()!.Value);
    }

    [Fact]
    public void A_view_without_room_for_rewards_moves_its_progress_aside_when_the_first_one_comes()
    {
        using var game = SignedIn.Enter(folder, 1001);
        var view = new CrowdedView();
        game.Root.Add(view.Fill().Object);
        game.Run(1);
        // The two must start apart, or the check after the reward would prove nothing.
        Assert.NotEqual(view.Aside.Rect.Position, view.Progress.Rect.Position);

        game.Await(view.ApplyGameResult(GameResultEnum.Win, 0, 3, default));
        game.Run(1);
        // Compares the distance with a tolerance of a tenth, since the movement need not end on
        // exactly equal floats.
        Assert.Equal(0, Vector2.Distance(view.Aside.Rect.Position, view.Progress.Rect.Position), .1);
    }

    /// <summary>
    /// Stands in for a whole match: opponent, players and result are set directly. The found
    /// command must name user 1002, the second player entered here.
    /// </summary>
    static void Fight(Scope scope, OnFindEnemyCommand found)
    {
        var match = scope.Get<GameService>();
        var player = scope.Get<UserController>().UserId;
        match.SetGameMode(GameModeEnum.Default);
        match.SetMatchMakingInfo(new MatchModel(found));
        match.SetGameInfo(new() { PlayerId = player, PlayerIds = [player, 1002] });
        match.SetMatchResultInfo(28, -28);
    }

    sealed class CrowdedView : GameOverView
    {
        public Component Progress { get; } = new Image().Size(100, 100).Pin(.5f, .5f);
        public Component Aside { get; } = new Image().Size(10, 10).Pin(.2f, 1, 0, -300);

        /// <summary>
        /// Skips the usual show and adds a single reward, which is all it takes to trigger the
        /// move.
        /// </summary>
        public override Task ApplyGameResult(GameResultEnum result, int playerNexusState, int enemyNexusState, CancellationToken token)
        {
            ResetRewardIcons();
            return AddMiniRewardIcon([new(CurrencyTypeEnum.Soft, 5)], isReel: false, token);
        }

        protected override Component Build()
        {
            // The base class moves the first of these to the second, so both must be set when the
            // view is built.
            progressContainer = Progress.Rect;
            resultsWithRewardPoint = Aside.Rect;
            return Pieces.Layers(Progress, Aside, miniRewardsLabel, miniRewardsContainer, leaveGameButton);
        }
    }
}
