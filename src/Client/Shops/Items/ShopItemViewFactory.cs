/*
 * Gives the base factory the blueprint of shop item views, read from the settings at each access.
 */
using Engine;
using Halden.App;
using Halden.Ui.Pools;

namespace Halden.Shops.Items;

public sealed class ShopItemViewFactory(Scope container, GameSettings settings) : BaseFactory<ShopItemView>(container), IDefaultBindGlobal
{
    protected override string BlueprintRef => settings.shopItemViewRef;
}
