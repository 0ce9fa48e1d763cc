using Engine;
using Halden.Ui;
using Halden.Ui.Views;

namespace Halden.Shops.BankShop;

[Template("bank_shop")]
public sealed class BankShopView() : ComingView("shop", "tab_shop");
