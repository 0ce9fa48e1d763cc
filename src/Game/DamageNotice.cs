using Engine;
using Halden.App;
using Halden.Services.Localization;
using Halden.Ui.NativeDialog;
using Server.Host;

namespace Game;

/// <summary>Tells the player of damaged files that were set aside: why he begins anew, and where they are kept.</summary>
public static class DamageNotice
{
    /// <summary>For the local server's database. Ends when he has read it, or at once when there is nothing to tell.</summary>
    public static async Task Show(string serverFolder, CancellationToken token)
    {
        string note = Path.Combine(serverFolder, Database.DamageNote);
        if (!File.Exists(note)) return;
        await Tell("error_database", File.ReadAllText(note), token);
        File.Delete(note);
    }

    /// <summary>The same for the player's own files.</summary>
    public static async Task Show(PlayerFolder player, CancellationToken token)
    {
        if (player.SetAside.Count == 0) return;
        await Tell("error_damage", string.Join('\n', player.SetAside), token);
        player.SetAside.Clear();
    }

    static async Task Tell(string text, string files, CancellationToken token)
    {
        var texts = TheGame.GetClass<LocalizationService>();
        bool isRead = false;
        NativeDialogHelper.Show(new NativeDialogParams(
            texts.LocalizedOrKey(text + "_title"),
            texts.Localize(text + "_description", Markup.Plain(files)),
            PositiveButtonTitle: "", NeutralButtonTitle: texts.LocalizedOrKey("general_btn_ok"), NegativeButtonTitle: "",
            Cancelable: false, CancelableOnTouchOutside: false, CloseOnPositive: true, CloseOnNeutral: true, CloseOnNegative: true,
            ResultCallback: _ => isRead = true));
        await Wait.Until(() => isRead, token);
    }
}
