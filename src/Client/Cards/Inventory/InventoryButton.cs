using Engine;
using Halden.Data;
using Halden.Ui.Main;
using Halden.Ui.Widgets;

namespace Halden.Cards.Inventory;

/// <summary>Beside a button: a click leads to the inventory.</summary>
public sealed class InventoryButton : ButtonAction
{
    [ZInject] readonly MainPresenter mainPresenter = null!;

    /// <summary>As a page of the main window the inventory is shown all the time; it only has to be turned to.</summary>
    protected override void Click() => mainPresenter.JumpTo(MainScrollTabEnum.Inventory, immediate: false);
}
