/*
 * Links the inventory page to the deck service and the card popup. ApplyDeck copies the active
 * deck and hands it to the view together with the card catalogue. Clicks in the view arrive as
 * events; they change the selection through OnInventoryCardSelected, open the popup, or edit the
 * copy and pass it to DeckService. Events about decks and cards then lead back to ApplyDeck or to
 * a smaller refresh.
 */
using Engine;
using Halden.Cards.CardPopup;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.Home;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.Inventory;

/// <summary>The page of the collection and the decks. It edits a copy of the active deck, and follows what is saved.</summary>
public sealed class InventoryPresenter : SimplePresenter<InventoryView>, IDefaultBindGlobal
{
    [ZInject] readonly CardPopupPresenter cardPopupPresenter = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly DeckService deckService = null!;
    string deckId = "";
    DeckModel currentDeck = new(0);

    public override UILayerEnum Layer => UILayerEnum.Main;
    protected override string Key => settings.inventory;

    /// <summary>The item that shows a card, in the collection or in the deck.</summary>
    public CardListViewItem? GetCard(CardId cardId) => view?.GetCard(cardId);

    /// <summary>
    /// Starts over from the service's active deck: edits to the copy that were not passed to
    /// UpdateDeck are lost.
    /// </summary>
    public void ApplyDeck()
    {
        var deck = deckService.GetActiveDeck();
        deckId = deck.Id;
        currentDeck = new(deck);
        UpdateView();
    }

    /// <summary>
    /// Sets the average at once, while the lists wait for the view's LateTick.
    /// </summary>
    public void UpdateView()
    {
        view!.UpdateAverageMana(cardService.GetCards(currentDeck.Cards));
        view.UpdateView(currentDeck, cardService.GetCards());
    }

    protected override void OnShow()
    {
        ApplyDeck();
        view!.onCardClick += OnCardClick;
        view.onCloseCardClick += OnClosedCardClick;
        view.onCardInfo += OnCardInfo;
        view.onCardTake += OnCardTake;
        eventDispatcher.Subscribe<OnCardPopupTakeCard>(OnCardPopupTakeCard);
        eventDispatcher.Subscribe<OnInventoryCardSelected>(OnInventoryCardSelected);
        eventDispatcher.Subscribe<OnDecksLoaded>(ApplyDeck);
        eventDispatcher.Subscribe<OnDecksChanged>(OnDecksChanged);
        eventDispatcher.Subscribe<OnActiveDeckChanged>(OnActiveDeckChanged);
        eventDispatcher.Subscribe<OnUserCardChanged>(ApplyDeck);
    }

    /// <summary>
    /// Takes back each subscription made in OnShow; one left over would run its handler twice after
    /// the next show. Add or remove handlers in both methods.
    /// </summary>
    protected override void OnHide()
    {
        view!.onCardClick -= OnCardClick;
        view.onCloseCardClick -= OnClosedCardClick;
        view.onCardInfo -= OnCardInfo;
        view.onCardTake -= OnCardTake;
        eventDispatcher.Unsubscribe<OnCardPopupTakeCard>(OnCardPopupTakeCard);
        eventDispatcher.Unsubscribe<OnInventoryCardSelected>(OnInventoryCardSelected);
        eventDispatcher.Unsubscribe<OnDecksLoaded>(ApplyDeck);
        eventDispatcher.Unsubscribe<OnDecksChanged>(OnDecksChanged);
        eventDispatcher.Unsubscribe<OnActiveDeckChanged>(OnActiveDeckChanged);
        eventDispatcher.Unsubscribe<OnUserCardChanged>(ApplyDeck);
    }

    /// <summary>
    /// Outside replacement mode a click toggles the selection. Inside it, the clicked card gives up
    /// its place to the waiting one.
    /// </summary>
    void OnCardClick(CardListViewItem item)
    {
        if (!view!.IsOneCardMode)
        {
            eventDispatcher.Trigger(new OnInventoryCardSelected(item.IsSelected ? null : item.Card));
            return;
        }
        // Leaving the mode hides the waiting item but does not empty it, so its card can still be
        // read below. A click on the waiting item itself, or a removal that fails, ends the mode
        // without a swap.
        view.IsOneCardMode = false;
        if (view.IsOneCardView(item) || !currentDeck.RemoveCard(item.Card!)) return;
        currentDeck.AddCard(view.GetOneCardViewCard()!, -1);
        deckService.UpdateDeck(currentDeck);
    }

    void OnClosedCardClick(HomeCardView closed)
    {
        if (closed.Card is { } card) cardPopupPresenter.LoadAndShowWindow(card, interactable: false, maxLevel: true, GetDisposeToken()).Forget();
    }

    void OnCardInfo(CardListViewItem item)
    {
        eventDispatcher.Trigger(new OnInventoryCardSelected(null));
        cardPopupPresenter.LoadAndShowWindow(item.Card!, interactable: true, view!.Object.Life).Forget();
    }

    /// <summary>
    /// With a full deck nothing is saved yet: the card waits in replacement mode until OnCardClick
    /// swaps it in.
    /// </summary>
    void OnCardTake(CardListViewItem item)
    {
        var card = item.Card!;
        if (!currentDeck.Contains(card))
        {
            if (currentDeck.IsFull)
            {
                view!.ActivateReplacementMode(card);
                return;
            }
            EngineConsole.Log($"Card {card.Id} added to the deck");
            currentDeck.AddCard(card, -1);
        }
        if (deckId != "") deckService.UpdateDeck(currentDeck);
        else if (currentDeck.IsFull) throw new InvalidOperationException("Invalid deck id");
    }

    void OnCardPopupTakeCard(OnCardPopupTakeCard request) => view!.ActivateReplacementMode(request.Card);

    void OnInventoryCardSelected(OnInventoryCardSelected selected) => view!.SetSelectedCard(selected.CardId);

    /// <summary>
    /// Keeps the working copy, unlike OnActiveDeckChanged, which fetches it anew.
    /// </summary>
    void OnDecksChanged()
    {
        view!.UpdateAverageMana(cardService.GetCards(currentDeck.Cards));
        view.IsOneCardMode = false;
    }

    void OnActiveDeckChanged()
    {
        view!.IsOneCardMode = false;
        ApplyDeck();
    }
}
