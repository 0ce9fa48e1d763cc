using Halden.Ui.Kit;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.ConfirmPopup;

[Template("confirm_popup")]
public sealed class ConfirmPopupView : Popup
{
    public readonly Text Title = Heading(), Message = Sentence();
    public readonly Key Cancel = new(Tone.Slate, "Cancel"), Confirm = new(Tone.Blue, "");

    protected override Component Content() =>
        Column(48,
            Titled(Title),
            Message,
            Row(28, Cancel.Grow(), Confirm.Grow()).Height(124));
}
