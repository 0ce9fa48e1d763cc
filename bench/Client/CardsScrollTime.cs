using Engine;
using Halden.Cards.Inventory;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Ui.Main;
using SkiaSharp;

namespace Bench.Client;

/// <summary>A frame of the scrolling collection with ten times our cards, up to the calls that draw. Peer: our limit.</summary>
sealed class CardsScrollTime : IMeasure
{
    public string Name => "cards.scroll.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
        using var canvas = new SKNoDrawCanvas(1080, 1920);
        var scope = game.App.Scope;
        var cards = scope.Get<CardService>().GetCards().ToArray();
        var owned = cards.Index().ToDictionary(card => card.Item.Id.Value!, card => new OnSyncCardsCommand.CardData { level = 3, exp = card.Index });
        scope.Get<QvCommandServer>().SimulateCommand(new OnSyncUserCommand { data = new() { leagueId = "paper", maxRating = 5000, level = 1 } });
        scope.Get<QvCommandServer>().SimulateCommand(new OnSyncCardsCommand { data = owned });
        scope.Get<MainPresenter>().LoadAndShowWindow(default).Forget();
        scope.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Inventory, immediate: true);

        var view = scope.Get<InventoryPresenter>().GetView()!.Object.Get<InventoryView>()!;
        view.UpdateView(new(0), Enumerable.Repeat(cards, 10).SelectMany(all => all));
        var scroll = view.Object.GetAbove<SnapScroll>()!;
        void Frame()
        {
            scroll.NormalizedPosition = scroll.NormalizedPosition with { Y = Ease.PingPong(game.App.Loop.Clock.Frame / 600d) };
            game.App.Screen.Draw(canvas, game.Frame());
        }
        // Down and up several times: every picture has been made then, and the compiler has finished with the frame.
        for (int i = 0; i < 6000; i++) Frame();
        return (watch.Time(Frame) / 1e6, .3);
    }
}
