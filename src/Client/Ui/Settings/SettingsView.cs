/*
 * Builds the settings popup and ties its controls to the services that own the values. The view
 * stores no setting itself: a click writes straight to a service, and Enabled reads the controls
 * back from the services whenever the popup opens. Created wires the clicks and subscribes to
 * locale changes and app focus; Destroyed ends those two subscriptions. Linking an account runs
 * through Link, which waits for the account service while its button is locked.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;
using Halden.RemoteLog;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Services.Reminders;
using Halden.SignIn;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Settings;

[Template("settings")]
public sealed class SettingsView : Popup
{
    /// <summary>
    /// Runs parallel to the labels of the language tabs: the index of a tab picks the locale here,
    /// so index 1 is Russian in both. A new language needs an entry at the same place in each.
    /// </summary>
    static readonly string[] languages = [Locale.English, Locale.Russian];
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly Clipboard clipboard = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly KinlayConnect kinlayConnect = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PushNotificationController pushNotificationController = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Tabs language = new("English", "Русский");
    readonly Toggle musicToggle = new(), soundsToggle = new(), notificationToggle = new();
    readonly Text version = Small(""), id = Label("", 34), noRemindersLabel = Small("reminders_unavailable");
    readonly KitButton loginGoogleButton = new(Tone.Blue, "splash_google", 36), loginAppleButton = new(Tone.Blue, "splash_apple", 36);
    readonly KitButton loginFakeSNButton = new(Tone.Blue, "splash_fake", 36), loginAlreadyButton = new(Tone.Slate, "settings_already", 36);
    readonly KitButton copyButton = new(Tone.Slate, Icon("copy", 44)), closeButton = Close();

    public event Action? onClose;

    public override Button? EscapeButton => closeButton;

    (KitButton Button, ProviderType Provider)[] Logins =>
        [(loginGoogleButton, ProviderType.Google), (loginAppleButton, ProviderType.AppleID), (loginFakeSNButton, ProviderType.FakeSN)];

    /// <summary>A guest can link the one kind of account that is offered.</summary>
    public void ShowAccount()
    {
        // Anyone but a guest sees no provider button, just the one that tells how they are signed
        // in. A guest sees the button whose provider equals the one for this platform; if none of
        // the three in Logins matches, the row stays empty.
        bool isGuest = kinlayConnect.GetChosenProvider() == ProviderType.Guest;
        foreach (var (button, provider) in Logins) button.Object.Active = isGuest && provider == kinlayConnect.GetProviderByPlatform();
        loginAlreadyButton.Object.Active = !isGuest;
    }

    protected override Component Content()
    {
        var logins = Row(0, [.. Logins.Select(login => login.Button.Height(84)), loginAlreadyButton.Height(84)]);
        var choices = Column(24,
            Choice("music", "settings_music", musicToggle),
            Choice("sound", "settings_sounds", soundsToggle),
            Choice("notification", "settings_notifications", Row(16, noRemindersLabel, notificationToggle)),
            Choice("chat", "settings_language", language.Width(420)),
            Row(20, Icon("player", 64), id, Space(), copyButton.Size(84, 84)).Pad(28, 0, 16, 0).On(RowPlate()).Height(112),
            Choice("add_player", "settings_account", logins));
        return Column(40, TitleBar(Heading("settings_title")), choices, version, closeButton);
    }

    protected override void Created()
    {
        musicToggle.Clicked += () => audioController.EnableMusic = musicToggle.IsOn;
        soundsToggle.Clicked += () => audioController.EnableSound = soundsToggle.IsOn;
        // The handler does not wait for the locale to load. The texts made in code follow later,
        // when the service raises Changed and ShowFacts runs; the load is tied to the life of this
        // object.
        language.Changed += index => localizationService.ChooseLocale(languages[index], Object.Life).Forget();
        localizationService.Changed += ShowFacts;
        notificationToggle.Clicked += ChangeReminders;
        // The permission can change while the player is outside the game, so the switch is read
        // anew when focus changes.
        eventDispatcher.Subscribe<OnAppFocus>(ShowReminders);
        // The loop variables are new for each pass, so each handler keeps its own button and
        // provider.
        foreach (var (button, provider) in Logins) button.Clicked += () => Link(button, provider).Forget();
        loginAlreadyButton.Clicked += () => hintPresenter.Say(AlreadySignedIn, HintTypeEnum.Neutral);
        copyButton.Clicked += CopyId;
        version.Object.Add(new FullSkeinSender());
        closeButton.Clicked += () => onClose?.Invoke();
    }

    protected override void Enabled()
    {
        base.Enabled();
        // The constants may separate language and region with an underscore where the service uses
        // a hyphen: "en_US" has to match "en-US". A locale outside the list gives -1, and so no
        // index of a tab.
        language.Chosen = Array.FindIndex(languages, locale => locale.Replace('_', '-') == localizationService.CurrentLocale);
        musicToggle.IsOn = audioController.EnableMusic;
        soundsToggle.IsOn = audioController.EnableSound;
        ShowReminders();
        ShowAccount();
        ShowFacts();
    }

    protected override void Destroyed()
    {
        // The service and the dispatcher are injected and hold references to these handlers, so
        // without this they would go on calling a destroyed view. The handlers on the view's own
        // buttons need no such step.
        localizationService.Changed -= ShowFacts;
        eventDispatcher.Unsubscribe<OnAppFocus>(ShowReminders);
    }

    /// <summary>
    /// Read at the moment of the click, so it follows the provider chosen by then. The last case
    /// takes whatever is neither Apple nor Google.
    /// </summary>
    string AlreadySignedIn => kinlayConnect.GetChosenProvider() switch
    {
        ProviderType.AppleID => "login_already_apple",
        ProviderType.Google => "login_already_google",
        _ => "Just for test",
    };

    /// <summary>The switch shows the permission, which only the player's answer to the dialog changes.</summary>
    void ChangeReminders()
    {
        pushNotificationController.ChangeNotificationEnable(notificationToggle.IsOn);
        // The click has already flipped the switch. Reading the controller back returns it to its
        // old place if the request did not change the permission.
        ShowReminders();
    }

    void ShowReminders()
    {
        bool isAvailable = pushNotificationController.IsAvailable;
        // Availability and permission are separate: where reminders are unavailable the switch
        // still shows the stored state, but is locked and has the label beside it.
        notificationToggle.IsOn = pushNotificationController.EnableNotification;
        notificationToggle.IsInteractable = isAvailable;
        noRemindersLabel.Object.Active = !isAvailable;
    }

    async Task Link(KitButton button, ProviderType provider)
    {
        // Locked until the answer comes, so that a second click cannot start another login through
        // the same button.
        button.IsInteractable = false;
        var result = await kinlayConnect.ReLogin(provider, Object.Life);
        button.IsInteractable = true;
        // Only a failure is told to the player; any other result passes without a hint from here.
        if (result == LinkResult.Failed) hintPresenter.Say("login_failed", HintTypeEnum.Bad);
    }

    void ShowFacts()
    {
        // These two lines are put together in code from a translated word and a value, so they
        // must be rebuilt when the locale changes. An untranslated word appears as its key.
        version.Value = $"{localizationService.LocalizedOrKey("version")} {ApplicationBuildVersion.BuildVersion}";
        id.Value = $"{localizationService.LocalizedOrKey("id")} {userController.UserId}";
    }

    void CopyId()
    {
        // Just the id goes to the clipboard, without the translated word that stands before it on
        // screen.
        clipboard.Text = $"{userController.UserId}";
        EngineConsole.Log($"Copy user id {userController.UserId}");
        hintPresenter.Say("warning_id_copied", HintTypeEnum.Neutral);
    }

    /// <summary>
    /// Lays out one row of the list: icon, translated label, then the control after a spacer. The
    /// row with the player's id is built by hand with the same height and plate, so a change of
    /// size belongs in both.
    /// </summary>
    static Stack Choice(string icon, string text, Component control) =>
        Row(20, Icon(icon, 64), Label(text, 40), Space(), control).Pad(28, 0, 28, 0).On(RowPlate()).Height(112);
}
