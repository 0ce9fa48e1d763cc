/*
 * Shows the deck in the survival popup, with a header that holds either the deck selector or the
 * lock key of a bound deck. SetDeck stores the override and redraws through UpdateView.
 * GetDisplayDeck answers with that override or, when there is none, with the deck of the base
 * class.
 */
using Engine;
using Halden.Cards.Decks;
using Halden.Data.Decks;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.LevelPopup;

/// <summary>The deck of a survival match: the active one, or that to which a saved match is bound.</summary>
public sealed class SurvivalPopupActiveDeckView() : HomeActiveDeckView(columns: 8, cardWidth: 100)
{
    const float keySize = 64;

    readonly ActiveDeckSelector deckSelectorContainer =
        new([.. Enumerable.Range(1, DeckCount).Select(number => new HomeDeckButton(number, keySize))]);
    readonly Stack[] lockedDeckContainers = [.. Enumerable.Range(1, DeckCount).Select(LockedKey)];

    DeckModel? overrideDeck;

    /// <param name="deck">Null for the active one.</param>
    public void SetDeck(DeckModel? deck)
    {
        overrideDeck = deck;
        UpdateView();
    }

    public override DeckModel GetDisplayDeck() => overrideDeck ?? base.GetDisplayDeck();

    public override void UpdateView()
    {
        base.UpdateView();
        deckSelectorContainer.Object.Active = overrideDeck == null;
        // Index counts from 0 and the keys from 1, so an override with Index 2 shows locked_3.
        // Without an override, null equals no index and the marks are hidden.
        foreach (var (index, mark) in lockedDeckContainers.Index()) mark.Object.Active = overrideDeck?.Index == index;
    }

    protected override Component Build()
    {
        var header = Row(12, deckNameLabel.Grow(), deckSelectorContainer).With(lockedDeckContainers).Pad(8, 0, 8, 0).Height(76);
        return Column(20, header, Slots(16, 18)).Pad(0, 0, 0, 8);
    }

    static Stack LockedKey(int number) =>
        Row(12, Icon("lock", 44), new NumberKey(number, keySize, Tone.Off)).Named($"locked_{number}");
}
