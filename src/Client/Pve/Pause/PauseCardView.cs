/*
 * Draws one place in the pause window in one of two states. ApplyCard sets the frame and the
 * picture of a card, ClearCard takes the picture away and leaves the empty place if there is a
 * camp for it; both end in Show, which switches the layers that depend on the card. The empty
 * place lies below and has the fixed size, and the card is stretched over it.
 */
using Engine;
using Halden.Data.Cards;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Pause;

/// <summary>The place of one camp in the pause window: empty, or with the card that the camp gave.</summary>
public sealed class PauseCardView : Widget
{
    const float width = 96;

    readonly Stack cardContainer = Layers(), availableContainer = Layers();
    readonly Image activeContainer = Layer(), art = Layer(), fadeContainer = Layer(new CardShade());
    readonly Image checkmarkContainer = Icon("check", 40, 3, Colors.Growth);
    readonly Component newContainer = Mark("card_new", 0, 2, cornerX: .5f);

    public void ApplyCard(ICard card, bool isOpened, bool isNew)
    {
        Object.Name = $"card_{card.Id}";
        activeContainer.Sprite = new CardFrame(Rarity.Of(card.Rarity));
        art.Sprite = card.GetIconSync() is { } picture ? new CardPicture(picture, HasFoot: false) : null;
        Show(hasCard: true, isOpened, isNew);
    }

    /// <param name="isAvailable">The region has a camp for this place.</param>
    public void ClearCard(bool isAvailable)
    {
        Object.Name = "card_none";
        art.Sprite = null;
        availableContainer.Object.Active = isAvailable;
        Show(hasCard: false, isOpened: false, isNew: false);
    }

    /// <summary>Without a camp it takes no room.</summary>
    protected override Component Build()
    {
        availableContainer.With(Icon("camp", 52, 0, Colors.Line).Pin(.5f, .5f))
            .On(new CardPlace(Colors.Line)).Size(width, 1.2f * width);
        newContainer.Rect.Scale = new(.8f);
        cardContainer.With(activeContainer, art, fadeContainer, checkmarkContainer.Pin(.5f, 0, 0, 20), newContainer);
        return Layers(availableContainer, cardContainer.Fill());
    }

    static Image Layer(Sprite? sprite = null) => new Image(sprite) { CatchesTaps = false }.Fill();

    void Show(bool hasCard, bool isOpened, bool isNew)
    {
        cardContainer.Object.Active = hasCard;
        activeContainer.Object.Active = isOpened;
        checkmarkContainer.Object.Active = isOpened;
        // The shade is for an opened card from before, the mark for an opened card from this
        // match, so never both. Opened and new gives frame, check and mark; opened and not new
        // gives frame, check and shade; not opened leaves just the picture.
        fadeContainer.Object.Active = isOpened && !isNew;
        newContainer.Object.Active = isOpened && isNew;
    }
}
