using Engine;
using Halden.Data;
using Halden.Ui;

namespace Halden.Shops.Exchanger;

/// <summary>Exchanges one currency for another.</summary>
public sealed class CurrencyShopPresenter : BasePresenter<BaseView>, IDefaultBindGlobal
{
    public override UILayerEnum Layer => UILayerEnum.Foreground;
    public override UIFlags Flags => UIFlags.TopBar;
    public override bool TopBarHasMenu => false;
    public override TopBarModeEnum TopBarMode => TopBarModeEnum.CasinoToken;
    protected override string Key => settings.currencyShop;

    public Task LoadAndShowWindow(ExchangerTypeEnum type, CancellationToken token) => LoadAndShowWindow(token);
}
