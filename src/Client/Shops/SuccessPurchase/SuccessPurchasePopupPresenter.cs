/*
 * Makes the popup awaitable: ShowAndWait sets up a completion source, OnShow ties the view's click
 * to Confirm, and Confirm completes whichever source is current.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui;

namespace Halden.Shops.SuccessPurchase;

/// <summary>Thanks the player for a purchase with real money. Whoever waits for it loads it before, and closes it.</summary>
public sealed class SuccessPurchasePopupPresenter : BasePresenter<SuccessPurchasePopupView>, IDefaultBindGlobal
{
    [ZInject] readonly LocalizationService localizationService = null!;

    TaskCompletionSource? confirmed;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar | UIFlags.Animation;
    protected override string Key => settings.successPurchasePopup;

    /// <summary>An earlier wait ends as cancelled.</summary>
    public async Task ShowAndWait(CancellationToken token)
    {
        confirmed?.TrySetCanceled();
        // The cancellation callback holds this local and not the field, which may belong to a
        // later wait by then.
        var wait = new TaskCompletionSource();
        confirmed = wait;
        using var cancelling = token.Register(() => wait.TrySetCanceled(token));
        // If the popup is still open from an earlier wait, replacing the source is enough, as
        // Confirm reads the field at the click.
        if (!IsShown) ShowWindow();
        await wait.Task;
    }

    protected override void OnShow()
    {
        view!.onConfirmClick += Confirm;
        view.ApplyMessage(
            localizationService.LocalizedOrKey("shop_popup_succeses_title"),
            localizationService.LocalizedOrKey("shop_popup_succeses_description"),
            localizationService.LocalizedOrKey("general_btn_ok"));
    }

    protected override void OnHide() => view!.onConfirmClick -= Confirm;

    /// <summary>
    /// A second click, or one after a cancellation, changes nothing, where SetResult would throw.
    /// </summary>
    void Confirm() => confirmed?.TrySetResult();
}
