using Engine;
using Halden.Cards.RewardWindow;
using Halden.Common;
using Halden.Data;
using Halden.Data.Wallet;
using Halden.Net;
using Halden.Progression.TrophyRoad;
using Halden.Scenarios;
using Halden.Shops.BankShop;
using Halden.Shops.Items;

namespace Tests;

/// <summary>A new player in the menu, and what he does in the bank shop.</summary>
sealed class Shopper(HeadlessGame game) : IDisposable
{
    public Shopper() : this(SignedIn.EnterMenu()) { }

    public HeadlessGame Game => game;
    public PlayerId Id => Game.Self();
    public long Coins => Game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
    public long Gems => Game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Hard);

    /// <summary>Scrolls the shop's page to an offer and taps it.</summary>
    public void Choose(string offer)
    {
        ((IUILocator)Game.Get<BankShopPresenter>()).JumpTo(offer);
        Game.Run(2);
        Game.Click($"shop_item_{offer}");
        Game.Run(.5);
    }

    public void Buy(string offer)
    {
        Choose(offer);
        Game.Click("price_0");
        Game.Run(.5);
    }

    /// <summary>His first one, from the trophy road. Until then no chest with epic copies is sold to him, and from then on it is.</summary>
    public void WinEpicCard()
    {
        Game.Reach(40);
        Game.Get<QvCommandServer>().SendCommandAndForget(new TrophyRoadClaimReward { stepId = "paper_2" });
        Game.TakeAllRewards();
    }

    /// <summary>Goes through the reward window and the chests behind it.</summary>
    public void TakeGoods()
    {
        Assert.True(Game.Get<RewardsPresenter>().IsShown);
        for (int step = 0; step < 120 && Game.Get<RewardsPresenter>().IsShown; step++) Game.Press(EditCommand.Enter);
        Assert.False(Game.Get<RewardsPresenter>().IsShown);
    }

    public bool Sees(string name) => Game.Root.GetBelow<Component>().Any(part => part.Object.Name == name);
    public bool Reads(string text) => Game.Root.GetBelow<Text>().Any(label => label.Value == text);

    /// <summary>The texts that show on an offer's tile.</summary>
    public string[] Tile(string offer) => Texts(Game.See($"shop_item_{offer}").Get<ShopItemView>()!);

    public static string[] Texts(Component part) => [.. part.Object.GetBelow<Text>().Select(label => label.Value)];

    public void Dispose() => Game.Dispose();
}
