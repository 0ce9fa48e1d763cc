using Engine;
using Halden.Ui;

namespace Halden.Cards.Inventory;

/// <summary>The page of the collection and the decks.</summary>
public sealed class InventoryPresenter : SimplePresenter<InventoryView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.inventory;
}
