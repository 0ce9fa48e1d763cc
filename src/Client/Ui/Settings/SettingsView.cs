using Engine;
using Halden.App;
using Halden.Common;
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
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly Clipboard clipboard = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly UserController userController = null!;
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
            Row(16, Icon("player", 56), id, Space(), copyButton.Size(84, 84)).Pad(28, 0, 16, 0).On(RowPlate()).Height(112),
            version,
            closeButton.Height(112));

    protected override void Created()
    {
        musicToggle.Changed += isOn => Switch(() => audioController.EnableMusic = isOn);
        soundsToggle.Changed += isOn => Switch(() => audioController.EnableSound = isOn);
        copyButton.Clicked += CopyId;
        closeButton.Clicked += () => onClose?.Invoke();
    }

    protected override void Enabled()
    {
        base.Enabled();
        (musicToggle.IsOn, soundsToggle.IsOn) = (audioController.EnableMusic, audioController.EnableSound);
        version.Value = $"{localizationService.LocalizedOrKey("version")} {ApplicationBuildVersion.BuildVersion}";
        id.Value = $"{localizationService.LocalizedOrKey("id")} {userController.UserId}";
    }

    void Switch(Action change)
    {
        audioController.PlaySound(AudioConstant.buttonClick);
        change();
    }

    void CopyId()
    {
        clipboard.Text = $"{userController.UserId}";
        EngineConsole.Log($"Copy user id {userController.UserId}");
        hintPresenter.SafeLoadAndShowWindow(localizationService.LocalizedOrKey("warning_id_copied"), HintTypeEnum.Neutral).Forget();
    }

    static Stack Choice(string icon, string text, Toggle toggle) => Row(20, Icon(icon, 64), Label(text, 40), Space(), toggle).Pad(28, 0, 28, 0).On(RowPlate()).Height(112);
}
