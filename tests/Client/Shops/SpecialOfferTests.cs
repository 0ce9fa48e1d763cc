/*
 * Follows special offers from their first appearance to their end, as popup, menu widget and shop
 * banner. ReachOffer brings the player to the point where the server makes the offer, whereas Sync
 * puts made-up offers straight into the client's ShopOffersService. Both need EnterMenu first,
 * because Game and Popup read the shared player field. AssertGone then looks for the popup, the
 * widget and the shop's group.
 */
using Engine;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Scenarios;
using Halden.Shops.OfferPopup;
using Halden.Shops.Offers;
using Halden.Ui;
using Halden.Ui.Main;
using Server.Players;

namespace Tests;

public sealed class SpecialOfferTests
{
    const string banner = "BankShopView/offer_banner_special_welcome", widget = "offer_widget_special_welcome";
    static readonly int gems = Balance.Offer("special_welcome", "hard");
    Shopper player = null!;

    HeadlessGame Game => player.Game;
    OfferPopupPresenter Popup => Game.Get<OfferPopupPresenter>();

    [Fact]
    public void An_offer_comes_as_banner_widget_and_one_popup_and_goes_when_its_time_is_over()
    {
        using var running = EnterMenu();
        ReachOffer();
        Assert.True(Popup.IsShown);
        string[] texts = Shopper.Texts(Game.See("OfferPopupView").Get<Widget>()!);
        // The offer runs for 72 hours; a moment after its start less than 3 days are left, hence
        // 2d 23h.
        Assert.All(["Welcome box", "2d 23h", $"{gems}", "50%"], text => Assert.Contains(text, texts));
        Game.Press(EditCommand.Escape);
        Game.Restart();
        // After a restart the popup must not come a second time, while the banner stays.
        Assert.False(Popup.IsShown);
        Game.See(banner);

        // A minute before its end.
        Game.MoveCalendar(TimeSpan.FromHours(72) - TimeSpan.FromMinutes(1));
        Game.Restart();
        Game.Press(EditCommand.Escape);
        Game.Click(widget);
        Assert.True(Popup.IsShown);
        // The last minute runs out while the popup is open, which must then close without a tap.
        Game.Run(60);
        AssertGone();
        Game.Restart();
        AssertGone();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_offer_that_is_bought_gives_its_goods_once_and_goes(bool inShop)
    {
        using var running = EnterMenu();
        Game.ExpectErrors("Failed to purchase");
        ReachOffer();
        if (inShop)
        {
            Game.Press(EditCommand.Escape);
            Game.Get<MainPresenter>().JumpTo(MainScrollTabEnum.Shop, immediate: true);
            Game.Run(1);
        }
        // The cancelled payment stays open on the server, and must neither block the next nor be told as a refusal.
        foreach (string answer in (string[])["cancelButton", "payButton"])
        {
            Game.Click(inShop ? $"{banner}/buyButton" : "OfferPopupView/buyButton");
            Game.Run(1);
            Assert.False(player.Sees("HintView"));
            Game.Click(answer);
            Game.Run(2);
        }
        string gemsInChest = "";
        for (int step = 0; step < 120 && Game.Get<RewardsPresenter>().IsShown; step++)
        {
            Game.Press(EditCommand.Enter);
            // The label can go away before the loop ends, so its last text is kept for the
            // comparison with the wallet.
            if (player.Sees("currencyTotalLabel")) gemsInChest = Game.Read("currencyTotalLabel");
        }
        // The success popup is expected only for a purchase in the shop.
        Assert.Equal(inShop, player.Sees("SuccessPurchasePopupView"));
        Game.Press(EditCommand.Escape);

        // 30 gems are the player's own, the offer adds its fixed sum, and the last 10 to 15 vary.
        // A second helping of that fixed sum must not be in the wallet.
        Assert.InRange(player.Gems, 30 + gems + 10, 30 + gems + 15);
        Assert.Equal($"{player.Gems}", gemsInChest);
        Game.AssertMirrorsServer();
        AssertGone();
        Game.Restart();
        AssertGone();
    }

    [Fact]
    public void The_popup_prefers_weight_and_keeps_its_turn_through_a_lesson()
    {
        using var running = EnterMenu();
        Sync(("special_welcome", false, "special_offer"), ("special_tin", true, "special_offer"));
        var lessons = Game.Get<ScenarioService>();
        // In a lesson the popup is held back, but that must not use up its turn: the second round
        // shows it.
        foreach (bool inLesson in (bool[])[true, false])
        {
            lessons.SetMetaStepActive(inLesson);
            Game.Await(Popup.LoadIfNeed(default));
            Game.Await(Popup.ShowIfNeedOnMainMenuEnter(default));
            Assert.Equal(!inLesson, Popup.IsShown);
        }
        var shown = Assert.Single(Game.See("OfferPopupView").GetBelow<OfferPopupInnerView>());
        // Sync uses the id as title, so this text tells which offer won: the one with a weight.
        Assert.Contains("special_tin", Shopper.Texts(shown));

        // The other offer has not shown itself yet, but one popup holds back all.
        Game.Press(EditCommand.Escape);
        Game.Await(Popup.LoadIfNeed(default));
        Game.Await(Popup.ShowIfNeedOnMainMenuEnter(default));
        Assert.False(Popup.IsShown);
    }

    [Fact]
    public void A_double_click_on_a_widget_leaves_no_window_behind_that_would_take_the_next_Escape()
    {
        using var running = EnterMenu();
        Sync(("special_welcome", true, "special_offer"));
        Game.Run(1);

        // Both clicks land in one frame, before the first window can cover the widget.
        Game.ClickWithinFrame(widget, widget);
        Game.Run(1);
        Game.Click("OfferPopupView/closeButton");
        // A second window left behind would be the current presenter here.
        Assert.Same(Game.Get<MainPresenter>(), Game.Get<GuiController>().GetCurrentPresenter(false));
    }

    [Fact]
    public void The_popup_closes_when_the_server_takes_its_offer_back()
    {
        using var running = EnterMenu();
        ReachOffer();
        // The set now comes from Sync. An offer with the same id keeps the popup open; the next
        // set lacks that id and closes it.
        Sync(("special_welcome", true, "special_offer"));
        Assert.True(Popup.IsShown);

        Sync(("special_tin", true, "special_offer"));
        Assert.False(Popup.IsShown);
    }

    [Fact]
    public void An_offer_without_templates_stops_neither_the_menu_nor_later_offers()
    {
        using var running = EnterMenu();
        // The names missing_widget and missing_popup lead to no template, which both the widgets'
        // Tick and the popup's loading run into.
        Sync(("special_welcome", true, "missing"));
        Game.Fail(() => Game.Root.GetBelow<ShopOfferWidgetsView>().Single().Tick());
        Game.Fail(() => Popup.LoadIfNeed(default).Forget());
        Game.Await(Popup.ShowIfNeedOnMainMenuEnter(default));
        Assert.False(Popup.IsShown);

        // A later offer with templates must still get its widget and popup.
        Sync(("special_tin", true, "special_offer"));
        Game.Run(.2);
        Game.Click("offer_widget_special_tin");
        Assert.True(Popup.IsShown);
    }

    Shopper EnterMenu()
    {
        player = new();
        return player;
    }

    /// <summary>
    /// The level is changed in the server's record, so the client has to restart to enter the menu
    /// with it. The epic card is won first, while the player is still in the running game.
    /// </summary>
    void ReachOffer()
    {
        player.WinEpicCard();
        Game.OnServer<PlayerStore>(players =>
        {
            var record = players.Get(player.Id);
            record.Level = 4;
            players.Save(record);
        });
        Game.Restart();
    }

    /// <summary>Each offer has its id as its title.</summary>
    void Sync(params (string Id, bool HasWeight, string Templates)[] offers) =>
        Game.Get<ShopOffersService>().SetSpecialOffers(offers.ToDictionary(offer => offer.Id, offer => new ShopSpecialOfferData
        {
            productName = "boxes",
            productId = "boxes.1.99",
            endtime = Game.GetUtcNow().AddHours(1).ToUnixTimeSeconds(),
            client = new()
            {
                isShowFullScreen = true,
                showWeight = offer.HasWeight,
                layout = new()
                {
                    shopBlueprintName = "special_offer_banner",
                    widgetBlueprintId = $"{offer.Templates}_widget",
                    popupBlueprintId = $"{offer.Templates}_popup",
                    meta = new() { title = offer.Id },
                },
            },
        }));

    void AssertGone()
    {
        Assert.False(Popup.IsShown);
        Assert.False(player.Sees(widget));
        Assert.False(player.Sees("group_special"));
    }
}
