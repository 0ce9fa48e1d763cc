/*
 * Checks shop tiles and the purchase confirmation inside a running game. Each test first calls
 * EnterMenu, which fills the shared player field; Game and Popup read through it, so they can't be
 * used earlier. Tiles come from MakeTile and get their data from ApplyItem, while Confirm opens
 * the popup and hands back its pending answer. Disposing the Shopper at the end of a test also
 * disposes the game.
 */
using Engine;
using Halden.Data;
using Halden.Services.Ads.Practice;
using Halden.Shops.Items;
using Halden.Shops.PurchaseConfirm;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Notifications;

namespace Tests;

/// <summary>The tile and the confirmation that all shops share.</summary>
public sealed class ShopItemTests
{
    static readonly ItemData gems = new(CurrencyTypeEnum.Hard, 7);
    Shopper player = null!;

    HeadlessGame Game => player.Game;
    PurchaseConfirmPopupPresenter Popup => Game.Get<PurchaseConfirmPopupPresenter>();

    /// <summary>
    /// The old price is worked out from price and discount: 47 / (1 - .53) = 100 and 82 / (1 - .59)
    /// = 200. At a discount of 1 that would divide by zero, so just the badge is expected.
    /// </summary>
    [Fact]
    public void Tile_and_confirmation_show_the_same_discount_and_old_price()
    {
        using var running = EnterMenu();
        (float Discount, int Price, string[] Shown)[] cases = [(.53f, 47, ["53%", "100"]), (.59f, 82, ["59%", "200"]), (1, 5, ["100%"])];
        var tile = MakeTile();
        foreach (var (discount, price, shown) in cases)
        {
            var item = new Item("sale", [new([new(CurrencyTypeEnum.Soft, price)], false, discount)], gems);
            Game.Await(tile.ApplyItem(item, default));
            Confirm(item);
            foreach (var view in (Component[])[tile, Popup.GetView()!.Object.Get<BaseView>()!])
            {
                // Badges come before old prices here, which gives the order of the expected texts.
                var discounts = view.Object.GetBelow<SaleBadge>().Concat<Component>(view.Object.GetBelow<OldPrice>());
                Assert.Equal(shown, discounts.Select(part => Shopper.Texts(part)[0]));
            }
        }
    }

    [Fact]
    public void A_tile_keeps_nothing_of_its_last_item()
    {
        using var running = EnterMenu();
        Game.ExpectErrors("has no rewards");
        var used = MakeTile();
        var film = new ShopItemModel("film", "shop_film", "old title", prices: [new("shop_film", false)], rewards: [gems]);
        // These differ from the film in what they lack or add: no price model, two rewards, no
        // rewards at all. The last one causes the expected error.
        Item[] later = [new("store", [], gems), new("bundle", [Coins(5)], gems, gems), new("empty", [Coins(5)])];
        foreach (var item in later)
        {
            Game.Await(used.ApplyItem(film, default));
            Game.Run(.3);
            var fresh = MakeTile();
            // Both tiles get the item at the same moment, so that anything that moves with time
            // stands alike on both.
            Game.Await(Task.WhenAll(used.ApplyItem(item, default), fresh.ApplyItem(item, default)));
            Assert.Equal(Shopper.Texts(fresh), Shopper.Texts(used));
            Assert.Equal(Looks(fresh), Looks(used));
        }

        static object[] Looks(Component tile) => [.. tile.Object.GetBelow<Image>().Select(image => (object)(image.Sprite, image.Rect.Scale))];
    }

    [Fact]
    public void A_tile_that_was_hidden_when_a_film_came_offers_it()
    {
        using var running = EnterMenu();
        var tile = MakeTile();
        Game.Await(tile.ApplyItem(new("film", "shop_film", prices: [new("shop_film", false)], rewards: [gems]), default));
        // Showing a film makes the next one unavailable for a while, which the tile tells with
        // "Not now".
        Game.Get<PracticeFilms>().ShowRewardedVideo(PracticeFilms.DefaultPlacement);
        Assert.Contains("Not now", Shopper.Texts(tile));
        tile.Object.Active = false;
        // The film and the pause after it end while the tile is inactive, so it must look again
        // when it comes back.
        Game.Run(PracticeFilms.Seconds + PracticeFilms.SecondsBetween + 1);
        tile.Object.Active = true;
        Assert.DoesNotContain("Not now", Shopper.Texts(tile));
    }

    [Fact]
    public void The_mark_belongs_to_its_price_also_behind_that_of_the_store()
    {
        using var running = EnterMenu();
        var marks = Game.Get<GuiNotificationController>();
        marks.CreateNotification("store_0");
        var tile = MakeTile();
        Game.Await(tile.ApplyItem(new Item("store", [Coins(5)], gems), default));
        // The store's price is drawn first, yet the index in store_0 counts the price models
        // alone, so the mark belongs to the second view.
        Assert.Equal([false, true], Marked());
        marks.DeleteNotification("store_0");
        Assert.Equal([false, false], Marked());

        bool[] Marked() => [.. tile.Object.GetBelow<ShopItemPriceView>().Select(price => Shopper.Texts(price).Contains("!"))];
    }

    [Fact]
    public void A_discount_counts_down_again_and_again()
    {
        using var running = EnterMenu();
        var item = new Item("sale", [new([new(CurrencyTypeEnum.Soft, 75)], false, .25f)], gems);
        // After 3.2 seconds the countdown of 2.5 is .7 into its second round; 1.8 seconds are
        // left, shown as 00:01.
        item.SetDiscountTime(2.5f);
        Game.Run(3.2);
        var tile = MakeTile();
        Game.Await(tile.ApplyItem(item, default));
        Assert.Contains("00:01", Shopper.Texts(tile));
    }

    [Fact]
    public void The_confirmation_tells_which_price_was_chosen_and_whether_it_can_be_paid()
    {
        using var running = EnterMenu();
        // 201 coins are one more than a new player has, while 30 gems can be paid.
        var item = new Item("two", [Coins(201), new([new(CurrencyTypeEnum.Hard, 30)])], gems);
        (string Button, bool IsSuccess, int Index)[] choices = [("price_1", true, 1), ("closeButton", false, -1), ("price_0", false, 0)];
        foreach (var (button, isSuccess, index) in choices)
        {
            var choice = Confirm(item);
            // With two prices Enter must choose nothing; otherwise the first case would not end
            // with price_1.
            Game.Press(EditCommand.Enter);
            Game.Click($"purchase_confirm_two/{button}");
            Assert.Equal(new(isSuccess, index), Game.Await(choice));
            Assert.Equal(index == 0, player.Sees("NotEnoughMoneyPopupView"));
        }
    }

    [Fact]
    public void A_second_confirmation_takes_the_place_of_the_first()
    {
        using var running = EnterMenu();
        using var firstWindow = new CancellationTokenSource();
        var first = Confirm(new Item("first", [Coins(11)], gems), firstWindow.Token);
        var second = Popup.ShowAndWait(new Item("second", [Coins(22)], gems), default);
        // The token of the replaced call must not close the window, which now belongs to the
        // second.
        firstWindow.Cancel();
        Game.Run(.5);
        Assert.True(first.IsCanceled);
        Assert.Contains("22", Shopper.Texts(Game.See("purchase_confirm_second").Get<BaseView>()!));
        Game.Press(EditCommand.Enter);
        Assert.True(Game.Await(second).IsSuccess);
    }

    Shopper EnterMenu()
    {
        player = new();
        return player;
    }

    static PriceModel Coins(int amount) => new([new(CurrencyTypeEnum.Soft, amount)]);

    ShopItemView MakeTile() => Game.Get<ShopItemViewFactory>().Create(Game.Get<GuiController>().GetRoot(UILayerEnum.Main)!.Object);

    /// <summary>
    /// The window has to be loaded before ShowAndWait. The returned task is usually still open, as
    /// the player has yet to choose.
    /// </summary>
    Task<PurchaseConfirmPopupPresenter.PurchaseConfirmInfo> Confirm(ShopItemModel item, CancellationToken token = default)
    {
        Game.Await(Popup.LoadWindow(default));
        var choice = Popup.ShowAndWait(item, token);
        Game.Run(.5);
        return choice;
    }

    /// <summary>The one with the id "store" is sold for real money too.</summary>
    sealed class Item(string id, PriceModel[] prices, params ItemData[] rewards)
        : ShopItemModel(
            id, productName: id == "store" ? "gems" : null, productId: id == "store" ? "gems.0.99" : null, prices: prices, rewards: rewards)
    {
        public override string GetNotificationId(int index) => $"{Id}_{index}";
    }
}
