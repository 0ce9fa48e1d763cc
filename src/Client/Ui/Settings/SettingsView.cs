using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Profile;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Halden.Ui.Hint;
using Halden.Ui.Kit;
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
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Tabs language = new("English", "Русский");
    readonly Toggle musicToggle = new(), soundsToggle = new();
    readonly Text version = Small(""), id = Label("", 34);
    readonly Key copyButton = new(Tone.Slate, Icon("copy", 44)), closeButton = new(Tone.Slate, "general_btn_close");

    public event Action? onClose;

    public override Button? EscapeButton => closeButton;

    protected override Component Content() =>
        Column(28,
            Titled(Heading("settings_title")),
            Choice("music", "settings_music", musicToggle),
            Choice("sound", "settings_sounds", soundsToggle),
            Choice("chat", "settings_language", language.Width(420)),
            Row(16, Icon("player", 56), id, Space(), copyButton.Size(84, 84)).Pad(28, 0, 16, 0).On(RowPlate()).Height(112),
            version,
            closeButton.Height(112));

    protected override void Created()
    {
        musicToggle.Clicked += () => audioController.EnableMusic = musicToggle.IsOn;
        soundsToggle.Clicked += () => audioController.EnableSound = soundsToggle.IsOn;
        language.Changed += index => localizationService.ChooseLocale(languages[index], Object.Life).Forget();
        localizationService.Changed += ShowFacts;
        copyButton.Clicked += CopyId;
        closeButton.Clicked += () => onClose?.Invoke();
    }

    protected override void Enabled()
    {
        base.Enabled();
        language.Chosen = Array.FindIndex(languages, locale => locale.Replace('_', '-') == localizationService.CurrentLocale);
        (musicToggle.IsOn, soundsToggle.IsOn) = (audioController.EnableMusic, audioController.EnableSound);
        ShowFacts();
    }

    protected override void Destroyed() => localizationService.Changed -= ShowFacts;

    void ShowFacts()
    {
        version.Value = $"{localizationService.LocalizedOrKey("version")} {ApplicationBuildVersion.BuildVersion}";
        id.Value = $"{localizationService.LocalizedOrKey("id")} {userController.UserId}";
    }

    void CopyId()
    {
        clipboard.Text = $"{userController.UserId}";
        EngineConsole.Log($"Copy user id {userController.UserId}");
        hintPresenter.SafeLoadAndShowWindow(localizationService.LocalizedOrKey("warning_id_copied"), HintTypeEnum.Neutral).Forget();
    }

    static Stack Choice(string icon, string text, Component control) => Row(20, Icon(icon, 64), Label(text, 40), Space(), control).Pad(28, 0, 28, 0).On(RowPlate()).Height(112);
}
