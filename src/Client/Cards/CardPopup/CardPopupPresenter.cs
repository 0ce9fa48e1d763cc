/*
 * Opens the card popup, hands it the card and carries out what the player does with the deck
 * there. The LoadAndShowWindow overloads lead to the one that takes a level; it loads the window,
 * stores card, level and permission in fields, and only then shows it, because OnShow passes those
 * fields to the view. The view reports its add and remove buttons by events, which are subscribed
 * from OnShow to OnHide.
 */
using Engine;
using Halden.Art;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Ui;
using Halden.Ui.Main;
using Quillfen.Stratum.Logging;

namespace Halden.Cards.CardPopup;

/// <summary>Shows one card in detail. While it shows one, it opens for no other.</summary>
public sealed class CardPopupPresenter : BasePresenter<CardPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;
    ICard currentCard = null!;
    bool isInteractable;
    int currentLevel;

    public override UILayerEnum Layer => UILayerEnum.Popups;
    public override UIFlags Flags => UIFlags.IgnoreTopBar;
    protected override string Key => settings.cardPopup;

    public override void Initialize()
    {
        base.Initialize();
        eventDispatcher.Subscribe<OnCardsLoaded>(PrepareFigures);
    }

    public override void Dispose()
    {
        eventDispatcher.Unsubscribe<OnCardsLoaded>(PrepareFigures);
        base.Dispose();
    }

    /// <summary>At the player's own level.</summary>
    /// <param name="interactable">The player may upgrade the card, and put it into his deck or take it out.</param>
    public Task LoadAndShowWindow(ICard card, bool interactable, CancellationToken token) =>
        LoadAndShowWindow(card, interactable, maxLevel: false, token);

    public Task LoadAndShowWindow(ICard card, bool interactable, bool maxLevel, CancellationToken token)
    {
        int level = maxLevel ? cardService.GetCardLastLevel(card.Rarity) : userCardsController.GetCardLevel(card.Id);
        return LoadAndShowWindow(card, interactable, level, token);
    }

    public async Task LoadAndShowWindow(ICard card, bool interactable, int level, CancellationToken token)
    {
        // A call while the popup is open, or a load that fails, returns before the fields change,
        // so the deck handlers keep to the card that is shown.
        if (IsShown || !await LoadWindow(token)) return;
        currentCard = card;
        isInteractable = interactable;
        currentLevel = level;
        ShowWindow();
    }

    protected override void OnShow()
    {
        mainPresenter.LockScroll(view!, true);
        view!.onCardAdd += OnCardAdd;
        view.onCardRemove += OnCardRemove;
        view.ApplyCard(currentCard, isInteractable, currentLevel);
    }

    protected override void OnHide()
    {
        // Undoes OnShow step by step; a handler left on the view would run twice when the same
        // view is shown again.
        mainPresenter.LockScroll(view!, false);
        view!.onCardAdd -= OnCardAdd;
        view.onCardRemove -= OnCardRemove;
    }

    /// <summary>Building and measuring a figure takes longer than all the rest of the popup.</summary>
    void PrepareFigures()
    {
        // The ids are gathered before the work goes to the background. Intersect drops duplicates
        // and cards without a figure, and FigureFit keeps each result for later.
        string[] ids = [.. cardService.GetCards().Select(card => card.PreviewBlueprint)];
        Background.Run(() =>
        {
            foreach (string id in ids.Intersect(Figures.Ids)) FigureFit.Of(Figures.Get(id));
        });
    }

    void OnCardAdd()
    {
        // A card already in the deck changes nothing and leaves the popup open. With a full deck
        // the popup closes and an event passes the card on, while the deck stays as it is.
        var deck = deckService.GetActiveDeck();
        if (deck.Contains(currentCard)) return;
        CloseWindow();
        if (deck.IsFull)
        {
            eventDispatcher.Trigger(new OnCardPopupTakeCard(currentCard));
            return;
        }
        deck.AddCard(currentCard, -1);
        deckService.UpdateDeck(deck);
    }

    void OnCardRemove()
    {
        var deck = deckService.GetActiveDeck();
        // If the card was not in the deck, the popup stays open and no deck update is sent.
        if (!deck.RemoveCard(currentCard))
        {
            EngineConsole.LogError($"Failed to remove card: No card '{currentCard}' in active deck");
            return;
        }
        deckService.UpdateDeck(deck);
        CloseWindow();
    }
}
