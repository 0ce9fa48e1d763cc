using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;
using Halden.RemoteLog;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.SignIn;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Settings;

[Template("settings")]
public sealed class SettingsView : Popup
{
    static readonly string[] languages = [Locale.English, Locale.Russian];
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly Clipboard clipboard = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly KinlayConnect kinlayConnect = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Tabs language = new("English", "Русский");
    readonly Toggle musicToggle = new(), soundsToggle = new();
    readonly Text version = Small(""), id = Label("", 34);
    readonly KitButton loginFakeSNButton = new(Tone.Blue, "splash_fake", 36), loginAlreadyButton = new(Tone.Slate, "settings_already", 36);
    readonly Stack account;
    readonly KitButton copyButton = new(Tone.Slate, Icon("copy", 44)), closeButton = new(Tone.Slate, "general_btn_close");

    public SettingsView() => account = Choice("add_player", "settings_account", Row(0, loginFakeSNButton.Height(84), loginAlreadyButton.Height(84)));

    public event Action? onClose;

    public override Button? EscapeButton => closeButton;

    protected override Component Content() =>
        Column(28,
            Titled(Heading("settings_title")),
            Choice("music", "settings_music", musicToggle),
            Choice("sound", "settings_sounds", soundsToggle),
            Choice("chat", "settings_language", language.Width(420)),
            Row(20, Icon("player", 64), id, Space(), copyButton.Size(84, 84)).Pad(28, 0, 16, 0).On(RowPlate()).Height(112),
            account,
            version,
            closeButton.Height(112));

    protected override void Created()
    {
        musicToggle.Clicked += () => audioController.EnableMusic = musicToggle.IsOn;
        soundsToggle.Clicked += () => audioController.EnableSound = soundsToggle.IsOn;
        language.Changed += index => localizationService.ChooseLocale(languages[index], Object.Life).Forget();
        localizationService.Changed += ShowFacts;
        loginFakeSNButton.Clicked += () => Link().Forget();
        loginAlreadyButton.Clicked += () => Say(AlreadySignedIn);
        copyButton.Clicked += CopyId;
        version.Object.Add(new FullSkeinSender());
        closeButton.Clicked += () => onClose?.Invoke();
    }

    protected override void Enabled()
    {
        base.Enabled();
        language.Chosen = Array.FindIndex(languages, locale => locale.Replace('_', '-') == localizationService.CurrentLocale);
        (musicToggle.IsOn, soundsToggle.IsOn) = (audioController.EnableMusic, audioController.EnableSound);
        ShowAccount();
        ShowFacts();
    }

    protected override void Destroyed() => localizationService.Changed -= ShowFacts;

    string AlreadySignedIn => kinlayConnect.GetChosenProvider() switch
    {
        ProviderType.AppleID => "login_already_apple",
        ProviderType.Google => "login_already_google",
        _ => "Just for test",
    };

    /// <summary>A guest can link the account of a network, where there is one.</summary>
    void ShowAccount()
    {
        bool isGuest = kinlayConnect.GetChosenProvider() == ProviderType.Guest;
        loginFakeSNButton.Object.Active = isGuest;
        loginAlreadyButton.Object.Active = !isGuest;
        account.Object.Active = !isGuest || kinlayConnect.GetProviderByPlatform() != ProviderType.Guest;
    }

    async Task Link()
    {
        loginFakeSNButton.IsInteractable = false;
        bool isLinked = await kinlayConnect.ReLogin(kinlayConnect.GetProviderByPlatform());
        loginFakeSNButton.IsInteractable = true;
        ShowAccount();
        if (!isLinked) Say("login_failed", HintTypeEnum.Bad);
    }

    void ShowFacts()
    {
        version.Value = $"{localizationService.LocalizedOrKey("version")} {ApplicationBuildVersion.BuildVersion}";
        id.Value = $"{localizationService.LocalizedOrKey("id")} {userController.UserId}";
    }

    void CopyId()
    {
        clipboard.Text = $"{userController.UserId}";
        EngineConsole.Log($"Copy user id {userController.UserId}");
        Say("warning_id_copied");
    }

    void Say(string text, HintTypeEnum kind = HintTypeEnum.Neutral) =>
        hintPresenter.SafeLoadAndShowWindow(localizationService.LocalizedOrKey(text), kind).Forget();

    static Stack Choice(string icon, string text, Component control) =>
        Row(20, Icon(icon, 64), Label(text, 40), Space(), control).Pad(28, 0, 28, 0).On(RowPlate()).Height(112);
}
