/*
 * Stages what a player is given: a grid of reward tiles, the results of a won and a lost match,
 * the reward window and the opening of a chest. Some exhibits build a view and return it, filling
 * it from a callback posted to the loop; others drive a presenter and return its task. Results and
 * Open hold the common set-up, and their callers differ in outcome, contents and the After value
 * of the attribute. What a server would have sent is fed in as simulated commands before the view
 * or window that goes with it.
 */
using Engine;
using Halden.Cards.ChestOpening;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Match.Results;
using Halden.Net;
using Halden.Services.Ads;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Cards;

static class RewardExhibits
{
    /// <summary>Every kind of reward, and a bonus on its reel.</summary>
    [Exhibit("reward_tiles", After = 6)]
    static Component Tiles()
    {
        ItemData[] items =
        [
            new(CurrencyTypeEnum.Soft, 240), new(CurrencyTypeEnum.Hard, 5),
            new(CurrencyTypeEnum.CasinoToken, 2), new(CurrencyTypeEnum.PvpShop, 12),
            Item(RewardTypeEnum.CardExp, "archer", 12), Item(RewardTypeEnum.CardExp, "storm_coil", 2),
            Item(RewardTypeEnum.RandomCardExp, "rare", 8), Item(RewardTypeEnum.CardUnlock, "kettle"),
            Item(RewardTypeEnum.Chest, "chest_oak"), Item(RewardTypeEnum.Chest, "chest_jade"),
            Item(RewardTypeEnum.Chest, "chest_sun"), Item(RewardTypeEnum.PlayerExp, "", 25),
            Item(RewardTypeEnum.ArenaUnlock, "brook"), Item(RewardTypeEnum.BiomeUnlock, "biome_forest"),
            Item(RewardTypeEnum.GameMetaUnlock, "slots"), Item(RewardTypeEnum.Free, ""),
        ];
        // One tile for each of the 16 items, in the same order, since Zip pairs them by position
        // below. With the two reel tiles the grid holds 18.
        MiniRewardView[] tiles = [.. items.Select(_ => new MiniRewardView())];
        MiniRewardView token = new(), coins = new();
        // Filling is posted instead of done here, so the tiles can be placed in the returned
        // component first. Nobody awaits the tasks; they run on while the exhibit is shown.
        Loop.Current.Post(_ =>
        {
            foreach (var (tile, item) in tiles.Zip(items)) tile.ApplyReward([item], isReel: false, default).Forget();
            token.ApplyReward([new(CurrencyTypeEnum.CasinoToken, 1)], isReel: true, default).Forget();
            coins.ApplyReward([new(CurrencyTypeEnum.Soft, 20)], isReel: true, default).Forget();
        }, null);
        return Layers(new PageBackground(Hue.Home).Fill(), Grid(4, 24, 24, [.. tiles, token, coins]).Pin(.5f, .5f));
    }

    /// <summary>
    /// Soft money comes twice, 240 plain and 60 with a source of its own, so the view receives the
    /// bonus as a separate entry.
    /// </summary>
    [Exhibit("results_victory", typeof(GameResultsView), After = 8)]
    static Component Victory(GameService games, QvCommandServer commands, UserController user) =>
        Results(games, commands, user, GameResultEnum.Win, 28,
            new(CurrencyTypeEnum.Soft, 240),
            Item(RewardTypeEnum.PlayerExp, "", 25),
            new(CurrencyTypeEnum.Soft, 60) { source = "match_reward_bonus" },
            Item(RewardTypeEnum.Chest, "chest_jade"));

    [Exhibit("results_defeat", After = 8)]
    static Component Defeat(GameService games, QvCommandServer commands, UserController user) => Results(games, commands, user, GameResultEnum.Lose, -8,
        new(CurrencyTypeEnum.Soft, 96), Item(RewardTypeEnum.PlayerExp, "", 12), Item(RewardTypeEnum.PvpShopExp, "", 12));

    /// <summary>
    /// Brings the services into the state after a match and only then creates the view: rewards,
    /// mode, opponent, players and lastly the change of rating. The order follows a real match from
    /// finding an enemy to its result, except that the rewards come first.
    /// </summary>
    static GameResultsView Results(GameService games, QvCommandServer commands, UserController user,
        GameResultEnum result, int change, params ItemData[] rewards)
    {
        commands.SimulateCommand(new OnApplyRewardCommand { items = rewards });
        games.SetGameMode(GameModeEnum.Default);
        // The opponent's id 1002 has to be the same here and in PlayerIds below, or the two
        // records would speak of different players.
        var found = new OnFindEnemyCommand
        {
            data = new() { team = [new() { userId = 1002, nickname = "Oswin", rating = 1498 }] },
        };
        games.SetMatchMakingInfo(new MatchModel(found));
        games.SetGameInfo(new() { PlayerId = user.UserId, PlayerIds = [user.UserId, 1002] });
        // One side gains what the other loses: a victory passes 28 and -28, a defeat -8 and 8.
        games.SetMatchResultInfo(change, -change);
        var view = new GameResultsView { IsTimeUp = true };
        Loop.Current.Post(_ => view.ApplyGameResult(result, 1, result == GameResultEnum.Win ? 3 : 1, default).Forget(), null);
        return view;
    }

    [Exhibit("reward_money", After = 1)]
    static Task Money(RewardsPresenter presenter) => presenter.LoadOrShowWindow(null, [new(CurrencyTypeEnum.Hard, 30)], default);

    [Exhibit("reward_card", typeof(RewardsView), After = 1)]
    static Task Card(RewardsPresenter presenter) => presenter.LoadOrShowWindow(null, [Item(RewardTypeEnum.CardExp, "storm_coil", 2)], default);

    [Exhibit("chest_closed", After = 1.5)]
    static Task Closed(OpenChestRewardPopupPresenter presenter) => Open(presenter, isAutomatic: false);

    [Exhibit("chest_money", After = 3)]
    static Task ChestMoney(OpenChestRewardPopupPresenter presenter) => Open(presenter, isAutomatic: true);

    /// <summary>
    /// The automatic exhibits with the standard contents run the same opening and differ in After:
    /// 3, 7.9 and 25. Changing the contents or their order in Open can therefore change what these
    /// pictures show.
    /// </summary>
    [Exhibit("chest_card", typeof(OpenChestRewardPopupView), After = 7.9)]
    static Task ChestCard(OpenChestRewardPopupPresenter presenter) => Open(presenter, isAutomatic: true);

    [Exhibit("chest_results", After = 25)]
    static Task ChestResults(OpenChestRewardPopupPresenter presenter, QvCommandServer commands, AdsController ads)
    {
        ads.StartSdk();
        // Must come before Open, which goes on into the chest window, and must name the same chest
        // that Open shows.
        commands.SimulateCommand(new OnChestAdAvailableCommand { chestId = "chest_sun", key = 1 });
        return Open(presenter, isAutomatic: true);
    }

    /// <summary>
    /// Six more cards make 13 items instead of 7, which is why After is 56 here and not 25.
    /// </summary>
    [Exhibit("chest_results_many", After = 56)]
    static Task ChestResultsMany(OpenChestRewardPopupPresenter presenter) =>
        Open(presenter, isAutomatic: true, "mage", "relay", "brick_wall", "bolt", "mend", "drum");

    /// <summary>
    /// Loads the window before showing it, and puts the extra cards behind the seven standard
    /// items, with 5 exp for each card. The returned task ends only when ShowAndWait does.
    /// </summary>
    static async Task Open(OpenChestRewardPopupPresenter presenter, bool isAutomatic, params string[] moreCards)
    {
        await presenter.LoadWindow(default);
        ItemData[] contents =
        [
            new(CurrencyTypeEnum.Soft, 1250),
            new(CurrencyTypeEnum.Hard, 30),
            Item(RewardTypeEnum.CardExp, "archer", 24),
            Item(RewardTypeEnum.CardExp, "turtle_pond", 18),
            Item(RewardTypeEnum.CardExp, "mana_mine", 6),
            Item(RewardTypeEnum.CardExp, "cannon", 8),
            Item(RewardTypeEnum.CardExp, "storm_coil", 2),
            .. moreCards.Select(card => Item(RewardTypeEnum.CardExp, card, 5)),
        ];
        await presenter.ShowAndWait("chest_sun", isAutomatic, applyRewards: true, contents, default);
    }

    /// <summary>
    /// For rewards that are named by an id; money uses the constructor that takes a currency. Kinds
    /// without an id pass an empty one, and the count is 1 where none is given.
    /// </summary>
    static ItemData Item(RewardTypeEnum type, string item, int count = 1) => new(type, count) { item = item };
}
