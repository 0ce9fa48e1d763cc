/*
 * Shows one of the player's decks at a time, with a button for each, and remembers which one is on
 * view. Enabled takes a fresh list of decks and starts at the active one; a click goes through
 * Select, which touches only this widget's state and leaves the active deck alone.
 */
using Engine;
using Halden.Data.Decks;
using Halden.Ui.Home;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.CopyDeck;

/// <summary>Lets the player leaf through his decks without making one of them active.</summary>
public sealed class CopyDeckWidget() : HomeActiveDeckView(columns: 8, cardWidth: 100)
{
    readonly HomeDeckButton[] selectDeckButtons = [.. Enumerable.Range(1, DeckCount).Select(number => new HomeDeckButton(number))];
    DeckModel[] decks = [];
    DeckModel? currentDeck;

    /// <summary>None for a player without decks.</summary>
    public string? GetSelectedDeckId() => currentDeck?.Id;

    public override DeckModel GetDisplayDeck() => currentDeck ?? new(0);

    protected override Component Build()
    {
        var header = Row(24, Row(10, selectDeckButtons), deckNameLabel.Grow(), averageManaLabel).Height(72);
        return Column(24, header, Slots(12, 14)).Pad(20).On(Well(24, .5f));
    }

    protected override void Created()
    {
        foreach (var (place, button) in selectDeckButtons.Index()) button.OnClick += () => OnClickDeckButton(place);
    }

    protected override void Enabled()
    {
        decks = [.. deckService.GetDecks()];
        // Places count from 0, numbers from 1: with three decks, places 0 to 2 stay and the
        // buttons from number 4 on are hidden.
        foreach (var (place, button) in selectDeckButtons.Index()) button.Object.Active = place < decks.Length;
        Select(Array.IndexOf(decks, deckService.GetActiveDeck()));
    }

    protected override void Disabled() { }

    void OnClickDeckButton(int place)
    {
        Select(place);
        DoSwitchDeckAnimation(isNewDeck: true);
    }

    void Select(int selectedDeckIndex)
    {
        foreach (var (place, button) in selectDeckButtons.Index()) button.SetState(place == selectedDeckIndex);
        // Set before UpdateView, because GetDisplayDeck answers from it. An index of -1, from an
        // active deck that is not in the list, gives null and marks no button.
        currentDeck = decks.ElementAtOrDefault(selectedDeckIndex);
        UpdateView();
    }
}
