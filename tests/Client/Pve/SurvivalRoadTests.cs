/*
 * Tests the road of survival regions around the matches: what is locked or open, when its camera
 * rests, and what becomes of a match that expires or cannot start. Most tests click through a
 * SurvivalPlayer, and some change the server's stores or calendar and then sync, so that the
 * client learns of it. Cloud amounts and button names tell which state a region is in.
 */
using Halden.App.States;
using Halden.Art.Road;
using Halden.Data;
using Halden.Data.Decks;
using Halden.Data.Wallet;
using Halden.Match;
using Halden.Pve.Road;
using Halden.Services.Previews;
using Halden.Ui.Home;
using Halden.Ui.Oops;
using Server.Survival;

namespace Tests;

public class SurvivalRoadTests
{
    /// <summary>
    /// One amount per region in the order of the scene: 1 is fully covered and 0 is clear.
    /// </summary>
    static float[] Clouds(HeadlessGame game) =>
        [.. game.App.Scenes.Lasting.GetBelow<CloudCover>().Select(cover => cover.Amount)];

    [Fact]
    public void The_road_is_locked_at_first_and_clears_region_by_region()
    {
        using var player = new SurvivalPlayer(isQualified: false);
        var game = player.Game;
        Assert.True(game.Has("lockedContainer"));
        Assert.Equal([1, 1, 0, 0, 0, 0], game.App.Scenes.Lasting.GetBelow<NumberPlate>().Select(plate => plate.Alpha));
        player.Choose(0);
        Assert.False(game.Has("SurvivalPopupView"));

        // The rating changes on the server, and the sync brings the opened region to the client.
        game.Reach(100);
        player.Sync();
        game.TakeAllRewards();
        game.Run(1);
        Assert.False(game.Has("lockedContainer"));
        Assert.Equal([0, 1, 1, 1, 1, 1], Clouds(game));
        Assert.Equal(["lawn"], game.Get<SurvivalPresenter>().GetOpenedFogLevels());
        player.Choose(1);
        Assert.True(game.Has("HintView"));

        // A drag that begins on a flag takes the road along, and chooses nothing.
        float Height() => game.App.Screen.ToPixels(game.See("flag_0").Rect.Position).Y;
        float before = Height();
        // Thirty steps of 10 pixels. The flag may lag by up to 30 pixels, and the button stays
        // down, so the drag is judged while it lasts.
        game.Drag("flag_0", 0, -300, steps: 30, release: false);
        Assert.InRange(before - Height(), 270, 300);
        Assert.False(game.Has("SurvivalPopupView"));
    }

    [Fact]
    public void The_road_rests_while_it_is_not_seen_and_returns_after_the_figure_of_a_card()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        var previews = game.Get<PreviewController>();
        player.Choose(0);
        Assert.False(previews.PreviewCamera!.IsEnabled);

        game.Click($"SurvivalPopupView/{game.See("SurvivalPopupView").GetBelow<HomeCardView>().First().Object.Name}");
        game.Run(.5);
        // A sync while the card's figure is shown must not put the road back in its place.
        player.Sync();
        game.Run();
        Assert.Null(previews.PickPreviewSceneObject()!.Get<SurvivalPreview>());
        // The first press closes the card and the second the region's window, after which the road
        // is the preview again.
        game.PressEscape();
        game.PressEscape();
        Assert.NotNull(previews.PickPreviewSceneObject()!.Get<SurvivalPreview>());
        Assert.True(previews.PreviewCamera.IsEnabled && game.Has("flag_0"));

        game.Click("tab_home");
        game.Run(1);
        Assert.False(previews.PreviewCamera.IsEnabled);
    }

    /// <summary>
    /// Lets a left match expire while its window is open, then claims it. If the saved match is
    /// gone, the claim has to end on the road without pay.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void An_expired_match_is_paid_once(bool isStillThere)
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        // Just over a minute, so the match is worth exactly one minute of coins.
        game.Run(62);
        player.Leave();
        long coins = game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);
        game.MoveCalendar(TimeSpan.FromDays(1) - TimeSpan.FromSeconds(10));
        player.Sync();
        player.Choose(0);
        // Crosses the end of the day, ten seconds away at most. The window has to close by itself
        // and the road gives way to the claim.
        game.Run(12);
        game.TakeAllRewards();
        Assert.False(game.Has("SurvivalPopupView") || game.Has("flag_0"));

        if (!isStillThere) game.Server!.Get<SavedMatchStore>().Delete(game.Self());
        game.ExpectErrors("no such match");
        game.Click("claimRewardWithResultsButton");
        game.Run(.5);
        Assert.Equal(isStillThere, game.Has("GameSurvivalResultsView"));
        if (isStillThere) player.TakeResults();
        Assert.True(game.Has("flag_0"));
        Assert.Equal(coins + (isStillThere ? SurvivalPlayer.CoinsAMinute : 0), game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft));
        game.AssertMirrorsServer();
    }

    [Fact]
    public void A_deck_with_an_empty_place_begins_no_match()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        var deck = game.Get<DeckService>().GetActiveDeck();
        // Keeps the number of places but empties the last one, so a check of the deck's length
        // alone would let it through.
        game.Get<DeckService>().UpdateDeck(new(deck.Id, deck.Name, [.. deck.Cards.SkipLast(1), default]));
        player.Choose(0);
        AssertRefused("startMatchButton");
        game.PressEscape();
        game.Click("tab_home");
        game.Run(1);
        AssertRefused("startButton");

        void AssertRefused(string button)
        {
            game.Click(button);
            game.Run(1);
            Assert.Equal("The deck needs 16 cards", game.Hint());
            // Waits on after the hint, in case a match would still begin late.
            game.Run(5);
            Assert.False(game.Get<GameService>().HasGame);
        }
    }

    [Fact]
    public void A_start_in_a_closed_region_ends_in_the_error_window()
    {
        using var player = new SurvivalPlayer();
        player.Game.ExpectErrors("Match abort");
        // Calls the start directly, as the road offers no button for a closed region.
        player.Game.Get<GlobalStateController>().StartPvE("hill", "survival_6");
        player.Game.Run(1);
        Assert.True(player.Game.Get<OopsPresenter>().IsShown);
    }

    [Fact]
    public void A_region_that_opens_offers_no_start_while_another_one_has_a_match()
    {
        using var player = new SurvivalPlayer();
        var game = player.Game;
        player.Start();
        player.Leave();
        // Sets the opening 8 seconds ahead. The first asserts see the region still closed, and the
        // run of 10 seconds below passes the moment.
        game.Server!.Get<RegionStore>().Save(game.Self(), new("pond", game.GetUtcNow().ToUnixTimeSeconds() + 8));
        player.Sync();
        game.Run();
        player.Choose(1);
        Assert.True(game.Has("openingButton") && game.Has("locked_1"));
        Assert.Equal(game.Read("HomeView/deckNameLabel"), game.Read("SurvivalPopupView/deckNameLabel"));
        game.Run(10);
        Assert.True(player.Pve.GetRegion("pond")!.IsOpened);
        // Once open, the region points to the match that waits in the other one instead of
        // offering a start.
        Assert.Equal(
            [false, false, true], ((string[])["openingButton", "startMatchButton", "alreadyMatchButton"]).Select(game.Has));
    }
}
