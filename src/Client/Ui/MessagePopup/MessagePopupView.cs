/*
 * Shows a title, a message and one button, whose texts Apply replaces for each message. The
 * presenter listens to onConfirmClick only while the window is shown.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.MessagePopup;

[Template("message")]
public sealed class MessagePopupView : Popup
{
    readonly Text title = Heading(), message = Sentence();
    readonly KitButton okButton = new(Tone.Blue, "");

    public event Action? onConfirmClick;

    /// <summary>
    /// Escape and Enter both lead to the one button, so every way out confirms.
    /// </summary>
    public override Button? EscapeButton => okButton;
    public override Button? EnterButton => okButton;

    public void Apply(string title, string message, string button)
    {
        this.title.Value = title;
        this.message.Value = message;
        okButton.Text = button;
    }

    protected override Component Content() => Column(48, Titled(title), message, Layers(okButton.Size(480, 124).Pin(.5f, .5f)).Height(124));

    protected override void Created() => okButton.Clicked += () => onConfirmClick?.Invoke();
}
