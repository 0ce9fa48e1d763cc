using Engine;
using Halden.Data;
using Halden.Shops.BankShop;
using Halden.Ui.Main;

namespace Bench.Client;

/// <summary>A frame of the scrolling shop, up to the calls that draw. Peer: our limit.</summary>
sealed class ShopScrollTime : IMeasure
{
    public string Name => "shop.scroll.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
        var scope = game.App.Scope;
        scope.Get<MainPresenter>().LoadAndShowWindow(default).Forget();
        scope.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Shop, immediate: true);

        var scroll = scope.Get<BankShopPresenter>().GetView()!.Object.GetAbove<SnapScroll>()!;
        return (game.TimeScrolling(watch, scroll, framesPerWay: 120, warmUpFrames: 1200), .3);
    }
}
