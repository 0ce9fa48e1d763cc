/*
 * Fills the window from the dialog's answers, ties each button to the callback and destroys its
 * own object on closing. Show adds handlers and removes none, so it must run once for each view,
 * or a press would answer twice. Escape and a tap outside lead to Close alone and never reach the
 * callback.
 */
using System.Text.RegularExpressions;
using Engine;
using Halden.Common;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.NativeDialog;

/// <summary>A title, a text and up to three buttons, of which the neutral one is the main answer. It closes itself.</summary>
[Template("native_dialog")]
public sealed partial class NativeDialogView : Popup
{
    [ZInject] readonly AudioController audioController = null!;

    readonly Text titleLabel = Heading(), descriptionLabel = Sentence();
    readonly KitButton positiveButton = new(Tone.Slate, "", 34), negativeButton = new(Tone.Slate, "", 34), neutralButton = new(Tone.Yellow, "", 50);
    readonly Stack sideAnswers = Row(24);
    // Neither is seen: one lies on the darkened screen, the other is there for the key alone.
    readonly Button outsideButton = new() { IsBackdrop = true }, escapeButton = new();

    /// <summary>
    /// Returned for a dialog that can't be cancelled too; Show then gives it no handler.
    /// </summary>
    public override Button? EscapeButton => escapeButton;
    public override Button? EnterButton => neutralButton;

    protected override Button? Outside => outsideButton;

    public void Show(NativeDialogParamsInterface dialog, NativeDialogResultCallbackInterface callback)
    {
        audioController.PlaySound(AudioConstant.windowOpen);
        titleLabel.Value = dialog.Title();
        descriptionLabel.Value = Link().Replace(dialog.Description(), "$1"); // Links become plain text: the buttons open their pages.
        Offer(positiveButton, dialog.PositiveTitle(), dialog.CloseOnPositive(), callback.Positive);
        Offer(neutralButton, dialog.NeutralTitle(), dialog.CloseOnNeutral(), callback.Neutral);
        Offer(negativeButton, dialog.NegativeTitle(), dialog.CloseOnNegative(), callback.Negative);
        // With both side buttons hidden, the row that holds them is switched off as well.
        sideAnswers.Object.Active = positiveButton.Object.Active || negativeButton.Object.Active;
        if (dialog.Cancelable()) escapeButton.Clicked += Close;
        if (dialog.CancelableOnTouchOutside()) outsideButton.Clicked += Close;
    }

    protected override Component Content() =>
        Column(36,
            Titled(titleLabel).With(escapeButton.Size(0, 0).Pin(0, 0)),
            descriptionLabel,
            sideAnswers.With(positiveButton.Grow(), negativeButton.Grow()).Height(96),
            neutralButton.Height(128));

    void Offer(KitButton button, string title, bool closes, Action answer)
    {
        button.Text = title;
        // An empty title hides the button; a null one would throw here, so a missing title has to
        // be passed as an empty string.
        button.Object.Active = title.Length > 0;
        // Handlers run in the order in which they were added: a closing button first destroys the
        // window and then gives its answer.
        if (closes) button.Clicked += Close;
        button.Clicked += answer;
    }

    void Close()
    {
        audioController.PlaySound(AudioConstant.windowClose);
        Object.Destroy();
    }

    /// <summary>
    /// The lazy group stops at the first closing tag, so two links in one text are replaced
    /// separately, each by its own words. The dot doesn't match a line feed, so a link whose words
    /// run over two lines stays as it is.
    /// </summary>
    [GeneratedRegex("<a [^>]*>(.*?)</a>")]
    private static partial Regex Link();
}
