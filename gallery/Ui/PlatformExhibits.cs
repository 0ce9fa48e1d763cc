/*
 * Opens the windows that play the part of a phone's own: a film, a store, an account, the system
 * settings, a payment and an offer of advertising. Some are opened by type and name through
 * PlatformWindows, others by the service or presenter that owns them. The data is fixed, so each
 * exhibit shows one known state.
 */
using Halden.Services.Ads;
using Halden.Services.Ads.Practice;
using Halden.SignIn.Payments;
using Halden.SignIn.PracticeAccount;
using Halden.Ui;
using PumiceNativeBindings;
using Quillfen.Kinlay.Payments.Practice;

namespace Gallery.Ui;

/// <summary>The windows that stand in for those of a phone.</summary>
static class PlatformExhibits
{
    [Exhibit("practice_film", After = 1.6)]
    static void Film(PlatformWindows windows) => windows.Open<PracticeFilmView>("practice_film");

    /// <summary>
    /// Read can return null, and the ! only silences the compiler, so the product name must be one
    /// that Read understands. The same holds for the refusal below.
    /// </summary>
    [Exhibit("practice_store")]
    static Task Store(PracticeStoreFront front) => front.Ask(PracticeProduct.Read("gems.2.99")!);

    [Exhibit("practice_store_refusal")]
    static void StoreRefusal(PracticeStoreFront front) =>
        front.Explain(PracticeProduct.Read("boxes.1.99")!, PracticeOutcome.DuplicateTransaction);

    [Exhibit("practice_account")]
    static void Account(PlatformWindows windows) => windows.Open<PracticeAccountView>("practice_account");

    /// <summary>
    /// Open returns the view, so the state to show is set on it right after opening.
    /// </summary>
    [Exhibit("practice_account_lost")]
    static void LostAccount(PlatformWindows windows) => windows.Open<PracticeAccountView>("practice_account").ShowLoss();

    [Exhibit("practice_account_key")]
    static void AccountKey(PlatformWindows windows) => windows.Open<PracticeAccountView>("practice_account").ShowNewKey("W7MQ4-HMWK2-9WRTM-XB3MD");

    [Exhibit("reminders")]
    static void Reminders(NativeBindings bindings) => bindings.OpenAppSystemSettings();

    /// <summary>
    /// The answer of the dialog is dropped, because no purchase waits for it here.
    /// </summary>
    [Exhibit("mock_payment")]
    static void MockDialog(DefaultMockPaymentDialog dialog) => dialog.ShowDialog(_ => { });

    [Exhibit("ads_popup", typeof(AdsPopupView))]
    static Task AdsPopup(AdsPopupPresenter presenter) => presenter.LoadAndShowWindow("chest_film", default, default);
}
