using System.Text.RegularExpressions;
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.NativeDialog;

[Template("native_dialog")]
public sealed partial class NativeDialogView : Popup
{
    readonly Text titleLabel = Heading(), descriptionLabel = Sentence();
    readonly KitButton positiveButton = new(Tone.Slate, "", 34), negativeButton = new(Tone.Slate, "", 34), neutralButton = new(Tone.Yellow, "", 50);

    public event Action<NativeButtonType>? onButton;

    public override Button? EnterButton => neutralButton;

    public void Apply(NativeDialogParams dialog)
    {
        titleLabel.Value = dialog.Title;
        descriptionLabel.Value = Link().Replace(dialog.Description, "$1"); // The buttons lead to the same pages.
        positiveButton.Text = dialog.PositiveButtonTitle;
        neutralButton.Text = dialog.NeutralButtonTitle;
        negativeButton.Text = dialog.NegativeButtonTitle;
    }

    protected override Component Content() =>
        Column(36,
            Titled(titleLabel),
            descriptionLabel,
            Row(24, positiveButton.Grow(), negativeButton.Grow()).Height(96),
            neutralButton.Height(128));

    protected override void Created()
    {
        positiveButton.Clicked += () => onButton?.Invoke(NativeButtonType.Positive);
        neutralButton.Clicked += () => onButton?.Invoke(NativeButtonType.Neutral);
        negativeButton.Clicked += () => onButton?.Invoke(NativeButtonType.Negative);
    }

    [GeneratedRegex("<a [^>]*>(.*?)</a>")]
    private static partial Regex Link();
}
