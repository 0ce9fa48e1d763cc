using Engine;
using Halden.Ui;
using Halden.Ui.Views;

namespace Halden.Cards.Inventory;

[Template("inventory")]
public sealed class InventoryView() : ComingView("cards", "tab_inventory");
