/*
 * Shows the playable cards as a scrolling grid and keeps the selection in step with
 * GameDeckController. Each time the widget is enabled, it fills the places from the card list,
 * adding views where they are missing. A click only asks the controller to select a slot; the
 * highlight follows from the event that comes back.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Hand;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Training;

/// <summary>The hand of a training, at the lower edge of the window: all playable cards, and before the match only the towers.</summary>
public sealed class TrainingCardList : Widget
{
    const float width = 1140, height = 420, belowWindow = 56;
    const int columns = 8;

    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDeckController deckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    readonly Grid cardsContainer = Grid(columns, 12, 14);
    /// <summary>One for each place of the hand.</summary>
    readonly List<GameCardView> cards = [];

    protected override Component Build()
    {
        var list = new ScrollView(Column(0, cardsContainer).Pad(14, 26, 14, 14));
        var room = new Edges(76, 8, 56, belowWindow); // On the left lies the key of the console.
        var bar = Row(0, Space(), new ScrollBar(list)).Fill(new Edges(0, 30, 34, belowWindow + 16));
        // The centre sits at 420 / 2 - 56 = 154, so the lowest 56 units lie below the window's
        // edge. The list and the scroll bar are inset to stay above that part.
        this.Pin(.5f, 0, 0, height / 2 - belowWindow);
        return Layers(new Image(FieldPlate(42)).Fill(), list.Fill(room), bar).Size(width, height);
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnSelectedSlotChanged>(OnSelectedSlotChanged);
        // A slot is the card's index among all playable cards, hidden ones included, so towers
        // have the same slots before and during the match.
        foreach (var (slot, card) in cardService.GetPlayableCardsSync().Index())
        {
            // Slots count up from 0, so this holds just when the next view is missing. Later calls
            // reuse the views.
            if (slot == cards.Count) AddPlace(card);
            cards[slot].Object.Active = gameService.IsValidGame || card.CardType == CardTypeEnum.Tower;
            if (cards[slot].Object.Active) cards[slot].ApplyCard(card, slot);
        }
    }

    protected override void Disabled() => eventDispatcher.Unsubscribe<OnSelectedSlotChanged>(OnSelectedSlotChanged);

    void AddPlace(ICard card)
    {
        var view = Assetry.LoadAssetSync<GameCardView>(settings.gameCardViewRef)!.Named($"{card.Id}");
        view.onClickCard += (_, slot) => deckController.SelectSlot(deckController.SelectedPlayerId, slot);
        view.ArrowsCanvas.Object.Add(new DrawOrder(1, catchesTaps: false)); // The arrows lie on the field, outside of the list.
        cardsContainer.With(view);
        cards.Add(view);
    }

    void OnSelectedSlotChanged()
    {
        int selected = deckController.GetSelectedSlotIndex(deckController.SelectedPlayerId);
        // All views are updated, which also clears the former selection.
        foreach (var (slot, view) in cards.Index()) view.SetSelected(slot == selected);
    }
}
