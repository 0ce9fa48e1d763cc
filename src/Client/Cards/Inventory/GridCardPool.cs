using Engine;
using Halden.App;
using Halden.Ui.Pools;

namespace Halden.Cards.Inventory;

/// <summary>The items of the cards that the player owns.</summary>
public sealed class GridCardPool(Scope container) : AssetryBlueprintPool<CardListViewItem>(container), IDefaultBindGlobal
{
    protected override string Key => ProjectInstaller.GetSkinnedBlueprintPath("card_inventory");
}
