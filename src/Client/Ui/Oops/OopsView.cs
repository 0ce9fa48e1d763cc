/*
 * Tells the player what failed and offers a restart, which it only reports through onRestart for
 * the presenter to carry out. ApplyReason turns the reason and the blocked file into a title, a
 * description and a sign. A blocked file outranks the reason, except for AlreadyConnection.
 */
using Engine;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Oops;

[Template("oops")]
public sealed class OopsView : Popup
{
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly Image icon = Icon("network_warning", 92);
    readonly Text titleLabel = Heading("", 52), descLabel = Sentence();
    readonly KitButton restartButton = new(Tone.Yellow, Icon("refresh", 60, 0, Tone.Yellow.Label), Label(Tone.Yellow, "error_btn_restart", 50));

    public event Action? onRestart;

    public override Button? EnterButton => restartButton;

    protected override Sprite Face => AlarmPlate();

    /// <param name="obstacle">A file that stands in the game's way: whatever failed, this is what the player can mend.</param>
    public void ApplyReason(OopsReasonEnum reason, BlockedFileException? obstacle)
    {
        // The arms are tried from the top, so their order is the ranking: Network with an unfit
        // file gives the error_unfit texts, Network without a file the error_network ones. The arm
        // for any obstacle must stay below the two that check its flags, or they would never be
        // reached. Default without a file ends in the last arm.
        var (title, description, sign) = reason switch
        {
            OopsReasonEnum.AlreadyConnection => ("error_disconnect_title", "error_already_connection_description", "members"),
            _ when obstacle is { IsUnfit: true } => ("error_unfit_title", "error_unfit_description", "warning"),
            _ when obstacle is { IsWritten: true } => ("error_disk_title", "error_disk_description", "warning"),
            _ when obstacle != null => ("error_file_title", "error_file_description", "warning"),
            OopsReasonEnum.Network => ("error_network_title", "error_network_description", "network_warning"),
            _ => ("error_disconnect_title", "error_disconnect_description", "warning"),
        };
        titleLabel.Value = localizationService.LocalizedOrKey(title);
        // The file goes into the description as an argument, after Markup.Plain; without an
        // obstacle the argument is empty.
        descLabel.Value = localizationService.Localize(description, Markup.Plain(obstacle?.File ?? ""));
        icon.Sprite = new VectorIcon(sign, null, 3);
    }

    protected override Component Content() =>
        Column(34,
            Row(0, AlarmSign(icon)),
            titleLabel,
            descLabel,
            Layers(restartButton.Size(540, 124).Pin(.5f, .5f)).Height(140));

    /// <summary>
    /// A press before anyone has subscribed does nothing.
    /// </summary>
    protected override void Created() => restartButton.Clicked += () => onRestart?.Invoke();
}
