/*
 * Opens the popup for one currency and leads from its shop button to where that currency is found.
 * The currency is stored before loading, because OnShow hands it to the view and OnGotoShop later
 * picks the way by it. OnShow and OnHide add and remove the same two handlers.
 */
using Engine;
using Halden.Data;
using Halden.Shops.BankShop;
using Halden.Shops.Exchanger;
using Halden.Ui.Main;

namespace Halden.Ui.NotEnoughMoney;

/// <summary>Something is too dear: shows the way to more of the currency.</summary>
public sealed class NotEnoughMoneyPopupPresenter : BasePresenter<NotEnoughMoneyPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly BankShopPopupPresenter bankShopPopupPresenter = null!;
    [ZInject] readonly BankShopPresenter bankShopPresenter = null!;
    [ZInject] readonly CurrencyShopPresenter currencyShopPresenter = null!;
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
        // The popup closes whichever way follows. For PvpShop that is all that happens, as the
        // view then labels this button as the closing one.
        CloseWindow();
        switch (currentCurrency)
        {
            case CurrencyTypeEnum.CasinoToken:
                currencyShopPresenter.LoadAndShowWindow(ExchangerTypeEnum.CasinoTokens, GetDisposeToken()).Forget();
                break;
            case CurrencyTypeEnum.PvpShop: // Nothing sells it.
                break;
            case CurrencyTypeEnum.Unknown or CurrencyTypeEnum.Soft or CurrencyTypeEnum.Hard:
                // Without an overlay the main shop jumps to the currency. Under an overlay the
                // popup shop is used instead: it jumps if it is already shown, and is loaded
                // otherwise.
                if (!mainPresenter.HasOverlay()) bankShopPresenter.JumpTo(currentCurrency);
                else if (bankShopPopupPresenter.IsShown) bankShopPopupPresenter.JumpTo(currentCurrency);
                else bankShopPopupPresenter.LoadAndShowWindow(currentCurrency, GetDisposeToken()).Forget();
                break;
            default:
                // A new currency needs a case here and in the view's Apply; without one here, this
                // throws after the popup was told to close.
                throw new ArgumentOutOfRangeException(nameof(currentCurrency), currentCurrency, "Unknown currency");
        }
    }
}
