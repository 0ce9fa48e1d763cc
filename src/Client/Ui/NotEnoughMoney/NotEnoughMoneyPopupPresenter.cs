using Engine;
using Halden.Data;
using Halden.Ui.Main;

namespace Halden.Ui.NotEnoughMoney;

/// <summary>Something is too dear: shows the way to more of the currency.</summary>
public sealed class NotEnoughMoneyPopupPresenter : BasePresenter<NotEnoughMoneyPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly MainPresenter mainPresenter = null!;
    CurrencyTypeEnum currentCurrency;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.notEnoughMoneyPopup;

    public Task LoadAndShowWindow(CurrencyTypeEnum currency, CancellationToken token)
    {
        currentCurrency = currency;
        return LoadAndShowWindow(token);
    }

    protected override void OnShow()
    {
        view!.onGotoShop += OnGotoShop;
        view.onClose += CloseWindow;
        view.Apply(currentCurrency);
    }

    protected override void OnHide()
    {
        view!.onGotoShop -= OnGotoShop;
        view.onClose -= CloseWindow;
    }

    void OnGotoShop()
    {
        CloseWindow();
        if (currentCurrency != CurrencyTypeEnum.PvpShop && !mainPresenter.HasOverlay()) mainPresenter.JumpTo(MainScrollTabEnum.Shop, immediate: false);
    }
}
