/*
 * Shows the shop's list in a popup and leaves the work on it to a BankShopBasePresenter, which
 * LoadWindow builds around the loaded view. The wanted currency is kept in a field from
 * LoadAndShowWindow until OnShow passes it on, and OnHide resets it.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Data;
using Halden.Ui;

namespace Halden.Shops.BankShop;

/// <summary>The bank shop over other windows, at the goods that bring one currency.</summary>
public sealed class BankShopPopupPresenter : BasePresenter<BankShopPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly BankShopFactory bankShopFactory = null!;

    BankShopBasePresenter<BankShopPopupPresenter>? basePresenter;
    CurrencyTypeEnum currentCurrency;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.TopBar;
    public override bool TopBarHasMenu => false;
    protected override string Key => settings.bankShopPopup;

    public Task LoadAndShowWindow(CurrencyTypeEnum currency, CancellationToken token)
    {
        // Stored before loading starts, because OnShow takes no arguments and reads it from here.
        currentCurrency = currency;
        return LoadAndShowWindow(token);
    }

    public override async Task<bool> LoadWindow(CancellationToken token)
    {
        if (!await base.LoadWindow(token)) return false;
        basePresenter = bankShopFactory.CreateBasePresenter<BankShopPopupPresenter>(view!);
        return true;
    }

    public override void CloseWindow()
    {
        basePresenter?.Dispose();
        base.CloseWindow();
    }

    public void JumpTo(CurrencyTypeEnum currency) => basePresenter?.JumpTo(currency);

    protected override void OnShow()
    {
        basePresenter!.SetShowJumpCurrency(currentCurrency);
        eventDispatcher.Subscribe<OnRewardsReceived>(basePresenter.OnRewardsReceived);
        basePresenter.OnShow();
    }

    protected override void OnHide()
    {
        currentCurrency = CurrencyTypeEnum.Unknown;
        basePresenter!.OnHide();
        // Removes the handler only if basePresenter is still the instance that OnShow subscribed,
        // so it must not be replaced while the popup is shown.
        eventDispatcher.Unsubscribe<OnRewardsReceived>(basePresenter.OnRewardsReceived);
    }
}
