using Halden.Common;
using Server.Combat;
using Server.Combat.Bot;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Server.Matches;

/// <summary>Prepares players for a fight: with their own cards and levels, or with those that the server's player gets.</summary>
sealed class Contenders(PlayerStore players, DeckStore deckStore, Cast cast, CardStore cardStore, GameContent content)
{
    public Contender Of(PlayerId id, string deckId)
    {
        var deck = deckStore.All(id).Find(deck => deck.id == deckId) ?? throw new Refusal($"There is no deck '{deckId}'");
        string[] cards = [.. deck.cards.Where(card => !CardId.IsNullOrEmpty(card)).Select(card => card.Value!)];
        return With(id, cards);
    }

    /// <summary>
    /// With the cards of his last rated match. Before the first, or when an update has removed one of them, with those that
    /// everybody begins with.
    /// </summary>
    public Contender WithLastDeck(PlayerId id)
    {
        var last = players.Get(id).LastDeckPvP;
        bool isWhole = last.Length > 0 && last.All(card => cardStore.Knows(card.Value!));
        return With(id, isWhole ? [.. last.Select(card => card.Value!)] : content.Rules.newPlayer.deck);
    }

    Contender With(PlayerId id, string[] cards)
    {
        if (cards.Length < content.Rules.newPlayer.deck.Length) throw new Refusal("The deck is not full");
        var levels = cardStore.All(id).ToDictionary(card => card.Card, card => card.Level);
        return new(id, cards, players.Get(id).Level, card => levels[card]);
    }

    /// <summary>The server's player against this one: one of the cast, with cards of the league's level.</summary>
    public Contender Opponent(Player player, Random random)
    {
        var character = cast.Draw(player.Rating, random);
        float level = content.Rules.leagues.Last(league => league.from <= player.Rating).opponentCardLevel;
        var levels = character.Deck.ToDictionary(card => card, _ => (int)(level + random.NextSingle()));
        return new(Constants.enemy, character.Deck, player.Level, card => levels[card]) { Character = character };
    }
}
