/*
 * The update window, with one layout for both cases. Bind switches its parts between an update
 * that is required and one that can wait. The view decides nothing about clicks: it passes them on
 * as onHardUpdate and onLater, to which the presenter listens while the window is shown.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.HardUpdate.HardUpdatePresenter;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.HardUpdate;

[Template("hard_update")]
public sealed class HardUpdateView : Popup
{
    readonly Text textHard = Sentence("update_text_hard"), textSoft = Sentence("update_text_soft");
    readonly KitButton laterButton = new(Tone.Slate, "update_btn_later"), hardUpdateButtonWindow = new(Tone.Yellow, "update_btn");

    public event Action? onHardUpdate, onLater;

    public override Button? EscapeButton => laterButton;
    public override Button? EnterButton => hardUpdateButtonWindow;

    /// <summary>
    /// Only ShowHard hides the later button and swaps the text; any other value, Unknown included,
    /// gives the soft form.
    /// </summary>
    public void Bind(HardUpdateResult state)
    {
        bool isHard = state == HardUpdateResult.ShowHard;
        textHard.Object.Active = isHard;
        laterButton.Object.Active = !isHard;
        textSoft.Object.Active = !isHard;
    }

    protected override Component Content() =>
        Column(48,
            Titled(Heading("update_title")),
            textHard, textSoft,
            Row(28, laterButton.Grow(), hardUpdateButtonWindow.Grow()).Height(124));

    protected override void Created()
    {
        // The event is read at the click, so listeners may come and go after this; without one,
        // nothing happens.
        hardUpdateButtonWindow.Clicked += () => onHardUpdate?.Invoke();
        laterButton.Clicked += () => onLater?.Invoke();
    }
}
