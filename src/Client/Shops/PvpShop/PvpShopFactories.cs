/*
 * Supplies the blueprint references from the settings with which the base factory creates tiles
 * and levels; the tile factory hands its product out as the general ShopItemView, which LevelView
 * works with.
 */
using Engine;
using Halden.App;
using Halden.Shops.Items;
using Halden.Ui.Pools;

namespace Halden.Shops.PvpShop;

public sealed class PvpShopItemViewFactory(Scope container, GameSettings settings) : BaseFactory<ShopItemView>(container), IDefaultBindGlobal
{
    protected override string BlueprintRef => settings.pvpShopItemViewRef;
}

public sealed class PvpShopLevelViewFactory(Scope container, GameSettings settings) : BaseFactory<LevelView>(container), IDefaultBindGlobal
{
    protected override string BlueprintRef => settings.pvpShopLevelViewRef;
}
