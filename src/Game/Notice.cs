using Engine;
using Halden.App;
using Halden.Services.Localization;
using Halden.Ui.NativeDialog;

namespace Game;

/// <summary>Shows something that the player should know before he signs in. Ends when he has read it.</summary>
static class Notice
{
    /// <param name="text">The keys "TEXT_title" and "TEXT_description" name the texts that are shown.</param>
    /// <param name="details">Fills the gap in the description, and is shown as it is.</param>
    public static async Task Show(string text, string details, CancellationToken token)
    {
        var texts = TheGame.GetClass<LocalizationService>();
        bool isRead = false;
        NativeDialogHelper.Show(new NativeDialogParams(
            texts.LocalizedOrKey(text + "_title"),
            texts.Localize(text + "_description", Markup.Plain(details)),
            PositiveButtonTitle: "", NeutralButtonTitle: texts.LocalizedOrKey("general_btn_ok"), NegativeButtonTitle: "",
            Cancelable: false, CancelableOnTouchOutside: false, CloseOnPositive: true, CloseOnNeutral: true, CloseOnNegative: true,
            ResultCallback: _ => isRead = true));
        await Wait.Until(() => isRead, token);
    }
}
