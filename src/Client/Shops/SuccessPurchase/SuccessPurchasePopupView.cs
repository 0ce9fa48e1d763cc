/*
 * Lays out the purchase popup, whose texts stay empty until ApplyMessage fills them, and passes
 * the click of its one button on as onConfirmClick.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SuccessPurchase;

[Template("success_purchase_popup")]
public sealed class SuccessPurchasePopupView : Popup
{
    readonly Text title = Heading("", 48), message = Sentence();
    readonly KitButton okButton = new(Tone.Blue, "");

    public event Action? onConfirmClick;

    public override Button? EscapeButton => okButton;
    public override Button? EnterButton => okButton;

    public void ApplyMessage(string titleText, string messageText, string buttonText)
    {
        title.Value = titleText;
        message.Value = messageText;
        okButton.Text = buttonText;
    }

    protected override Component Content() =>
        Column(36, Titled(title), Icon("gift", 170, 6), message, okButton.Size(420, 124));

    /// <summary>
    /// The event is read at the moment of the click, so the presenter can attach and detach its
    /// handler later.
    /// </summary>
    protected override void Created() => okButton.Clicked += () => onConfirmClick?.Invoke();
}
