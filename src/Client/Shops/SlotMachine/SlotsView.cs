using Engine;
using Halden.Ui;

namespace Halden.Shops.SlotMachine;

[Template("slots")]
public sealed class SlotsView() : ComingPopup("slots", "shop_token_title");
