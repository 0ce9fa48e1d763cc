using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Data.Decks;

/// <summary>The player's decks, by the decimal numbers of their places.</summary>
[CommandData("xclient.sync.decks")]
public sealed class OnSyncDeckCommand : IData
{
    [DataName("data")] public Dictionary<string, DeckData> data = [];
}

public sealed class DeckData : IData
{
    [DataName("id")] public string id = "";
    [DataName("name")] public string name { get; set => field = value ?? ""; } = "";
    /// <summary>Empty when every place is; else an empty text for each empty place.</summary>
    [DataName("cards")] public CardId[] cards = [];

    public DeckData() { }

    public DeckData(DeckModel deck)
    {
        id = deck.Id;
        name = deck.Name;
        cards = [.. deck.Cards];
    }

    public DeckModel ToModel() => new(this);
}

[CommandData(BackEnum.Game, "xserver.save_deck")]
public sealed class SaveDeckCommand : IData
{
    [DataName("ident")] public string ident = "";
    /// <summary>May be empty. Without a default, so that the server can tell a missing one and refuse it.</summary>
    [DataName("name")] public string? name;
    /// <summary>Null for an empty place.</summary>
    [DataName("cards")] public string?[] cardIds = [];
}
