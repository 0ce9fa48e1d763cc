using Engine;
using Halden.Data;
using Halden.Ui;

namespace Halden.Shops.BankShop;

/// <summary>The bank shop over other windows, at the goods that bring one currency.</summary>
public sealed class BankShopPopupPresenter : BasePresenter<BaseView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.TopBar;
    public override bool TopBarHasMenu => false;
    protected override string Key => settings.bankShopPopup;

    public Task LoadAndShowWindow(CurrencyTypeEnum currency, CancellationToken token) => LoadAndShowWindow(token);
}
