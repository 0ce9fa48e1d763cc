/*
 * Hands out rewards and chests in a signed-in headless game and checks that each is shown and
 * counted once, even when its window is closed, hidden or interrupted. Each test calls EnterMenu
 * first, since it sets the game and player that the helpers use. Give sends goods from the server,
 * Take confirms the reward window, and IsResting tells that no reward or chest is on show. Some
 * tests skip that path and call the chest popup with contents granted on the server, or feed
 * commands to the client alone. AssertMirrorsServer then compares the two sides.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Cards.ChestOpening;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Common;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Services.Ads.Practice;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.TopBar;
using Quillfen.Stratum.Events;
using Server.Host;
using Server.Players;

namespace Tests;

/// <summary>What the player is given reaches him at home, and both sides agree on it whatever happens.</summary>
public sealed class ChestOpeningTests : IDisposable
{
    /// <summary>
    /// xUnit creates the class anew for each test case, so each has its own folder. The game is
    /// disposed at the end of the test method, before Dispose deletes the folder.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("chests");
    HeadlessGame game = null!;
    PlayerId player;

    public void Dispose() => folder.Delete(recursive: true);

    HeadlessGame EnterMenu()
    {
        game = SignedIn.EnterMenu(folder);
        // TheGame reaches the running game, so this works only after the line above. The id is
        // needed to find the same player on the server.
        player = TheGame.GetClass<UserController>().UserId;
        return game;
    }

    static ItemData Chest(string id) => new(RewardTypeEnum.Chest, 1) { item = id };

    void Give(params ItemData[] items)
    {
        var server = game.Server!;
        // The reward is given inside a turn of the server. The second that follows lets it reach
        // the client and open its window.
        server.Get<Turns>().Run(() => server.Get<Server.Players.Rewards>().Give(server.Get<Clients>().Find(player)!, items));
        game.Run(1);
    }

    void Take()
    {
        game.Click("RewardsView/confirmButton");
        game.Run(1);
    }

    /// <summary>
    /// Only says that nothing is visible. A reward may still be waiting in the queue, as on another
    /// page, so the counts need a check of their own.
    /// </summary>
    static bool IsResting => !TheGame.GetClass<RewardsPresenter>().IsShown && !TheGame.GetClass<OpenChestRewardPopupPresenter>().IsShown;

    [Fact]
    public void Chests_of_one_kind_are_opened_one_after_the_other()
    {
        using var _ = EnterMenu();
        Give(new(CurrencyTypeEnum.Soft, 40), Chest("chest_oak"), Chest("chest_oak"));
        Take();
        // The coins were confirmed above. Each round then confirms the announcement of a chest,
        // lifts the lid with Enter, lets the opening play out and confirms the results, which
        // brings up the next chest.
        for (int chest = 0; chest < 2; chest++)
        {
            Take();
            game.App.Keyboard.Edit(EditCommand.Enter);
            game.Run(25);
            Assert.InRange(game.Root.GetBelow<OpenChestCardRewardView>().Count(), 2, 4);
            game.Click("resultsContainer/confirmButton");
            game.Run(.5);
        }
        Assert.True(IsResting);
        game.AssertMirrorsServer();
    }

    /// <param name="moment">Seconds since the lid was lifted.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(3)]
    [InlineData(6)]
    public void A_chest_that_is_interrupted_counts_once(double moment)
    {
        using var _ = EnterMenu();
        Give(Chest("chest_jade"), new ItemData(RewardTypeEnum.PlayerExp, 20));
        Take();
        game.Click("OpenChestRewardPopupView");
        game.Run(moment);
        // The restart drops the popup in mid-opening. The contents must neither be lost nor be
        // added on top of what the server already counts.
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run(6);
        Assert.True(IsResting);
        game.AssertMirrorsServer();
    }

    /// <summary>No sync follows, which would cover up a wrong count.</summary>
    [Theory, InlineData(.1), InlineData(2.8), InlineData(9)]
    public void A_chest_that_is_closed_early_counts_once(double moment)
    {
        using var _ = EnterMenu();
        var popup = TheGame.GetClass<OpenChestRewardPopupPresenter>();
        // Grant changes the server's side and returns the contents. The popup gets them with
        // applyRewards, so adding them on the client is its task, even when it is closed early.
        var contents = game.Server!.Get<Server.Players.Rewards>().Grant(player, new(CurrencyTypeEnum.Soft, 70), new(new CardId("archer"), 3));
        game.Await(popup.LoadWindow(default));
        // Kept and not awaited, since the test goes on to click and close the window while the
        // opening is running.
        var opening = popup.ShowAndWait("chest_oak", autoMode: false, applyRewards: true, contents, default);
        game.Run(.5);
        game.Click("OpenChestRewardPopupView");
        game.Run(moment);
        popup.CloseWindow();
        game.Run(1);
        // Closing cancels the task at each of the three moments, yet the contents still have to be
        // counted.
        Assert.True(opening.IsCanceled);
        game.AssertMirrorsServer();
    }

    [Theory, InlineData(null), InlineData("chest_oak")]
    public void A_reward_that_a_match_hides_counts_once(string? chest)
    {
        using var _ = EnterMenu();
        // Null stands for loose goods of three kinds. A chest is at this point only announced in
        // the reward window, with its lid still shut.
        if (chest == null) Give(new(CurrencyTypeEnum.Soft, 40), new(CurrencyTypeEnum.Hard, 2), new(new CardId("archer"), 3));
        else Give(Chest(chest));
        game.Get<GuiController>().CloseAll(UILayerEnum.Main);
        game.Run(1);
        Assert.True(IsResting);
        game.AssertMirrorsServer();
    }

    [Fact]
    public void Experience_counts_once_when_the_profile_comes_while_the_player_takes_his_coins()
    {
        using var _ = EnterMenu();
        Give(new(CurrencyTypeEnum.Soft, 40), new(RewardTypeEnum.PlayerExp, 20));
        // Sent while the coins wait to be confirmed. The server already counts the 20 points in
        // this profile, so the client must not add them once more when the reward is taken.
        game.OnServer<Profiles>(profiles => profiles.Send(game.Server!.Get<Clients>().Find(player)!));
        game.Run(.5);
        Take();
        game.AssertMirrorsServer();
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_hidden_chest_waits_for_no_click(bool isOpened)
    {
        using var _ = EnterMenu();
        var popup = TheGame.GetClass<OpenChestRewardPopupPresenter>();
        var contents = game.Server!.Get<Server.Players.Rewards>().Grant(player, new ItemData(CurrencyTypeEnum.Soft, 70));
        game.Await(popup.LoadWindow(default));
        var opening = popup.ShowAndWait("chest_oak", autoMode: false, applyRewards: true, contents, default);
        game.Run(.5);
        if (isOpened) game.Click("OpenChestRewardPopupView");
        game.Run(10);
        popup.HideWindow();
        game.Run(1);
        // Unlike CloseWindow, hiding ends an opened chest as if its results had been confirmed. An
        // unopened one is cancelled, but its coins are counted all the same.
        Assert.Equal(isOpened ? TaskStatus.RanToCompletion : TaskStatus.Canceled, opening.Status);
        game.AssertMirrorsServer();
    }

    [Fact]
    public void What_a_chest_holds_flies_up_from_it()
    {
        using var _ = EnterMenu();
        Give(Chest("chest_oak"));
        Take();
        game.Click("OpenChestRewardPopupView");
        game.Run(.25);
        var flying = game.See("currencyContainer/flying").Rect;
        float low = flying.AnchoredPosition.Y;
        // A quarter of a second in, the coin is still less than half its size and close to the
        // chest. At 0.95 seconds it is full-sized and over 100 units higher.
        Assert.InRange(flying.Scale.X, 0, .5f);
        game.Run(.7);
        Assert.Equal(1, flying.Scale.X);
        Assert.True(flying.AnchoredPosition.Y > low + 100);
    }

    [Fact]
    public void Money_flies_into_the_top_bar_when_its_window_has_closed()
    {
        using var _ = EnterMenu();
        var flights = new List<(CurrencyTypeEnum, int)>();
        game.Get<EventDispatcher>().Subscribe<OnTopBarFloatIcon>(icon => flights.Add((icon.Currency, icon.Amount)));
        // A reward does not show itself on this page, so the test can open the queue by its own
        // call below.
        game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Inventory, immediate: true);
        Give(new(CurrencyTypeEnum.Soft, 40), new(CurrencyTypeEnum.Soft, 2));
        game.Get<RewardsPresenter>().ShowQueued(Vector2.Zero, default).Forget();
        game.Run(1);
        Assert.Empty(flights);
        Take();
        // The stacks of 40 and 2 are of one currency and make a single flight, which starts only
        // after the window is confirmed.
        Assert.Equal([(CurrencyTypeEnum.Soft, 42)], flights);
    }

    [Fact]
    public void A_reward_that_came_on_another_page_is_shown_on_the_way_home()
    {
        using var _ = EnterMenu();
        game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Inventory, immediate: true);
        Give(new ItemData(CurrencyTypeEnum.Soft, 40));
        // Away from home the reward stays in the queue unseen; the jump below is what brings it
        // up.
        Assert.True(IsResting);
        game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Home, immediate: false);
        game.Run(1);
        Take();
        game.AssertMirrorsServer();
    }

    [Fact]
    public void A_reward_that_waits_while_an_upgrade_is_taken_back_counts_once()
    {
        using var _ = EnterMenu();
        game.ExpectErrors("can't be upgraded");
        game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Inventory, immediate: true);
        Give(new(CurrencyTypeEnum.Soft, 40), new(new CardId("archer"), 1));
        // Goes straight to the server, which refuses the upgrade while the coins and the archer
        // copy are still queued. Undoing it must not count the two early or drop them.
        game.Get<QvCommandServer>().SendCommandAndForget(new CardLevelUpCommand { cardId = new("rocket") });
        game.Run(1);
        game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Home, immediate: false);
        game.Run(1);
        // Coins and cards come in separate windows, so each needs its own confirmation.
        Take();
        Take();
        game.AssertMirrorsServer();
    }

    [Fact]
    public void Keys_do_not_pass_the_busy_sign()
    {
        using var _ = EnterMenu();
        Give(new ItemData(CurrencyTypeEnum.Soft, 40));
        game.Get<GuiController>().SetThrobber(this);
        game.App.Keyboard.Edit(EditCommand.Enter);
        game.PressEscape();
        // The window is still open after both keys. The same Enter closes it once the sign is
        // gone, which shows that only the sign held it back.
        Assert.False(IsResting);
        game.Get<GuiController>().RemoveThrobber(this);
        game.App.Keyboard.Edit(EditCommand.Enter);
        game.Run(1);
        Assert.True(IsResting);
    }

    [Fact]
    public void Only_holding_hurries_the_opening()
    {
        using var _ = EnterMenu();
        Give(Chest("chest_oak"));
        Take();
        var clock = game.App.Loop.Clock;
        game.Click("OpenChestRewardPopupView");
        game.Run(.5);
        game.Click("OpenChestRewardPopupView");
        Assert.Equal(1, clock.Speed);
        // The press is not released, as the speed of 3 lasts only while it is held. The short
        // click before left the speed at 1.
        game.Drag("OpenChestRewardPopupView", 0, 1, 1, release: false);
        Assert.Equal(3, clock.Speed);
    }

    [Fact]
    public void What_nobody_knows_is_skipped_and_what_comes_meanwhile_is_added()
    {
        using var _ = EnterMenu();
        game.ExpectErrors("lost_chest", "lost_card", "Failed to show a reward: Unknown");
        var commands = TheGame.GetClass<QvCommandServer>();
        var wallet = TheGame.GetClass<WalletController>();
        long money = wallet.GetMoney(CurrencyTypeEnum.Soft);
        // Hands the command to the client alone. The server knows nothing of these goods, so this
        // test counts from the starting money and does not compare the two sides.
        void Receive(params ItemData[] items) => commands.SimulateCommand(new OnApplyRewardCommand { items = items });
        ItemData Item(RewardTypeEnum type, string name) => new(type, 1) { item = name };

        // The items between ChestStart and ChestEnd are the contents of the chest. With an unknown
        // id no chest is shown, but the 5 coins inside still count.
        Receive(Item(RewardTypeEnum.ChestStart, "lost_chest"), new(CurrencyTypeEnum.Soft, 5), Item(RewardTypeEnum.ChestEnd, "lost_chest"));
        game.Run(2);
        Assert.True(IsResting);
        Assert.Equal(money + 5, wallet.GetMoney(CurrencyTypeEnum.Soft));

        var oakStart = Item(RewardTypeEnum.ChestStart, "chest_oak");
        var oakEnd = Item(RewardTypeEnum.ChestEnd, "chest_oak");
        var lostCard = Item(RewardTypeEnum.CardExp, "lost_card");
        Receive(oakStart, lostCard, Item(RewardTypeEnum.Unknown, "?"), new(CurrencyTypeEnum.Soft, 7), oakEnd);
        game.Run(1);
        Take();
        game.Click("OpenChestRewardPopupView");
        game.Run(10);
        // Arrives while the results of the first chest are on screen. The loose 2 Hard join them,
        // which makes two currency views with the 7 Soft, while the second chest has to wait its
        // turn.
        Receive(new(CurrencyTypeEnum.Hard, 2), oakStart, new(CurrencyTypeEnum.Soft, 100), oakEnd);
        game.Run(2);
        Assert.Equal(2, game.Root.GetBelow<OpenChestCurrencyRewardView>().Count());
        // 5 from the lost chest and 7 from the first oak one. The 100 are added only when their
        // own chest is opened, which gives 112 at the end.
        Assert.Equal(money + 12, wallet.GetMoney(CurrencyTypeEnum.Soft));
        game.Click("resultsContainer/confirmButton");
        game.Run(1);
        Assert.False(IsResting);
        Take();
        game.Click("OpenChestRewardPopupView");
        game.Run(10);
        game.Click("resultsContainer/confirmButton");
        game.Run(1);
        Assert.True(IsResting);
        Assert.Equal(money + 112, wallet.GetMoney(CurrencyTypeEnum.Soft));
    }

    [Fact]
    public void A_chest_whose_model_is_missing_is_opened_unseen()
    {
        using var _ = EnterMenu();
        game.ExpectErrors("lost/chest", "Failed to create chest preview");
        game.ExpectException("lost/chest");
        game.Await(TheGame.GetClass<OpenChestRewardPopupPresenter>().LoadWindow(default));
        // LoadWindow has loaded the view without showing it, so the search must include inactive
        // objects.
        var view = game.Root.GetBelow<OpenChestRewardPopupView>(inactive: true).Single();

        // A missing model is answered with false and the announced errors, not with an exception
        // to the caller, so that the opening can go on without a preview.
        Assert.False(view.UpdatePreview("lost/chest"));
    }

    [Fact]
    public void Who_asks_for_a_film_is_not_sent_away_by_a_chest_that_closes_itself()
    {
        using var _ = EnterMenu();
        game.ExpectErrors("No chest has the key 7");
        var popup = TheGame.GetClass<OpenChestRewardPopupPresenter>();
        // Only the client hears of key 7, which is why the error about an unknown key is expected
        // once the film is claimed.
        TheGame.GetClass<QvCommandServer>().SimulateCommand(new OnChestAdAvailableCommand { key = 7, chestId = "chest_jade" });
        game.Await(popup.LoadWindow(default));
        game.Get<PracticeFilms>().ShowRewardedVideo(PracticeFilms.DefaultPlacement);
        game.Run(PracticeFilms.Seconds + 1); // The next film comes while the chest is being opened.
        // In autoMode the chest needs no click to open and would also close by itself.
        var opening = popup.ShowAndWait("chest_jade", autoMode: true, applyRewards: true, [new(CurrencyTypeEnum.Hard, 2)], default);
        game.Run(6);
        game.Click("adButton");
        game.Run(10);
        // Asking for the film has to stop the chest from closing itself: ten seconds later it is
        // still open, and only the confirmation ends the task.
        Assert.False(opening.IsCompleted);
        game.Click("resultsContainer/confirmButton");
        Assert.True(opening.IsCompletedSuccessfully);
    }
}
