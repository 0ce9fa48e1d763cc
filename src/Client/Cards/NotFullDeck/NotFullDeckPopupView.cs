/*
 * Lays out the popup for a deck with an empty place: a title, a card slot, a sentence and two
 * buttons. Escape stands for the close button and Enter for the inventory button, whose click is
 * passed on through onInventoryClick for the owner to act on.
 */
using Engine;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.NotFullDeck;

[Template("not_full_deck_popup")]
public sealed class NotFullDeckPopupView : Popup
{
    readonly KitButton closeButton = new(Tone.Slate, "general_btn_close"), inventoryButton = new(Tone.Blue, "not_full_deck_btn");

    public event Action? onInventoryClick;

    public override Button? EscapeButton => closeButton;
    public override Button? EnterButton => inventoryButton;

    protected override Component Content() =>
        Column(40,
            Titled(Heading("not_full_deck_title")),
            Row(0, CardSlot(170, Colors.Quiet)),
            Sentence("not_full_deck_text"),
            Row(28, closeButton.Grow(), inventoryButton.Grow()).Height(124));

    protected override void Created()
    {
        closeButton.Object.Add(new CloseViewButton());
        inventoryButton.Clicked += () => onInventoryClick?.Invoke();
    }
}
