using Engine;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Data.Inventory;
using Halden.Services.Localization;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>The cards of a deck in their places: here those of the active one, which it follows.</summary>
public class HomeActiveDeckView : Widget
{
    const int places = 16, columns = 4;

    [ZInject] protected readonly CardService cardService = null!;
    [ZInject] protected readonly DeckService deckService = null!;
    [ZInject] protected readonly EventDispatcher eventDispatcher = null!;
    [ZInject] protected readonly LocalizationService localizationService = null!;
    readonly HomeCardView[] cards = [.. Enumerable.Range(0, places).Select(_ => new HomeCardView())];
    readonly Text deckNameLabel = Label("", 38), averageMana = Label("", 38);
    readonly SwitchDeckCardAnimation switchDeckCardAnimation = new();
    Tween? tween;

    /// <summary>With the place that was clicked, and its card if it has one.</summary>
    public event Action<RectTransform, ICard?>? onCardClick;

    public virtual DeckModel GetDisplayDeck() => deckService.GetActiveDeck();

    public virtual void UpdateView()
    {
        var deck = GetDisplayDeck();
        deckNameLabel.Value = string.IsNullOrWhiteSpace(deck.Name) ? localizationService.LocalizedOrKey("deck_default_name") : Markup.Plain(deck.Name);
        for (int i = 0; i < cards.Length; i++) UpdateViewApplyCard(cards[i], i < deck.Cards.Length ? cardService.GetCardSync(deck.Cards[i]) : null);
        var shown = cards.Where(view => view.Card != null).Select(view => view.Card!.RequiredMana).ToArray();
        averageMana.Value = shown.Length == 0 ? "–" : shown.Average().ToString("0.0", System.Globalization.CultureInfo.InvariantCulture);
    }

    protected virtual void UpdateViewApplyCard(HomeCardView view, ICard? card) => view.ApplyCard(card);

    protected override Component Build() =>
        Column(0,
            Row(8, deckNameLabel, Space(), Small("deck_average_mana", Colors.Sentence, 28), averageMana, Icon("mana_drop", 40)).Height(92),
            Grid(columns, 22, 16, cards))
        .Pad(59, 0, 59, 26).On(Plate(.62f));

    protected override void Created()
    {
        foreach (var card in cards) card.OnClick += clicked => onCardClick?.Invoke(clicked.TooltipRect, clicked.Card);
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
        if (change.IsNewDeck) DoSwitchDeckAnimation();
    }

    void OnUserCardChanged(OnUserCardChanged change)
    {
        if (GetDisplayDeck().Contains(change.CardId)) UpdateView();
    }

    /// <summary>The cards of another deck slide in one after the other.</summary>
    void DoSwitchDeckAnimation()
    {
        tween?.Kill();
        var sequence = new Sequence(Object);
        int order = 0;
        foreach (var view in cards.Where(view => view.Card != null))
        {
            var card = view.GetBaseCardView().Object;
            card.Active = false;
            float delay = switchDeckCardAnimation.DefaultStartDelay + switchDeckCardAnimation.DefaultNextDelay * order;
            sequence.Insert(delay, switchDeckCardAnimation.Animate(card, ignoreTimeScale: false));
            order++;
        }
        tween = sequence;
    }
}
