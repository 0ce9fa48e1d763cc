/*
 * Holds the player's decks in memory and the id of the active one in the preferences. Initialize
 * registers the handler through which a server sync replaces the whole list. Edits go through
 * UpdateDeck, which needs a deck already listed, by a sync or by CreateDeck.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Data.Decks;

/// <summary>The player's decks, and which of them goes into matches.</summary>
public sealed class DeckService : IDefaultBindGlobal, IInitializable, IDisposable
{
    const string activeDeckKey = "active_deck", firstDeckId = "0";

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameSettings gameSettings = null!;
    [ZInject] readonly Preferences preferences = null!;

    readonly List<DeckModel> decks = [];

    public void Initialize() => commandServer.RegisterHandler<OnSyncDeckCommand>(OnSyncDeckCommand);
    public void Dispose() => commandServer.UnregisterHandler<OnSyncDeckCommand>(OnSyncDeckCommand);

    public IReadOnlyList<DeckModel> GetDecks() => decks;
    public DeckModel? GetDeck(string deckId) => decks.Find(deck => deck.Id == deckId);

    /// <summary>The one that was chosen on this device, else the first; before any has come, one without places.</summary>
    public DeckModel GetActiveDeck() => GetDeck(ActiveDeckId) ?? decks.FirstOrDefault() ?? new DeckModel(0);

    public void SetActiveDeck(DeckModel newDeck)
    {
        // Compared before the new id is stored, since ActiveDeckId reads the preferences.
        bool isNewDeck = ActiveDeckId != newDeck.Id;
        preferences.Set(activeDeckKey, newDeck.Id);
        preferences.Save();
        eventDispatcher.Trigger(new OnActiveDeckChanged(isNewDeck));
    }

    /// <summary>A place for a deck that the server does not know yet.</summary>
    public DeckModel CreateDeck(string deckId)
    {
        var deck = new DeckModel(deckId, gameSettings.deckSize);
        decks.Add(deck);
        return deck;
    }

    /// <summary>Saves a deck here and on the server, without waiting for it.</summary>
    public DeckModel UpdateDeck(DeckModel deck)
    {
        int index = decks.FindIndex(other => other.Id == deck.Id);
        if (index < 0) throw new ArgumentException($"Deck with id {deck.Id} not found");
        decks[index] = deck;
        // Empty places stay as null to keep positions: A, empty, B is sent as A, null, B.
        string?[] slots = [.. deck.Cards.Select(card => CardId.IsNullOrEmpty(card) ? null : card.Value)];
        commandServer.SendCommandAndForget(new SaveDeckCommand { ident = deck.Id, name = deck.Name, cardIds = slots });
        eventDispatcher.Trigger<OnDecksChanged>();
        // Tells listeners that the active deck's cards may differ. If the stored id matches no
        // deck and the first one stands in, this also stores its id.
        if (GetActiveDeck().Id == deck.Id) SetActiveDeck(deck);
        return deck;
    }

    string ActiveDeckId => preferences.GetText(activeDeckKey, firstDeckId);

    void OnSyncDeckCommand(OnSyncDeckCommand command)
    {
        decks.Clear();
        // The key serves as the id and must be a whole number, as DeckModel parses it. An empty
        // card list becomes a full set of empty places.
        foreach (var (id, deck) in command.data) decks.Add(new(id, deck.name, deck.cards.Length > 0 ? deck.cards : new CardId[gameSettings.deckSize]));
        EngineConsole.Log("Decks synchronized");
        eventDispatcher.Trigger<OnDecksLoaded>();
    }
}
