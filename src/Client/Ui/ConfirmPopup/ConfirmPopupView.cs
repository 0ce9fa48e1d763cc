/*
 * Lays out a title, a sentence and two buttons, and passes their clicks on as events. Apply sets
 * the texts and the confirm button's tone, which are blank and blue until then. The view decides
 * nothing itself: whoever subscribes acts on the answer.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.ConfirmPopup;

[Template("confirm_popup")]
public sealed class ConfirmPopupView : Popup
{
    readonly Text titleLabel = Heading(), descLabel = Sentence();
    readonly KitButton backButton = new(Tone.Slate, "general_btn_cancel"), confirmButton = new(Tone.Blue, "");

    public event Action? onBack, onConfirm;

    public override Button? EscapeButton => backButton;
    public override Button? EnterButton => confirmButton;

    public enum StyleEnum
    {
        Blue,
        Red,
        Yellow,
    }

    public void Apply(string title, string desc, string action, StyleEnum style)
    {
        titleLabel.Value = title;
        descLabel.Value = desc;
        confirmButton.Text = action;
        // Blue also serves any value without a case of its own.
        confirmButton.Tone = style switch
        {
            StyleEnum.Red => Tone.Red,
            StyleEnum.Yellow => Tone.Yellow,
            _ => Tone.Blue,
        };
    }

    protected override Component Content() =>
        Column(48,
            Titled(titleLabel),
            descLabel,
            Row(28, backButton.Grow(), confirmButton.Grow()).Height(124));

    protected override void Created()
    {
        // The lambda looks up the event at each click, so subscribers can come and go later.
        backButton.Clicked += () => onBack?.Invoke();
        confirmButton.Clicked += () => onConfirm?.Invoke();
    }
}
