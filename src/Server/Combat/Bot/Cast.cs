using Server.Content;

namespace Server.Combat.Bot;

/// <summary>The toys that the server plays as. Each has a deck of its own kind, which grows with the cards that a rating opens.</summary>
sealed class Cast(BattleContent battles, GameContent content)
{
    readonly CastRules rules = content.Section<CastRules>("opponents");

    /// <summary>All whom a player of this rating may meet.</summary>
    public Character[] At(int rating)
    {
        var open = battles.Cards.Where(card => card.Reqs.All(req => req.count <= rating)).Select(card => card.Id).ToHashSet();
        var met = rules.cast.Where(character => character.from <= rating)
            .GroupBy(character => character.name, (_, stages) => stages.MaxBy(stage => stage.from)!);
        return [.. met.Select(character => new Character(character.name, rating, [.. character.deck.Where(open.Contains)]))];
    }

    /// <summary>One of them, with a rating near the player's and never below 0.</summary>
    public Character Draw(int rating, Random random)
    {
        var character = random.GetItems(At(rating), 1)[0];
        return character with { Rating = Math.Abs(rating + random.Next(-rules.ratingSpread, rules.ratingSpread + 1)) };
    }
}
