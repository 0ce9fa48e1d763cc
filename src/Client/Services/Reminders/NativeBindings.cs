using Engine;
using Halden.App;
using Halden.Services.Localization;
using Halden.Ui.NativeDialog;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace PumiceNativeBindings;

/// <summary>Stands in for a phone's settings of the game: a dialog that allows reminders or does not.</summary>
public sealed class NativeBindings : IDefaultBindGlobal
{
    const string allowedKey = "reminders_allowed";

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly Preferences preferences = null!;
    [ZInject] readonly SystemEvents system = null!;

    public bool HasNotificationsPermission() =>
        system.Notifier != null ? preferences.GetInt(allowedKey) == 1 : throw new NotSupportedException("This system shows no notifications");

    public void OpenAppSystemSettings() => NativeDialogHelper.Show(new NativeDialogParams(
        Text("reminders_title"), Text("reminders_question"),
        PositiveButtonTitle: "", NeutralButtonTitle: Text("reminders_allow"), NegativeButtonTitle: Text("reminders_refuse"),
        Cancelable: true, CancelableOnTouchOutside: true, CloseOnPositive: true, CloseOnNeutral: true, CloseOnNegative: true, Decide));

    public void TestCode() => EngineConsole.Log($"{nameof(NativeBindings)} is reached");

    void Decide(NativeButtonType answer)
    {
        preferences.Set(allowedKey, answer == NativeButtonType.Neutral ? 1 : 0);
        preferences.Save();
        // On a phone the player would now come back from the settings, which is when the game reads the permission.
        eventDispatcher.Trigger(new OnAppFocusPre(HasFocus: true));
        eventDispatcher.Trigger(new OnAppFocus(HasFocus: true));
    }

    string Text(string key) => localizationService.LocalizedOrKey(key);
}
