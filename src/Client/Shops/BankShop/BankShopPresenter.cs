using Engine;
using Halden.Data;
using Halden.Ui;
using Halden.Ui.Main;

namespace Halden.Shops.BankShop;

/// <summary>The page where money is spent.</summary>
public sealed class BankShopPresenter : SimplePresenter<BankShopView>, IDefaultBindGlobal
{
    [ZInject] readonly MainPresenter mainPresenter = null!;

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.bankShop;

    /// <summary>Shows the goods that bring a currency.</summary>
    public void JumpTo(CurrencyTypeEnum currency) => mainPresenter.JumpTo(MainScrollTabEnum.Shop, immediate: false);
}
