using Engine;
using Halden.Shops.Items;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.PvpShop;

/// <summary>The shops' tile, larger: only two stand in a row.</summary>
[Template("pvp_shop_item")]
public sealed class PvpShopItemView : ShopItemView
{
    const float zoom = 1.2f;

    protected override Component Build()
    {
        var tile = base.Build().Pin(.5f, .5f);
        tile.Rect.Scale = new(zoom);
        var size = tile.Rect.Preferred * zoom;
        return Layers(tile).Size(size.X, size.Y);
    }
}
