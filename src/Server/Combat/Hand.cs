namespace Server.Combat;

/// <summary>The cards in hand and the pile. Client and server deal them by the same rule, so no message is needed.</summary>
sealed class Hand
{
    public const int Size = 4;

    readonly string?[] cards = new string?[Size];
    readonly Queue<string> pile;

    public Hand(IEnumerable<string> deck)
    {
        pile = new(deck);
        for (int i = 0; i < Size; i++) cards[i] = pile.TryDequeue(out string? card) ? card : null;
    }

    public IEnumerable<string> Cards => cards.OfType<string>();
    /// <summary>The hand, then the pile.</summary>
    public IEnumerable<string> All => Cards.Concat(pile);

    public bool Holds(string card) => Array.IndexOf(cards, card) >= 0;

    /// <summary>The next card of the pile comes to the place of the played one, which goes to the end.</summary>
    public void Play(string card)
    {
        int place = Array.IndexOf(cards, card);
        cards[place] = pile.TryDequeue(out string? next) ? next : null;
        pile.Enqueue(card);
    }
}
