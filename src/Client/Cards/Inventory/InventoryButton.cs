using Engine;
using Halden.Data;
using Halden.Ui.Main;

namespace Halden.Cards.Inventory;

/// <summary>Beside a button: a click leads to the inventory.</summary>
public sealed class InventoryButton : Component
{
    [ZInject] readonly MainPresenter mainPresenter = null!;

    protected override void Enabled() => Object.Get<Button>()!.Clicked += Click;
    protected override void Disabled() => Object.Get<Button>()!.Clicked -= Click;

    /// <summary>As a page of the main window the inventory is shown all the time; it only has to be turned to.</summary>
    void Click() => mainPresenter.JumpTo(MainScrollTabEnum.Inventory, immediate: false);
}
