/*
 * Pictures the survival road in its stages and the popups that open above it. Each exhibit
 * describes a player to Show, which builds one sync command, feeds it to the client as if the
 * server had sent it, and opens the main window on the survival tab. The popup exhibits wait for
 * that first and then lay their own window on top. Progress makes up the record of each held
 * region.
 */
using Engine;
using Halden.Combat.Maps;
using Halden.Data;
using Halden.Data.Settings;
using Halden.Net;
using Halden.Pve;
using Halden.Pve.AdPopup;
using Halden.Pve.LevelPopup;
using Halden.Pve.Road;
using Halden.Services.Ads;
using Halden.Ui.Main;

namespace Gallery.Pve;

/// <summary>The survival road and its popups, for a player whose progress is made up.</summary>
static class RoadExhibits
{
    /// <summary>
    /// With -1 Take(0) leaves no region at all, so the command carries empty lists. Such a call
    /// must leave isOpening and savedFor unset, since both read the last region.
    /// </summary>
    [Exhibit("survival_locked")]
    static Task Locked(Scope game) => Show(game, held: -1);

    [Exhibit("survival_road_start", After = 1.6)]
    static Task Start(Scope game) => Show(game, held: 0);

    [Exhibit("survival_road", typeof(SurvivalView), After = 1.9)]
    static Task Road(Scope game) => Show(game, held: 2, isOpening: true);

    [Exhibit("survival_road_end", After = 1.6)]
    static Task End(Scope game) => Show(game, held: 5, savedFor: 3600);

    [Exhibit("survival_expired")]
    static Task Expired(Scope game) => Show(game, held: 1, savedFor: -1);

    [Exhibit("survival_popup", typeof(SurvivalPopupView), After = 1.6)]
    static async Task Popup(Scope game, PveService pve, SurvivalPopupPresenter popup)
    {
        await Show(game, held: 2);
        // The region is looked up only after Show has applied the command, so the popup gets it
        // with the made-up progress.
        await popup.LoadAndShowWindow(pve.GetRegion("pond")!, default);
    }

    [Exhibit("survival_popup_opening", After = 1.6)]
    static async Task Opening(Scope game, PveService pve, SurvivalPopupPresenter popup, AdsController films)
    {
        films.StartSdk();
        await Show(game, held: 2, isOpening: true);
        await popup.LoadAndShowWindow(pve.GetRegion("hedge")!, default);
    }

    [Exhibit("survival_film", typeof(SurvivalAdPopupView))]
    static async Task Film(Scope game, SurvivalAdPopupPresenter popup)
    {
        await Show(game, held: 2, isOpening: true);
        await popup.LoadAndShowWindow(default);
    }

    /// <param name="held">So many regions are held, and the next one is open or being opened.</param>
    /// <param name="savedFor">Seconds for which a match waits in that next one.</param>
    static async Task Show(Scope game, int held, bool isOpening = false, int? savedFor = null)
    {
        game.Get<Preferences>().DeleteAll(); // The clouds that another picture has dissolved.
        long now = game.Get<Clock>().Utc.ToUnixTimeSeconds();
        // One region more than are held: for held 2 these are three, and the last is the one that
        // is open or being opened.
        var regions = game.Get<PveService>().GetAllRegions().Take(held + 1).ToArray();
        // A region that is still opening is kept out of the opened ones. With held 2 and
        // isOpening, two are listed and the third gets only an opening time.
        var sync =
            new OnSyncPveCommand { openedRegions = [.. regions.SkipLast(isOpening ? 1 : 0).Select(region => region.RegionId)] };
        // Held regions get 3, 2, 1, 3, 2 stars in turn; the one after them gets an empty map
        // record.
        foreach (var (i, region) in regions.Index())
            sync.regions[region.RegionId] = new() { maps = [i < held ? Progress(game, region, stars: 3 - i % 3) : new()] };
        if (isOpening) sync.openingRegionsTime[regions[^1].RegionId] = now + 1140;
        // The end is counted from the game's own clock, so -1 gives a match that ran out a second
        // ago and 3600 one with an hour left.
        if (savedFor is { } seconds)
            sync.notFinishedMatch =
                new() { regionId = regions[^1].RegionId, endTime = now + seconds, rewards = [new(CurrencyTypeEnum.Soft, 20)] };
        game.Get<QvCommandServer>().SimulateCommand(sync);

        var main = game.Get<MainPresenter>();
        await main.LoadAndShowWindow(default);
        main.JumpTo(MainScrollTabEnum.Survival, immediate: true);
        await Wait.Seconds(.1, Timing.Unscaled);
    }

    /// <summary>
    /// The stars are not sent; they only shape the figures. Three give all camps and 100 percent,
    /// two leave out the last camp, and one also lowers the explored part to 64. The best time is
    /// the full match duration in each case.
    /// </summary>
    static OnSyncPveCommand.SyncMapData Progress(Scope game, PveRegionModel region, int stars)
    {
        var camps = game.Get<MapService>().GetCampsTiles(region.MapId).SkipLast(stars > 2 ? 0 : 1);
        return new()
        {
            isCompleted = true,
            bestTime = (int)game.Get<ServerSettingsService>().GetMatchDurationTime(GameModeEnum.PvE, region.RegionId),
            exploredPercent = stars > 1 ? 100 : 64,
            defeatedCamps = [.. camps.Select(tile => new DefeatedCampsData { tile = tile, cardId = new("archer") })],
        };
    }
}
