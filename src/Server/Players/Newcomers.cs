/*
 * Sets up a player who has no profile yet at login: the profile row is what marks him as known.
 * Equip fills it from the newPlayer rules, then adds money, cards and decks through their stores.
 */
using Halden.Common;
using Server.Content;
using Server.Host;

namespace Server.Players;

/// <summary>Gives each new player a name, some money and a deck to begin with.</summary>
public sealed class Newcomers(
    PlayerStore players, Rewards rewards, CardStore cards, DeckStore decks, GameContent content, Random random)
{
    [AtLogin(Stage.Create)]
    void EquipIfNew(Client client)
    {
        if (players.Find(client.Player) is null) Equip(client.Player);
    }

    public void Equip(PlayerId id)
    {
        var rules = content.Rules.newPlayer;
        // The profile comes first, because Grant looks the player up when it meets experience. The
        // number in the nickname runs from 1000 to 9999, as the upper bound is excluded.
        players.Save(new(id)
        {
            Nickname = string.Format(rules.nickname, random.Next(1000, 10000)),
            Rating = rules.rating,
            MaxRating = rules.rating,
            Exp = rules.exp,
            Level = rules.level,
            Biome = rules.biome,
        });
        rewards.Grant(id, ItemText.ReadAll(rules.money));
        foreach (string card in rules.deck) cards.Save(id, new(card, rules.cardLevel, 0, IsOpen: true));
        // Place 0 gets the starting deck, the others a row without slots.
        for (int place = 0; place < rules.decks; place++) decks.Save(id, place, "", place == 0 ? rules.deck : []);
    }
}
