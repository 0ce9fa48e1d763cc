using Engine;
using Halden.App;
using Halden.Services.Localization;
using Halden.Ui.NativeDialog;
using Server.Host;

namespace Game;

/// <summary>Tells the player why he begins anew after the local server has set a damaged database aside.</summary>
public static class DamageNotice
{
    /// <summary>Ends when he has read it, or at once when there is nothing to tell.</summary>
    public static async Task Show(string serverFolder, CancellationToken token)
    {
        string note = Path.Combine(serverFolder, Database.DamageNote);
        if (!File.Exists(note)) return;
        var texts = TheGame.GetClass<LocalizationService>();
        bool isRead = false;
        NativeDialogHelper.Show(new NativeDialogParams(
            texts.LocalizedOrKey("error_database_title"),
            texts.Localize("error_database_description", Markup.Plain(File.ReadAllText(note))),
            PositiveButtonTitle: "", NeutralButtonTitle: texts.LocalizedOrKey("general_btn_ok"), NegativeButtonTitle: "",
            Cancelable: false, CancelableOnTouchOutside: false, CloseOnPositive: true, CloseOnNeutral: true, CloseOnNegative: true,
            ResultCallback: _ => isRead = true));
        await Wait.Until(() => isRead, token);
        File.Delete(note);
    }
}
