/*
 * Lays out the popup in which the player picks the own deck that a copied one shall replace. It
 * changes no deck itself: a click on the replace button reads the choice from the widget and
 * passes its id on through onReplaceDeck. The presenter subscribes to that event while the window
 * is shown, and sets CanReplace.
 */
using Engine;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CopyDeck;

[Template("copy_deck")]
public sealed class CopyDeckView : Popup
{
    readonly CopyDeckWidget copyDeckWidget = new();
    readonly KitButton cancelButton = new(Tone.Slate, "general_btn_cancel"), replaceButton = new(Tone.Blue, "copy_deck_btn");
    readonly PopupAnimation popupAnimation = new() { scaleSpeed = .55f };
    readonly ButtonAnimation buttonAnimation = new();

    /// <summary>With the id of the deck that makes room.</summary>
    public event Action<string>? onReplaceDeck;

    public bool CanReplace { set => replaceButton.IsInteractable = value; }
    public override Button? EscapeButton => cancelButton;
    public override Button? EnterButton => replaceButton;

    protected override float Width => 1000;

    protected override Component Content() =>
        Column(36,
            Titled(Heading("copy_deck_title")),
            Sentence("copy_deck_text"),
            copyDeckWidget,
            Row(28, cancelButton.Grow(), replaceButton.Grow()).Height(124));

    protected override void Created()
    {
        cancelButton.Object.Add(new CloseViewButton());
        replaceButton.Clicked += () =>
        {
            // With no deck selected the click ends here, so subscribers get an id that is never
            // null.
            if (copyDeckWidget.GetSelectedDeckId() is { } deckId) onReplaceDeck?.Invoke(deckId);
        };
    }

    /// <summary>
    /// Joined rather than appended, so the window and both buttons animate at the same time.
    /// </summary>
    public override void OnShow() =>
        new Sequence(Object)
            .Join(popupAnimation.Animate(Object, ignoreTimeScale: false))
            .Join(buttonAnimation.Animate(cancelButton.Object, ignoreTimeScale: false))
            .Join(buttonAnimation.Animate(replaceButton.Object, ignoreTimeScale: false));
}
