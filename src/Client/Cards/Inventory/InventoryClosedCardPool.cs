using Engine;
using Halden.App;
using Halden.Ui.Home;
using Halden.Ui.Pools;

namespace Halden.Cards.Inventory;

/// <summary>The items of the cards that are still locked.</summary>
public sealed class InventoryClosedCardPool(Scope container) : AssetryBlueprintPool<HomeCardView>(container), IDefaultBindGlobal
{
    protected override string Key => ProjectInstaller.GetSkinnedBlueprintPath("card_inventory_closed");
}
