using Engine;
using Halden.Data.Decks;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Inventory;

/// <summary>The name of a deck, which the player can change. What he types belongs to the deck that was shown when he began.</summary>
public sealed class DeckNameField : Widget
{
    const int longestName = 30;

    [ZInject] readonly DeckService deckService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    readonly TextBox box = new(icon: "edit", height: 68);
    readonly Button editDeckNameButton = new();
    DeckModel? shown, renamed;

    TextField Field => box.Field;

    /// <summary>A name that is being typed stays as it is.</summary>
    public void Show(DeckModel deck)
    {
        shown = deck;
        Field.Placeholder = localizationService.LocalizedOrKey("deck_default_name");
        if (!Field.HasFocus) Field.Value = deck.Name;
    }

    protected override Component Build()
    {
        Field.Named("deckNameInputField").MaxLength = longestName;
        // The button lies unseen over the icon at the end of the box.
        return Layers(box.Grow(), editDeckNameButton.On(null).Size(68, 68).Pin(1, .5f, -34));
    }

    protected override void Created()
    {
        editDeckNameButton.Clicked += OnClickEditDeck;
        Field.FocusChanged += () => renamed ??= shown;
        Field.Ended += OnDeselectDeckName;
    }

    void OnClickEditDeck() => Field.Activate();

    void OnDeselectDeckName(bool isCancelled)
    {
        // The deck's cards may have changed meanwhile.
        var deck = deckService.GetDeck(renamed?.Id ?? "");
        renamed = null;
        string name = Field.Value.Trim();
        if (deck != null && !isCancelled && name != deck.Name.Trim())
        {
            deck.ChangeDeckName(name);
            deckService.UpdateDeck(deck);
        }
        Show(deckService.GetActiveDeck());
    }
}
