using Engine;
using Halden.Cards.Decks;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>The cards of a deck in their places: here those of the active one, which it follows. The base of all views of a deck.</summary>
public class HomeActiveDeckView : Widget
{
    protected const int SlotCount = 16, DeckCount = 5;

    [ZInject] protected readonly CardService cardService = null!;
    [ZInject] protected readonly DeckService deckService = null!;
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] protected readonly LocalizationService localizationService = null!;
    protected readonly HomeCardView[] cards;

    /// <summary>Both are kept up to date; a view with a layout of its own places them or leaves them out.</summary>
    protected readonly Text deckNameLabel = Label("", 38);
    protected readonly DeckAverageManaLabel averageManaLabel = new();

    readonly int columns;
    readonly SwitchDeckCardAnimation switchDeckCardAnimation = new() { defaultNextDelay = .03f };
    Tween? tween;

    public HomeActiveDeckView(int columns = 4, float cardWidth = 208) : this(columns, () => new HomeCardView(cardWidth)) { }

    protected HomeActiveDeckView(int columns, Func<HomeCardView> makeSlot)
    {
        this.columns = columns;
        cards = [.. Enumerable.Range(0, SlotCount).Select(_ => makeSlot())];
        deckNameLabel.Align = 0;
    }

    /// <summary>With the place that was clicked, and its card if it has one.</summary>
    public event Action<RectTransform, ICard?>? onCardClick;

    public virtual DeckModel GetDisplayDeck() => deckService.GetActiveDeck();

    public virtual void UpdateView()
    {
        // A slide-in that is cut short leaves its cards visible, so it has to end before places are emptied.
        tween?.Kill();
        var deck = GetDisplayDeck();
        bool hasName = !string.IsNullOrWhiteSpace(deck.Name);
        deckNameLabel.Value = hasName ? Markup.Plain(deck.Name) : localizationService.LocalizedOrKey("deck_default_name");
        averageManaLabel.SetCustomDeck(deck);
        foreach (var (place, view) in cards.Index())
        {
            UpdateViewApplyCard(view, place < deck.Cards.Length ? cardService.GetCardSync(deck.Cards[place]) : null);
            Resubscribe(view);
        }
    }

    /// <summary>The cards of another deck slide in one after the other.</summary>
    public void DoSwitchDeckAnimation(bool isNewDeck)
    {
        if (!isNewDeck) return;
        tween?.Kill();
        var sequence = new Sequence(Object);
        foreach (var (order, view) in cards.Where(view => view.Card != null).Index())
        {
            var card = view.GetBaseCardView().Object;
            card.Active = false;
            float start = switchDeckCardAnimation.DefaultStartDelay + switchDeckCardAnimation.DefaultNextDelay * order;
            sequence.Insert(start, switchDeckCardAnimation.Animate(card, ignoreTimeScale: false));
        }
        tween = sequence;
    }

    protected virtual void UpdateViewApplyCard(HomeCardView view, ICard? card)
    {
        if (card != null) view.ApplyCard(card);
        else view.ClearCard();
    }

    protected virtual void Resubscribe(HomeCardView cardView)
    {
        cardView.ResetSubscriptions();
        cardView.OnClick += OnCardClick;
    }

    protected void OnCardClick(HomeCardView cardItem) => onCardClick?.Invoke(cardItem.TooltipRect, cardItem.Card);

    /// <summary>The places in their rows.</summary>
    protected Grid Slots(float gap, float rowGap) => Grid(columns, gap, rowGap, cards);

    protected override Component Build()
    {
        var header = Row(8, deckNameLabel.Grow(), Small("deck_average_mana", Colors.Sentence, 28), averageManaLabel).Height(92);
        return Column(0, header, Slots(22, 16)).Pad(59, 0, 59, 26).On(Plate(.62f));
    }

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnActiveDeckChanged>(OnActiveDeckChanged);
        eventDispatcher.Subscribe<OnDecksLoaded>(UpdateView);
        eventDispatcher.Subscribe<OnUserCardChanged>(OnUserCardChanged);
        localizationService.Changed += UpdateView;
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnActiveDeckChanged>(OnActiveDeckChanged);
        eventDispatcher.Unsubscribe<OnDecksLoaded>(UpdateView);
        eventDispatcher.Unsubscribe<OnUserCardChanged>(OnUserCardChanged);
        localizationService.Changed -= UpdateView;
    }

    void OnActiveDeckChanged(OnActiveDeckChanged change)
    {
        UpdateView();
        DoSwitchDeckAnimation(change.IsNewDeck);
    }

    void OnUserCardChanged(OnUserCardChanged change)
    {
        if (GetDisplayDeck().Contains(change.CardId)) UpdateView();
    }
}
