using Engine;
using Halden.Ui;

namespace Halden.Shops.Exchanger;

[Template("currency_shop")]
public sealed class CurrencyShopView() : ComingPopup("token", "shop_token_title");
