/*
 * Shows the average mana cost of a deck beside a mana icon. A custom deck takes precedence over
 * the active one until SetCustomDeck gets null. While enabled, the label recomputes itself when
 * the active deck changes or decks are loaded.
 */
using System.Globalization;
using Engine;
using Halden.Data.Cards;
using Halden.Data.Decks;
using Quillfen.Stratum.Events;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Decks;

/// <summary>What the cards of the active deck, or of a given one, cost on average.</summary>
public sealed class DeckAverageManaLabel(float size = 38) : Widget
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    readonly Text label = Label("", size);
    DeckModel? customDeck;

    public static string Format(IEnumerable<ICard?> cards)
    {
        // OfType drops the nulls, so empty slots do not lower the average: costs 3 and 4 beside an
        // empty slot give 3.5.
        int[] costs = [.. cards.OfType<ICard>().Select(card => card.RequiredMana)];
        // Average throws on an empty sequence, hence the separate case for a deck without cards.
        return costs.Length == 0 ? "0" : costs.Average().ToString("0.0", CultureInfo.CurrentCulture);
    }

    public void UpdateView() => label.Value = Format(cardService.GetCards((customDeck ?? deckService.GetActiveDeck()).Cards));

    public void SetCustomDeck(DeckModel? deck)
    {
        customDeck = deck;
        // A disabled label only stores the deck; Enabled brings the text up to date later.
        if (IsEnabled) UpdateView();
    }

    protected override Component Build() => Row(8, label, Icon("mana_drop", size * 1.08f));

    protected override void Enabled()
    {
        eventDispatcher.Subscribe<OnActiveDeckChanged>(UpdateView);
        eventDispatcher.Subscribe<OnDecksLoaded>(UpdateView);
        UpdateView();
    }

    protected override void Disabled()
    {
        eventDispatcher.Unsubscribe<OnActiveDeckChanged>(UpdateView);
        eventDispatcher.Unsubscribe<OnDecksLoaded>(UpdateView);
    }
}
