using System.Globalization;
using Halden.App;
using Halden.Common;
using Halden.Data.Cards;

namespace Halden.Data.Decks;

/// <summary>A deck: a fixed number of places, each with a card or empty.</summary>
public sealed class DeckModel : IGameDef
{
    public DeckModel(string id, string name, CardId[] cards)
    {
        Id = id;
        Name = name;
        Cards = cards;
        Index = int.Parse(id, CultureInfo.InvariantCulture);
    }

    public DeckModel(DeckData data) : this(data.id, data.name, data.cards) { }

    /// <summary>Without any card.</summary>
    public DeckModel(string id, int size) : this(id, "", new CardId[size]) { }

    /// <summary>Without any card, and not among the player's decks.</summary>
    public DeckModel(int size) : this(new CardId[size]) => Index = -1;

    /// <summary>The deck of a match.</summary>
    public DeckModel(CardId[] cards, CardId bonusCard = default)
    {
        Cards = cards;
        BonusCard = bonusCard;
    }

    /// <summary>A copy to edit; that of a match's deck gets an id of its own.</summary>
    public DeckModel(DeckModel source) : this(source.Id.Length > 0 ? source.Id : Helper.GetUniqueId().ToString(CultureInfo.InvariantCulture), source) { }

    /// <summary>The cards of one deck for the place of another.</summary>
    public DeckModel(string id, DeckModel source)
    {
        Id = id;
        Index = source.Index;
        Name = source.Name;
        Cards = [.. source.Cards];
    }

    public string Id { get; } = "";
    /// <summary>The place among the player's decks.</summary>
    public int Index { get; }
    public string Name { get; private set; } = "";
    public CardId[] Cards { get; }
    public CardId BonusCard { get; }

    public bool IsFull => !Cards.Any(CardId.IsNullOrEmpty);
    public bool IsValid() => IsFull;

    public bool Contains(CardId cardId) => !CardId.IsNullOrEmpty(cardId) && Cards.Contains(cardId);
    public bool Contains(ICard card) => Contains(card.Id);

    /// <param name="index">Whose card it replaces; -1 for the first empty place.</param>
    public void AddCard(ICard card, int index)
    {
        if (index == -1) index = Array.FindIndex(Cards, CardId.IsNullOrEmpty);
        if (index == -1) throw new InvalidOperationException("Deck is full");
        Cards[index] = card.Id;
    }

    public bool RemoveCard(ICard card)
    {
        int index = Array.IndexOf(Cards, card.Id);
        if (index >= 0) Cards[index] = default;
        return index >= 0;
    }

    public void ChangeDeckName(string name) => Name = name;
}
