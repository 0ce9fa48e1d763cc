/*
 * Pictures the slot machine, its jackpot and the currency exchanger. The jackpot exhibits load the
 * window first and then trigger the event, so that the open window can react to it.
 */
using Engine;
using Halden.Data;
using Halden.Services.Ads;
using Halden.Shops.Exchanger;
using Halden.Shops.SlotMachine;
using Quillfen.Stratum.Events;

namespace Gallery.Shops;

static class SlotMachineExhibits
{
    [Exhibit("slots", typeof(SlotsView), After = 3)]
    static Task Machine(SlotsPresenter slots, SlotsController controller, SlotsService service, AdsController ads)
    {
        // Ads, jackpot value and the free ad turn are set before loading, so the window finds them
        // when it opens.
        ads.StartSdk();
        controller.CurrentJackpotValue = 12_485;
        service.SetAdAvailable(true);
        return slots.LoadAndShowWindow(default);
    }

    [Exhibit("slots_jackpot_taken")]
    static async Task Taken(SlotsPresenter slots, EventDispatcher events)
    {
        await slots.LoadAndShowWindow(default);
        events.Trigger(new OnJackpotHeroChanged(IsSelfJackpot: false, 12_485));
    }

    [Exhibit("slots_jackpot", After = 4)]
    static async Task Jackpot(SlotsPresenter slots, EventDispatcher events)
    {
        await slots.LoadAndShowWindow(default);
        events.Trigger(new OnJackpotHeroChanged(IsSelfJackpot: true, 12_485));
        // The view is there only once the window has loaded, hence after the await.
        var view = slots.GetView()!.Object;
        // All reels are set spinning by hand before StopSpin is told the result, as no real spin
        // was asked for.
        foreach (var reel in view.GetBelow<Reel>()) reel.StartSpin();
        view.Get<SlotsView>()!.StopSpin("crowns");
    }

    [Exhibit("exchanger", typeof(CurrencyShopView))]
    static Task Exchanger(CurrencyShopPresenter exchanger) => exchanger.LoadAndShowWindow(ExchangerTypeEnum.CasinoTokens, default);
}
