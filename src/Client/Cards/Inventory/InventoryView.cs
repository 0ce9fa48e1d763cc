/*
 * Draws the active deck with the collection below it, and turns presses into events for its owner.
 * UpdateView only stores the deck and cards and marks the page dirty; LateTick then calls
 * ForceUpdateView, which refills both grids from the pools and sets which sections are visible.
 * The lists cards and closedCards mirror the grids and serve lookup, selection and visibility.
 * Replacement mode puts a single waiting card in place of the collection; its state is the active
 * flag of oneCardContainer, set through IsOneCardMode.
 */
using Engine;
using Halden.Cards.Decks;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Match;
using Halden.Scenarios;
using Halden.Services.Localization;
using Halden.Ui;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.Pools;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Utils;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Inventory;

/// <summary>The active deck, and below it the player's other cards and those that are still locked.</summary>
[Template("inventory", IsEarly = true)]
public sealed partial class InventoryView : BaseView, ILateTickable, IUILocator
{
    const int columns = 4, deckCount = 5;

    /// <summary>What the top bar and the tab bar cover of the page.</summary>
    const float topBar = 148, tabBar = 220;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GridCardPool gridCardPool = null!;
    [ZInject] readonly InventoryClosedCardPool inventoryClosedCardPool = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;

    readonly ActiveDeckSelector deckSelector = new([.. Enumerable.Range(1, deckCount).Select(number => new InventoryDeckButton(number))]);
    readonly DeckNameField deckName = new();
    readonly Text averageManaLabel = Label("", 42);
    readonly InventoryActiveDeckView activeDeckView = new();

    readonly Text cardCounterLabel = Caption("", 30), sortLabel = Label(Tone.Slate, "", 32);
    readonly Text allInDeckLabel = Sentence("inventory_all_in_deck", 30);
    readonly KitButton sortButton = new(Tone.Slate) { Cut = 16 };
    readonly Grid openedCardsContainer = Grid(columns, 32, 24), closedCardsContainer = Grid(columns, 32, 32);
    readonly Stack deckPanel = Column(24), collectionPanelContainer = Row(20), additionalSpace = Layers();
    readonly Stack closedCardsTitleContainer = Header(Heading("inventory_closed_title"));

    readonly Stack oneCardContainer = Column(36);
    readonly CardListViewItem oneCardView = new();
    readonly Button backgroundButton = new() { IsBackdrop = true };

    readonly List<CardListViewItem> cards = [];
    readonly List<HomeCardView> closedCards = [];
    DeckModel currentDeck = new(0);
    ICard[] allCards = [];
    bool isDirty;

    public event Action<CardListViewItem>? onCardClick, onCardInfo, onCardTake;
    public event Action<HomeCardView>? onCloseCardClick;

    public string LocatorId => "inventory_collection";

    public override Button? EscapeButton => backgroundButton;

    /// <summary>The replacement mode: a card that waits for a slot of the full deck stands in place of the collection.</summary>
    public bool IsOneCardMode
    {
        get => oneCardContainer.Object.Active;
        set
        {
            // The flag comes first, as ShowSections reads it through the getter. Both directions
            // clear the replacement card and the extra space, so a caller must set them
            // afterwards.
            oneCardContainer.Object.Active = value;
            activeDeckView.SetReplacementCard(null);
            additionalSpace.Object.Active = false;
            ShowSections();
        }
    }

    public bool IsOneCardView(CardListViewItem item) => item == oneCardView;

    public ICard? GetOneCardViewCard() => oneCardView.Card;

    /// <summary>
    /// Order matters: setting IsOneCardMode clears the deck's replacement card, so the new one is
    /// passed to activeDeckView only after it. The page then scrolls to the deck, where a card to
    /// give up can be chosen.
    /// </summary>
    public void ActivateReplacementMode(ICard card)
    {
        SetSelectedCard(default);
        IsOneCardMode = true;
        oneCardView.ApplyCard(card);
        activeDeckView.SetReplacementCard(card);
        mainPresenter.DoVerticalScroll(deckPanel.Rect, topBar, 0);
    }

    /// <summary>The page shows the change only at the end of the frame.</summary>
    public void UpdateView(DeckModel deck, IEnumerable<ICard> allCards)
    {
        currentDeck = deck;
        this.allCards = [.. allCards];
        isDirty = true;
    }

    public void UpdateAverageMana(IEnumerable<ICard?> cards) => averageManaLabel.Value = DeckAverageManaLabel.Format(cards);

    public void LateTick()
    {
        // Several calls of UpdateView in one frame cost one rebuild, made from the last deck and
        // cards.
        if (isDirty) ForceUpdateView();
    }

    /// <summary>
    /// Rebuilds at once, also when the language changes. ShowSections comes after both grids are
    /// filled, since it goes by the number of items in the lists.
    /// </summary>
    public void ForceUpdateView()
    {
        isDirty = false;
        deckName.Show(currentDeck);
        // Items can only be filled while they live.
        closedCardsContainer.Object.Active = true;
        openedCardsContainer.Object.Active = true;
        ShowOpenCards();
        ShowClosedCards();
        additionalSpace.Object.Active = false;
        ShowSections();
        // Cards in the deck count too, though the grid leaves them out: with 20 cards, 5 locked
        // and 8 open ones in the deck, the label gets 15 and 20 while the grid holds 7.
        int open = allCards.Count(card => !userCardsController.IsCardLocked(card.Id));
        cardCounterLabel.Value = localizationService.Localize("deck_inventory_card_count", open, allCards.Length);
        UpdateSortButton();
        eventDispatcher.Trigger<OnSyncCardProgressBars>();
    }

    public CardListViewItem? GetCard(CardId cardId) => cards.Find(item => item.Card!.Id == cardId) ?? activeDeckView.GetCard(cardId);

    /// <param name="cardId">Empty for none.</param>
    public void SetSelectedCard(CardId cardId)
    {
        // During a drag no item becomes selected. The function itself is handed on as well, so
        // that the receiver can ask again later.
        bool IsAtRest() => !mainPresenter.IsDragging;
        foreach (var item in cards) item.SetSelect(IsAtRest() && item.Card!.Id == cardId, IsAtRest);
        activeDeckView.SetActiveCard(cardId, IsAtRest);

        // With 10 cards the last index, 9, is in row 9 / 4 = 2, so items 8 and 9 are in the last
        // row and item 7 is not. The test for -1 is needed: -1 / 4 is 0 and would match a list of
        // a single row.
        int selected = cards.FindIndex(item => item.IsSelected);
        bool isInLastRow = selected >= 0 && selected / columns == (cards.Count - 1) / columns;
        // Locked cards below already lengthen the page, so the space is added only when there are
        // none.
        additionalSpace.Object.Active = isInLastRow && closedCards.Count == 0;
        if (GetCard(cardId) is { IsSelected: true } target) ScrollToCard(target);
    }

    public void ScrollToCard(CardListViewItem item)
    {
        // The extra space may just have been switched on or off, so the layout is brought up to
        // date before the scroll uses the item's position.
        Rect.LayoutNow();
        mainPresenter.DoVerticalScroll(item.TooltipRect, topBar + CardListViewItem.Reach, CardActionsPanel.Drop + tabBar);
    }

    public RectTransform? GetUITarget(string id, string subId) => cards.Find(item => item.Card!.Id.Value == id)?.GetTutorialElement(subId);

    public void JumpTo(string id) => throw new NotImplementedException("Jump not supported");

    protected override Component Build()
    {
        var averageMana = Row(8, averageManaLabel, Icon("mana_drop", 46)).Align(1, .5f).Width(140);
        deckPanel.With(Row(20, deckSelector, deckName.Grow(), averageMana).Height(72), activeDeckView).Pad(24, 18, 24, 24).On(Plate(.8f));

        sortButton.Show(Icon("sort", 38), sortLabel);
        sortButton.Height(72).Rect.Minimum = new(240, 72);
        collectionPanelContainer.With(Heading("inventory_collection_title"), cardCounterLabel, Space(), sortButton);
        oneCardContainer.With(Titled(Heading("inventory_replace_title", 40)), Row(0, oneCardView)).Pad(0, 40, 0, 0);
        var collection = Column(30,
            collectionPanelContainer,
            allInDeckLabel,
            openedCardsContainer,
            additionalSpace.Height(CardActionsPanel.Drop - 80),
            closedCardsTitleContainer,
            closedCardsContainer,
            oneCardContainer);

        var page = Column(14, deckPanel, collection.Pad(16, 0, 16, 0)).Pad(32, topBar, 32, tabBar).Width(Screen.Stage.X).Pin(.5f, 1);
        // Pinned and pivoted at the same point, so a page that grows or shrinks keeps that edge in
        // place.
        page.Rect.Pivot = new(.5f, 1);
        Object.Add(new VerticalMainScroll(page));
        Object.Add(new OrderScope());
        return backgroundButton.On(null).With(page);
    }

    protected override void Created()
    {
        sortButton.Clicked += OnSortClick;
        backgroundButton.Clicked += OnBackgroundClick;
        // The waiting card reports through the same handler as the others; the owner tells it
        // apart with IsOneCardView.
        oneCardView.OnClick += OnCardClick;
    }

    protected override void Enabled()
    {
        scenarioService.RegisterLocator(this);
        localizationService.Changed += ForceUpdateView;
        IsOneCardMode = false;
    }

    protected override void Disabled()
    {
        scenarioService.UnregisterLocator(LocatorId);
        localizationService.Changed -= ForceUpdateView;
    }

    void ShowOpenCards()
    {
        Refill(cards, SortedOpenCards(), gridCardPool, openedCardsContainer);
        foreach (var item in cards)
        {
            item.SetSelect(false);
            item.SetAddButton(true);
            item.SetRemoveButton(false);
            // Kept items still carry the handlers of the last fill; without the reset a click
            // would be reported twice after a second one.
            item.ResetSubscriptions();
            item.OnClick += OnCardClick;
            item.OnInfo += chosen => onCardInfo?.Invoke(chosen);
            item.OnTake += chosen => onCardTake?.Invoke(chosen);
        }
    }

    void ShowClosedCards()
    {
        var locked = allCards.Where(card => userCardsController.IsCardLocked(card.Id));
        var sorted = locked.OrderBy(SortClosedCards).ThenBy(ThenSortClosedCards);
        Refill(closedCards, sorted, inventoryClosedCardPool, closedCardsContainer);
        foreach (var item in closedCards)
        {
            item.ResetSubscriptions();
            item.OnClick += OnCardClick;
        }
    }

    /// <summary>
    /// Shows those of the cards that are not in the deck. A card that stays keeps its item, for the pointer may be
    /// down on it: the press that ends a rename causes a rebuild.
    /// </summary>
    void Refill<T>(List<T> items, IEnumerable<ICard> sorted, AssetryBlueprintPool<T> pool, Grid container)
        where T : HomeCardView
    {
        // Fixed in an array because it is walked twice, and the query would filter and sort again
        // each time.
        ICard[] shown = [.. sorted.Where(card => !currentDeck.Contains(card))];
        // Must be built before the list is cleared. With items A, B, C and the cards B and D to
        // show, A and C go back to the pool, B keeps its item and D gets one from the pool. A card
        // listed twice would make ToDictionary throw.
        var itemsByCard = items.ToDictionary(item => item.Card!);
        foreach (var gone in itemsByCard.Keys.Except(shown)) pool.Despawn(itemsByCard[gone]);
        items.Clear();
        foreach (var card in shown)
        {
            var item = itemsByCard.GetValueOrDefault(card) ?? pool.Spawn(container.Object);
            item.Object.MoveTo(container.Object);
            item.ApplyCard(card);
            items.Add(item);
        }
    }

    /// <summary>
    /// Visibility follows the mode and the item counts, so call this after either changes. With no
    /// open cards left outside the deck, a notice replaces the grid; the title of the locked cards
    /// goes with their grid.
    /// </summary>
    void ShowSections()
    {
        bool showsCollection = !IsOneCardMode;
        collectionPanelContainer.Object.Active = showsCollection;
        openedCardsContainer.Object.Active = showsCollection && cards.Count > 0;
        allInDeckLabel.Object.Active = showsCollection && cards.Count == 0;
        closedCardsContainer.Object.Active = showsCollection && closedCards.Count > 0;
        closedCardsTitleContainer.Object.Active = closedCardsContainer.Object.Active;
    }

    void OnCardClick(HomeCardView clicked)
    {
        if (clicked is CardListViewItem item) onCardClick?.Invoke(item);
        else onCloseCardClick?.Invoke(clicked);
    }

    /// <summary>
    /// This button also answers Escape: in replacement mode a press only leaves the mode, otherwise
    /// it clears the selection.
    /// </summary>
    void OnBackgroundClick()
    {
        if (IsOneCardMode) IsOneCardMode = false;
        else eventDispatcher.Trigger(new OnInventoryCardSelected(null));
    }
}
