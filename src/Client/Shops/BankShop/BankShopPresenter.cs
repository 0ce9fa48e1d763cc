using Engine;
using Halden.Ui;

namespace Halden.Shops.BankShop;

/// <summary>The page where money is spent.</summary>
public sealed class BankShopPresenter : SimplePresenter<BankShopView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.bankShop;
}
