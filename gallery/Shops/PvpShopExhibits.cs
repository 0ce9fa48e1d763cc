/*
 * Pictures the PvP shop: open, as seen from the main window, and closed. No server data is needed,
 * since the exhibits feed the client made-up commands before the window loads. Good builds the
 * goods with their prices.
 */
using Engine;
using Halden.Data;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Net;
using Halden.Shops.PvpShop;
using Halden.Ui.Main;
using Server.Content;
using static Halden.Shops.PvpShop.OnSyncPvpShopCommand.LevelData;

namespace Gallery.Shops;

static class PvpShopExhibits
{
    [Exhibit("pvp_shop", typeof(PvpShopView))]
    static Task Shop(PvpShopPresenter shop, QvCommandServer commands)
    {
        long end = Loop.Current.Clock.Utc.AddHours(60).ToUnixTimeSeconds();
        // The doubled dollar sign keeps single braces as JSON and puts the value in at {{end}}, 60
        // hours ahead of the loop's clock.
        commands.SimulateCommand<OnEventStatusChangedCommand>($$"""{"ident": "pvp_shop", "status": "active", "end_time": {{end}}}""");
        var sold = Good("soft 100", badges: 12);
        // The good has one entry in its prices, at index 0, so a progress of 1 stands past the
        // last and leaves nothing to buy.
        sold.softPrice!.progressIndex = 1;
        RewardData film = new() { adActionId = "duel_film", oneReward = [ItemText.Read("pvp_shop_coin 10")] };
        RewardData[] goods = [Good("archer 20", badges: 12), sold, Good("rocket 2", badges: 28, gems: 10), film];
        // Both levels share the same array and so the same goods; a change to one of them shows in
        // both.
        shop.OnSyncPvpShopCommand(new() { exp = 24, levels = [new() { rewardItems = goods }, new() { rewardItems = goods }] });
        return shop.LoadAndShowWindow(default);
    }

    [Exhibit("pvp_shop_key")]
    static Task Key(MainPresenter main, QvCommandServer commands)
    {
        commands.SimulateCommand(new OnSyncUserCommand { data = new() { leagueId = "felt", rating = 250, maxRating = 250, level = 1 } });
        return main.LoadAndShowWindow(default);
    }

    [Exhibit("pvp_shop_closed", typeof(PvpShopInactivePopupView))]
    static Task Closed(PvpShopInactivePopupPresenter popup) => popup.LoadAndShowWindow(isClosed: false, default);

    /// <summary>
    /// The reward is text of a name and a count, such as "archer 20". Without gems the hard price
    /// is null rather than a price of zero; "rocket 2" has both, 28 badges and 10 gems.
    /// </summary>
    static RewardData Good(string reward, int badges, int gems = 0) => new()
    {
        oneReward = [ItemText.Read(reward)],
        softPrice = new() { prices = [[new(CurrencyTypeEnum.PvpShop, badges)]] },
        hardPrice = gems == 0 ? null : new() { prices = [[new(CurrencyTypeEnum.Hard, gems)]] },
    };
}
