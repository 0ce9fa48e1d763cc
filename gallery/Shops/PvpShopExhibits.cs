using Halden.Shops.PvpShop;

namespace Gallery.Shops;

static class PvpShopExhibits
{
    [Exhibit("pvp_shop")]
    static Task Shop(PvpShopPresenter shop)
    {
        shop.AddPvpShopExp(24);
        return shop.LoadAndShowWindow(default);
    }

    [Exhibit("pvp_shop_closed")]
    static Task Closed(PvpShopInactivePopupPresenter popup) => popup.LoadAndShowWindow(isClosed: false, default);
}
