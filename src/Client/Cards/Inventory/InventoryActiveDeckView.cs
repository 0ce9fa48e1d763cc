/*
 * Fills the deck's slots with selectable items and turns their events into changes of the active
 * deck. Edits follow one path: take the active deck, change its cards, hand it to UpdateDeck. A
 * click has two meanings, decided by replaceCard: normally it asks for a selection by event, but
 * while a card waits it swaps that card in. While enabled, the view is also registered as a
 * locator, so that scenarios can find a card or its buttons.
 */
using Engine;
using Halden.Cards.CardPopup;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Scenarios;
using Halden.Ui.Home;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.Inventory;

/// <summary>The slots of the deck that is being edited.</summary>
public sealed class InventoryActiveDeckView() : HomeActiveDeckView(columns: 8, () => new CardListViewItem(CardListViewItem.SlotWidth)), IUILocator
{
    [ZInject] readonly CardPopupPresenter cardPopupPresenter = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    /// <summary>
    /// The card that waits for a slot, or null. Only SetReplacementCard changes it, so a finished
    /// swap does not clear it here.
    /// </summary>
    ICard? replaceCard;

    public string LocatorId => "inventory_deck";

    IEnumerable<CardListViewItem> FilledSlots => cards.Cast<CardListViewItem>().Where(slot => slot.Card != null);

    public CardListViewItem? GetCard(CardId cardId) => FilledSlots.FirstOrDefault(slot => slot.Card!.Id == cardId);

    public void SetActiveCard(CardId cardId, Func<bool>? allowDestroyCanvas)
    {
        // During a drag no id matches, so each filled slot is deselected.
        foreach (var slot in FilledSlots) slot.SetSelect(!mainPresenter.IsDragging && slot.Card!.Id == cardId, allowDestroyCanvas);
    }

    /// <summary>While a card waits for a slot, the slots sway and a click on one gives it up.</summary>
    public void SetReplacementCard(ICard? card)
    {
        const float sway = 2, swayTime = .14f;
        replaceCard = card;
        foreach (var (place, slot) in cards.Index())
        {
            // An endless sway from an earlier call would otherwise go on turning the slot.
            slot.Object.KillTweens();
            float side = place % 2 == 0 ? sway : -sway;
            slot.Rect.Rotation = card == null ? 0 : side;
            // Even and odd places start on opposite sides: place 0 swings from 2 to -2, place 1
            // from -2 to 2.
            if (card != null) slot.Rect.TurnTo(-side, swayTime).Ease(Ease.InOutSine).Repeat(Rounds.Yoyo);
        }
    }

    public RectTransform? GetUITarget(string id, string subId) => GetCard(new(id))?.GetTutorialElement(subId);

    public void JumpTo(string id) => throw new NotImplementedException("Jump not supported");

    protected override Component Build() => Slots(14.8f, 14);

    protected override void Enabled()
    {
        scenarioService.RegisterLocator(this);
        base.Enabled();
    }

    protected override void Disabled()
    {
        scenarioService.UnregisterLocator(LocatorId);
        base.Disabled();
    }

    protected override void UpdateViewApplyCard(HomeCardView view, ICard? card)
    {
        // The cast holds because the factory given to the base constructor makes only such items.
        var slot = (CardListViewItem)view;
        if (card != null) slot.ApplyCard(card, isActiveDeckCard: true);
        else slot.ClearCard(isActiveDeckCard: true);
    }

    protected override void Resubscribe(HomeCardView cardView)
    {
        var slot = (CardListViewItem)cardView;
        slot.SetSelect(false);
        slot.SetAddButton(false);
        slot.SetRemoveButton(true);
        // Slots are used again for other cards, so old handlers go before new ones are added;
        // otherwise one click would act several times. An empty slot is left without handlers.
        slot.ResetSubscriptions();
        if (slot.Card == null) return;
        slot.OnClick += _ => OnSlotClick(slot);
        slot.OnInfo += OnCardInfo;
        slot.OnRemove += OnCardRemove;
    }

    void OnSlotClick(CardListViewItem slot)
    {
        if (replaceCard == null)
        {
            // A click on the selected slot sends null, which stands for no selection. The slot is
            // not marked here; SetActiveCard does that.
            eventDispatcher.Trigger(new OnInventoryCardSelected(slot.IsSelected ? null : slot.Card));
            return;
        }
        var deck = deckService.GetActiveDeck();
        // Removed first, so that the new card finds a free place; -1 names no particular slot.
        deck.RemoveCard(slot.Card!);
        deck.AddCard(replaceCard, -1);
        deckService.UpdateDeck(deck);
    }

    void OnCardInfo(CardListViewItem slot)
    {
        // Gives up the selection before the details open over the deck.
        eventDispatcher.Trigger(new OnInventoryCardSelected(null));
        cardPopupPresenter.LoadAndShowWindow(slot.Card!, interactable: true, slot.Object.Life).Forget();
    }

    void OnCardRemove(CardListViewItem slot)
    {
        var deck = deckService.GetActiveDeck();
        deck.RemoveCard(slot.Card!);
        EngineConsole.Log($"Card {slot.Card!.Id} removed from the deck");
        deckService.UpdateDeck(deck);
    }
}
