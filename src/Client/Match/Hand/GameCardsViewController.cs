/*
 * Keeps four card views in step with the selected player deck held by GameDeckController. Deck
 * events lead to Refresh, which hands changed cards to their views and then sets the selection
 * again; Tick only passes on the mana. A click goes the other way: it selects the slot in the deck
 * controller, and the views change when OnSelectedSlotChanged arrives.
 */
using Engine;
using Halden.Common;
using Halden.Data.Cards;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Hand;

/// <summary>The player's hand of cards, and the one that comes next.</summary>
public sealed class GameCardsViewController : Widget, ITickable
{
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ManaController manaController = null!;

    readonly GameCardView[] cards = [new(194), new(194), new(194), new(194)];

    /// <summary>Stands beside the hand.</summary>
    public readonly GameCardView nextCard = new(132);
    public IReadOnlyList<GameCardView> Cards => cards;

    /// <summary>-1 for a view that is not in the hand.</summary>
    public int GetCardViewSlot(GameCardView view) => Array.IndexOf(cards, view);
    /// <summary>
    /// Views without a card have the default id, so a default id finds the first empty view, if
    /// there is one.
    /// </summary>
    public GameCardView? GetCardViewByCardId(CardId id) => Array.Find(cards, view => view.CardId == id);
    /// <summary>
    /// Null for a slot outside the hand, -1 included.
    /// </summary>
    public GameCardView? GetCardViewBySlotIndex(int slot) => cards.ElementAtOrDefault(slot);

    public void Tick()
    {
        if (!gameService.IsValidGame) return;
        float mana = manaController.GetManaAmountFloat(gameService.PlayerId);
        foreach (var view in cards) view.UpdateMana(mana);
    }

    protected override void Created()
    {
        eventDispatcher.Subscribe<OnGameStarted>(Refresh);
        eventDispatcher.Subscribe<OnPlayerDeckChanged>(Refresh);
        eventDispatcher.Subscribe<OnSelectedSlotChanged>(OnSelectedSlotChanged);
        foreach (var view in cards)
        {
            view.onClickCard += OnClickCard;
            // New cards fly in from the place of nextCard.
            view.SetApplyCardAnimationNextCard(nextCard);
        }
    }

    protected override void Destroyed()
    {
        eventDispatcher.Unsubscribe<OnGameStarted>(Refresh);
        eventDispatcher.Unsubscribe<OnPlayerDeckChanged>(Refresh);
        eventDispatcher.Unsubscribe<OnSelectedSlotChanged>(OnSelectedSlotChanged);
    }

    protected override Component Build() => Row(25, [.. cards.Select((view, slot) => view.Named($"{slot}"))]);

    /// <summary>A card that is being played keeps its place until the server has answered.</summary>
    void Refresh()
    {
        if (!gameService.IsValidGame) return;
        var player = gameService.PlayerId;
        for (int slot = 0; slot < cards.Length; slot++)
        {
            // An empty slot leaves its view untouched. GameCardView.ComeBack clears it once the
            // answer is there.
            if (gameDeckController.PeekFromHand(player, available: false, slot) is not { } card) continue;
            var view = cards[slot];
            // The slot is compared as well, because a cleared view has slot -1 and must get its
            // number back.
            if (card != view.CurrentCard || view.SlotIndex != slot) view.ApplyCard(card, slot);
        }
        var next = gameDeckController.PeekFromDeck(player, 0);
        // Slot -1 keeps this card from being dragged. When the deck has no next card, ApplyCard
        // clears the view.
        if (next != nextCard.CurrentCard) nextCard.ApplyCard(next, -1);
        nextCard.SetGrayscale(true);
        OnSelectedSlotChanged();
    }

    void OnSelectedSlotChanged()
    {
        var player = gameService.PlayerId;
        // While a bonus card is selected no card of the hand may be lifted. Empty views have slot
        // -1 too, hence the test for >= 0 below.
        int selected = gameDeckController.IsBonusCardSelected(player) ? -1 : gameDeckController.GetSelectedSlotIndex(player);
        foreach (var view in cards) view.SetSelected(view.SlotIndex >= 0 && view.SlotIndex == selected);
    }

    void OnClickCard(ICard? card, int slot) => gameDeckController.SelectSlot(gameService.PlayerId, slot);
}
