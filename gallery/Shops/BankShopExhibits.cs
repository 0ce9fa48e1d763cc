/*
 * Pictures the bank shop, its special offer and the purchase popups. Exhibits that need a special
 * offer call AddSpecialOffer before their window loads, so that the offer is already there to be
 * shown. Those for purchases hand an item to Confirm, which loads the popup and then shows it. The
 * items come from the shop's own offers or are built here, where a certain price or state is
 * wanted.
 */
using Engine;
using Halden.Data;
using Halden.Shops.BankShop;
using Halden.Shops.OfferPopup;
using Halden.Shops.Offers;
using Halden.Shops.PurchaseConfirm;
using Halden.Shops.SuccessPurchase;
using Halden.Ui.Main;
using Quillfen.Stratum.Data;

namespace Gallery.Shops;

static class BankShopExhibits
{
    /// <summary>With a special offer, and a deal that is bought.</summary>
    [Exhibit("shop", typeof(BankShopView), After = 2)]
    static async Task Page(MainPresenter main, ShopOffersService offers)
    {
        AddSpecialOffer(offers);
        // Sold before the page loads, so it is drawn as bought from the start. The id must exist
        // among the loaded offers, or the call fails on null.
        offers.GetOffer("daily_common_2")!.MarkAsSold();
        await main.LoadAndShowWindow(default);
        main.JumpTo(MainScrollTabEnum.Shop, immediate: true);
    }

    /// <summary>
    /// The popup is opened for one currency, here the hard one.
    /// </summary>
    [Exhibit("shop_popup", typeof(BankShopPopupView), After = 2)]
    static Task Popup(BankShopPopupPresenter popup) => popup.LoadAndShowWindow(CurrencyTypeEnum.Hard, default);

    [Exhibit("offer_widget")]
    static Task Widget(MainPresenter main, ShopOffersService offers)
    {
        AddSpecialOffer(offers);
        return main.LoadAndShowWindow(default);
    }

    /// <summary>
    /// AddSpecialOffer runs while the arguments are evaluated, so the offer is registered before
    /// the popup is bound to it.
    /// </summary>
    [Exhibit("offer_popup", typeof(OfferPopupView))]
    static Task OfferPopup(OfferPopupPresenter popup, ShopOffersService offers) => popup.BindAndShow(AddSpecialOffer(offers), default);

    [Exhibit("purchase_card", typeof(PurchaseConfirmPopupView))]
    static Task Card(PurchaseConfirmPopupPresenter popup, ShopOffersService offers) => Confirm(popup, offers.GetOffer("daily_epic")!);

    [Exhibit("purchase_chest")]
    static Task Chest(PurchaseConfirmPopupPresenter popup)
    {
        // The discount is a fraction here, .25 for a quarter, while the special offer's data below
        // writes a whole number, 50.
        var price = new PriceModel([new(CurrencyTypeEnum.Hard, 30)], isPurchased: false, discount: .25f);
        return Confirm(popup, new("daily_chest", prices: [price], rewards: [new(RewardTypeEnum.Chest, 1) { item = "chest_jade" }]));
    }

    [Exhibit("purchase_gems")]
    static Task Gems(PurchaseConfirmPopupPresenter popup, ShopOffersService offers) => Confirm(popup, offers.GetOffer("hard_pouch")!);

    /// <summary>One price is paid already, the other can be paid three more times.</summary>
    [Exhibit("purchase_two_prices")]
    static Task TwoPrices(PurchaseConfirmPopupPresenter popup) => Confirm(popup, new LimitedItem());

    [Exhibit("purchase_success", typeof(SuccessPurchasePopupView))]
    static async Task Success(SuccessPurchasePopupPresenter popup)
    {
        // Loading and showing are two steps: the window must be loaded before ShowAndWait is
        // called, as in Confirm.
        await popup.LoadWindow(default);
        await popup.ShowAndWait(default);
    }

    static async Task Confirm(PurchaseConfirmPopupPresenter popup, ShopItemModel item)
    {
        await popup.LoadWindow(default);
        await popup.ShowAndWait(item, default);
    }

    /// <summary>
    /// Registers the one special offer and returns the model that the service made of it, not the
    /// parsed data.
    /// </summary>
    static ShopSpecialOfferModel AddSpecialOffer(ShopOffersService offers)
    {
        // The product id must be the product name, one separator and the price, because
        // SamplePrices cuts off the name's length plus one. From "boxes.1.99" it drops six
        // characters and reads 1.99; an id of another form would fail to parse or give a wrong
        // price.
        var data = new DataParser().Parse<ShopSpecialOfferData>("""
            {"product_name": "boxes", "product_id": "boxes.1.99", "client": {"discount": 50, "layout": {
                "bank_blueprint_name": "special_offer_banner", "widget_blueprint": "special_offer_widget",
                "full_screen_offer_blueprint_name": "special_offer_popup",
                "meta": {
                    "title": "offer_special_welcome", "character": "art/hard_m", "widget_character": "art/chest_gold",
                    "background_gradient_1": "#FFB45C", "background_gradient_2": "#E85A76", "rounded_gradient_1": "#A83A82",
                    "rounded_gradient_2": "#6B2A8C", "pattern_color": "#FFE9A8",
                    "widget_background_color": "#E85A76", "widget_pattern_color": "#FFE9A8",
                    "rewards_slots": [
                        {"type": "chest", "item": "chest_sun", "count": 2, "big_slot": true},
                        {"type": "currency", "item": "hard", "count": 170},
                        {"type": "cardexp", "item": "rocket", "count": 10}]}}}}
            """)!;
        // The end is not in the text above but set 71 hours ahead of the loop's clock, so the
        // offer still runs whatever date that clock shows.
        data.endtime = Loop.Current.Clock.Utc.AddHours(71).ToUnixTimeSeconds();
        // The key is the name by which the offer is fetched in the next step, so both must stay
        // the same.
        offers.SetSpecialOffers(new Dictionary<string, ShopSpecialOfferData> { ["special_welcome"] = data });
        return offers.GetSpecialOffer("special_welcome")!;
    }

    /// <summary>
    /// An item with two prices of one currency each: 20 of the PvP shop's, already paid, and 8 hard
    /// with a discount of .2. It is a class of its own because the amounts are given by overriding
    /// methods.
    /// </summary>
    sealed class LimitedItem() : ShopItemModel("sample",
        prices: [new([new(CurrencyTypeEnum.PvpShop, 20)], isPurchased: true), new([new(CurrencyTypeEnum.Hard, 8)], false, .2f)],
        rewards: [new(RewardTypeEnum.RandomCardExp, 8) { item = "rare" }])
    {
        // Both overrides ignore the index, so the price that is already paid reports an amount of
        // 3 too.
        public override bool HasAmount(int index) => true;
        public override int GetAmount(int index) => 3;
    }
}
