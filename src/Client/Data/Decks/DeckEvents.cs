namespace Halden.Data.Decks;

/// <summary>All decks came from the server.</summary>
public sealed class OnDecksLoaded;

/// <summary>A deck was saved.</summary>
public sealed class OnDecksChanged;

/// <param name="IsNewDeck">Another one than before; else its cards may have changed.</param>
public sealed record OnActiveDeckChanged(bool IsNewDeck);
