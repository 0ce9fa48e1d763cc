using Engine;
using Halden.App;
using Halden.App.States;
using Halden.Cards.ChestOpening;
using Halden.Cards.RewardWindow;
using Halden.Common;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Server.Frame;
using Server.Players;

namespace Tests;

/// <summary>What the player is given reaches him at home, and both sides agree on it whatever happens.</summary>
public sealed class ChestOpeningTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("chests");
    HeadlessGame game = null!;
    PlayerId player;

    public void Dispose() => folder.Delete(recursive: true);

    HeadlessGame EnterMenu()
    {
        game = SignedIn.EnterMenu(folder);
        player = TheGame.GetClass<UserController>().UserId;
        return game;
    }

    static ItemData Chest(string id) => new(RewardTypeEnum.Chest, 1) { item = id };

    void Give(params ItemData[] items)
    {
        var server = game.Server!;
        server.Get<Turns>().Run(() => server.Get<Rewards>().Give(server.Get<Clients>().Find(player)!, items));
        game.Run(1);
    }

    void Take()
    {
        game.Click("RewardsView/confirmButton");
        game.Run(1);
    }

    static bool IsResting => !TheGame.GetClass<RewardsPresenter>().IsShown && !TheGame.GetClass<OpenChestRewardPopupPresenter>().IsShown;

    void AssertSameOnBothSides()
    {
        var (wallet, cards, user, server) = (TheGame.GetClass<WalletController>(), TheGame.GetClass<UserCardsController>(), TheGame.GetClass<UserController>(), game.Server!);
        foreach (var currency in new[] { CurrencyTypeEnum.Soft, CurrencyTypeEnum.Hard }) Assert.Equal(server.Get<Purse>().Count(player, currency), wallet.GetMoney(currency));
        Assert.All(server.Get<Collection>().All(player), card => Assert.Equal((card.Level, card.Exp), (cards.GetCardLevel(new(card.Card)), cards.GetCardExp(new(card.Card)))));
        Assert.Equal(server.Get<PlayerStore>().Get(player).Exp, user.GetUserTotalExp());
    }

    [Fact]
    public void Chests_of_one_kind_are_opened_one_after_the_other()
    {
        using var _ = EnterMenu();
        Give(new(CurrencyTypeEnum.Soft, 40), Chest("chest_oak"), Chest("chest_oak"));
        Take();
        for (int chest = 0; chest < 2; chest++)
        {
            Take();
            game.Click("OpenChestRewardPopupView");
            game.Run(25);
            Assert.InRange(game.Root.GetBelow<OpenChestCardRewardView>().Count(), 2, 4);
            game.Click("resultsContainer/confirmButton");
            game.Run(.5);
        }
        Assert.True(IsResting);
        AssertSameOnBothSides();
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
        TheGame.GetClass<GlobalStateController>().Restart();
        game.Run(6);
        Assert.True(IsResting);
        AssertSameOnBothSides();
    }

    [Fact]
    public void Holding_and_tapping_hurry_the_opening()
    {
        using var _ = EnterMenu();
        Give(Chest("chest_oak"));
        Take();
        var clock = game.App.Loop.Clock;
        game.Click("OpenChestRewardPopupView");
        Assert.Equal(1, clock.Speed);
        game.Drag("OpenChestRewardPopupView", 0, 1, 1, release: false);
        Assert.Equal(3, clock.Speed);
    }
}
