using Engine;
using Halden.Ui;

namespace Halden.Shops.BankShop;

[Template("bank_shop_popup")]
public sealed class BankShopPopupView() : ComingPopup("shop", "tab_shop");
