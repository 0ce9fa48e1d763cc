using Engine;
using Halden.Ui;

namespace Halden.Shops.BankShop;

[Template("bank_shop")]
public sealed class BankShopView() : ComingView("shop", "tab_shop");
