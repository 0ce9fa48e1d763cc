using Engine;
using Halden.Cards.Inventory;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Ui.Main;

namespace Bench.Client;

/// <summary>A frame of the scrolling collection with ten times our cards, up to the calls that draw. Peer: our limit.</summary>
sealed class CardsScrollTime : IMeasure
{
    public string Name => "cards.scroll.time";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        using var game = new MenuGame();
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
        // Down and up several times: every picture has been made then, and the compiler has finished with the frame.
        return (game.TimeScrolling(watch, scroll, framesPerWay: 600, warmUpFrames: 6000), .3);
    }
}
