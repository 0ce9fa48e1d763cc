/*
 * Ties a fixed set of buttons to the player's decks by place and marks one of them. While enabled
 * it listens for two events: loaded decks bind the buttons anew, a changed active deck only moves
 * the mark. A click just tells the deck service; the mark follows through UpdateView.
 */
using System.Globalization;
using Engine;
using Halden.Data.Decks;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Decks;

/// <summary>A row of deck buttons that chooses the active deck.</summary>
public sealed class ActiveDeckSelector(params DeckButton[] buttons) : Widget
{
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    DeckModel? overrideDeck;

    /// <summary>Gives each button the deck of its place; a place without one gets an empty deck.</summary>
    public void UpdateDecks()
    {
        foreach (var (place, button) in buttons.Index())
        {
            // Matched by the deck's own Index, not by its position in the list, so a gap in the
            // decks does not shift the later buttons.
            var deck = deckService.GetDecks().FirstOrDefault(deck => deck.Index == place)
                ?? deckService.CreateDeck(place.ToString(CultureInfo.InvariantCulture));
            button.Deck = deck;
            button.Object.Name = "deck_button_" + deck.Id;
            // UpdateDecks runs again at each load; without this, a click would also activate the
            // decks bound earlier. It drops handlers added from elsewhere too.
            button.ResetSubscriptions();
            button.OnClick += () => deckService.SetActiveDeck(deck);
        }
    }

    public void UpdateView()
    {
        var shown = overrideDeck ?? deckService.GetActiveDeck();
        foreach (var button in buttons) button.SetState(button.Deck?.Id == shown.Id);
    }

    /// <summary>Marks this deck in place of the active one.</summary>
    public void SetDeck(DeckModel? deck)
    {
        overrideDeck = deck;
        UpdateView();
    }

    protected override Component Build() => Row(10, buttons);

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnActiveDeckChanged>(UpdateView);
        eventDispatcher.Subscribe<OnDecksLoaded>(OnDecksLoaded);
        // Called by hand once, since the decks may have been loaded before the subscription.
        OnDecksLoaded();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnActiveDeckChanged>(UpdateView);
        eventDispatcher.Unsubscribe<OnDecksLoaded>(OnDecksLoaded);
    }

    void OnDecksLoaded()
    {
        UpdateDecks();
        UpdateView();
    }
}
