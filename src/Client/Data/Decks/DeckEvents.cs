namespace Halden.Data.Decks;

/// <summary>All decks came from the server.</summary>
public sealed class OnDecksLoaded;

/// <summary>A deck was saved.</summary>
public sealed class OnDecksChanged;

/// <param name="IsNewDeck">Another deck is the active one now. If false, the same deck may have other cards.</param>
public sealed record OnActiveDeckChanged(bool IsNewDeck);
