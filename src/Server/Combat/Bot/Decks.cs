using Server.Content;

namespace Server.Combat.Bot;

/// <summary>Puts together what the server's player fights with, out of the cards that are open at a rating.</summary>
sealed class Decks(BattleContent battles, GameContent content)
{
    public string[] Draw(int rating, Strength strength, Random random)
    {
        string[] open = [.. battles.Cards.Where(card => card.Reqs.All(req => req.count <= rating)).Select(card => card.Id)];
        random.Shuffle(open);
        var favourites = content.Rules.opponent.deck.Where(open.Contains).Take(strength.Favourites);
        return [.. favourites.Concat(open).Distinct().Take(content.Rules.newPlayer.deck.Length)];
    }
}
