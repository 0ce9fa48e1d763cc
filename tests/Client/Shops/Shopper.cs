using Engine;
using Halden.App.States;
using Halden.Cards.RewardWindow;
using Halden.Common;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Data.Wallet;
using Halden.Scenarios;
using Halden.Shops.BankShop;
using Halden.Shops.Items;
using Halden.Ui.Main;
using Server.Host;

namespace Tests;

/// <summary>A new player in the menu, and what he does in the bank shop.</summary>
sealed class Shopper : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("shop");

    public Shopper() => Game = SignedIn.EnterMenu(folder);

    public HeadlessGame Game { get; }
    public PlayerId Id => Get<UserController>().UserId;
    public long Coins => Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
    public long Gems => Get<WalletController>().GetMoney(CurrencyTypeEnum.Hard);

    public T Get<T>() where T : class => Game.App.Scope.Get<T>();

    public void OnServer<T>(Action<T> change) where T : notnull => Game.Server!.Get<Turns>().Run(() => change(Game.Server.Get<T>()));

    /// <summary>Scrolls the shop's page to an offer and taps it.</summary>
    public void Choose(string offer)
    {
        ((IUILocator)Get<BankShopPresenter>()).JumpTo(offer);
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

    /// <summary>Goes through the reward window and the chests behind it.</summary>
    public void TakeGoods()
    {
        Assert.True(Get<RewardsPresenter>().IsShown);
        for (int step = 0; step < 120 && Get<RewardsPresenter>().IsShown; step++) Press(EditCommand.Enter);
        Assert.False(Get<RewardsPresenter>().IsShown);
    }

    public void Press(EditCommand key)
    {
        Get<Keyboard>().Edit(key);
        Game.Run(.5);
    }

    public void Restart()
    {
        Get<GlobalStateController>().Restart();
        Game.Run(5);
        Assert.True(Get<MainPresenter>().IsShown);
    }

    public bool Sees(string name) => Game.Root.GetBelow<Component>().Any(part => part.Object.Name == name);
    public bool Reads(string text) => Game.Root.GetBelow<Text>().Any(label => label.Value == text);

    /// <summary>The texts that show on an offer's tile.</summary>
    public string[] Tile(string offer) => Texts(Game.See($"shop_item_{offer}").Get<ShopItemView>()!);

    public static string[] Texts(Component part) => [.. part.Object.GetBelow<Text>().Select(label => label.Value)];

    public void Dispose()
    {
        Game.Dispose();
        folder.Delete(recursive: true);
    }
}
