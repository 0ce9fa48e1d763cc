/*
 * Lays out a deck in a fixed grid of card places and keeps the average mana label in step with it.
 * ApplyDeck stores the deck and UpdateView draws it, again whenever the active deck changes while
 * the view is enabled. Clicks rise from the places through OnCardClick to onCardClick, which
 * carries the card.
 */
using Engine;
using Halden.Cards.Decks;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Halden.Ui.Views;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Profile;

/// <summary>The cards of a deck at the levels that the deck names.</summary>
/// <param name="deckAverageManaLabel">Stands elsewhere, and follows the deck.</param>
public sealed class ProfileDeckView(DeckAverageManaLabel deckAverageManaLabel) : Widget
{
    /// <summary>
    /// Sixteen places in eight columns make two rows; cards past the sixteenth are not shown.
    /// </summary>
    const int places = 16, columns = 8;

    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    readonly ProfileCardView[] cardViews = [.. Enumerable.Range(0, places).Select(_ => new ProfileCardView())];
    DeckModel? currentDeck;

    public event Action<ICard>? onCardClick;

    public void ApplyDeck(DeckModel deck)
    {
        currentDeck = deck;
        UpdateView();
    }

    public void UpdateView()
    {
        // A deck of 8 fills places 0 to 7 and clears 8 to 15. With no deck the comparison with
        // null is false, so the places are cleared.
        foreach (var (place, view) in cardViews.Index())
            UpdateViewApplyCard(view, place < currentDeck?.Cards.Length ? cardService.GetCardSync(currentDeck.Cards[place]) : null);
        deckAverageManaLabel.SetCustomDeck(currentDeck);
    }

    /// <summary>
    /// With a deck set, the card must belong to it, since LevelOf throws for a stranger. Without a
    /// deck the card is shown at the player's own level.
    /// </summary>
    public void UpdateViewApplyCard(ProfileCardView cardView, ICard? card)
    {
        if (card == null) cardView.ClearCard();
        else if (currentDeck == null) cardView.ApplyCard(card, Object.Life).Forget();
        else cardView.ApplyCard(card, LevelOf(card), Object.Life).Forget();
    }

    /// <summary>The level that the deck names for one of its cards.</summary>
    public int LevelOf(ICard card) => currentDeck!.Cards.First(id => id == card.Id).Level;

    public void OnActiveDeckChanged() => UpdateView();
    /// <summary>
    /// The card can't be null here, because ProfileCardView raises its click only while it shows
    /// one.
    /// </summary>
    public void OnCardClick(BaseCardView cardView) => onCardClick?.Invoke(cardView.Card!);

    protected override Component Build() => Grid(columns, 11, 16, cardViews);

    protected override void Created()
    {
        foreach (var view in cardViews) view.OnClick += OnCardClick;
    }

    /// <summary>
    /// Paired with Disabled, so a view that is not enabled does not redraw.
    /// </summary>
    protected override void Enabled() => eventDispatcher.Subscribe<OnActiveDeckChanged>(OnActiveDeckChanged);
    protected override void Disabled() => eventDispatcher.Unsubscribe<OnActiveDeckChanged>(OnActiveDeckChanged);
}
