using Engine;
using Halden.Data;
using Halden.Shops.BankShop;
using Halden.Ui.Main;
using SkiaSharp;

namespace Bench.Client;

/// <summary>A frame of the scrolling shop, up to the calls that draw. Peer: our limit.</summary>
sealed class ShopScrollTime : IMeasure
{
    public string Name => "shop.scroll.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
        using var canvas = new SKNoDrawCanvas(1080, 1920);
        var scope = game.App.Scope;
        scope.Get<MainPresenter>().LoadAndShowWindow(default).Forget();
        scope.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Shop, immediate: true);

        var scroll = scope.Get<BankShopPresenter>().GetView()!.Object.GetAbove<SnapScroll>()!;
        void Frame()
        {
            scroll.NormalizedPosition = scroll.NormalizedPosition with { Y = Ease.PingPong(game.App.Loop.Clock.Frame / 120d) };
            game.App.Screen.Draw(canvas, game.Frame());
        }
        for (int i = 0; i < 1200; i++) Frame();
        return (watch.Time(Frame) / 1e6, .3);
    }
}
