using Engine;
using Halden.Ui;

namespace Halden.Cards.Inventory;

[Template("inventory")]
public sealed class InventoryView() : ComingView("cards", "tab_inventory");
