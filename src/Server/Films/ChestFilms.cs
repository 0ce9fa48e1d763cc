/*
 * Watches the rewards being given and offers a film for each chest that the film rules name. The
 * offer carries a key, which the client sends back to ask for the film. FilmRequests then keeps
 * the limits and calls back once the film is watched, and only then is the key used up and the
 * reward given.
 */
using Halden.Cards.Rewards;
using Halden.Data;
using Server.Host;
using Server.Players;

namespace Server.Films;

/// <summary>Offers a film with the better chests: each comes with a key, which is good for one reward.</summary>
public sealed class ChestFilms
{
    const string action = "chest_film";

    readonly FilmRequests films;
    readonly Rewards rewards;
    /// <summary>
    /// Held in memory only, each with the connection it was sent to.
    /// </summary>
    readonly Dictionary<long, Client> keys = [];
    long lastKey;

    public ChestFilms(FilmRequests films, Rewards rewards, Clients clients)
    {
        this.films = films;
        this.rewards = rewards;
        rewards.Giving += Offer;
        clients.Left += ForgetKeys;
    }

    void Offer(Client client, ItemData[] granted)
    {
        var chests = granted.Where(item => item.type == RewardTypeEnum.ChestStart).Select(item => item.item!);
        foreach (string chest in chests.Where(films.RulesOf(action).forChests.Contains))
        {
            // The limit belongs to the action and not to the chest, so the remaining chests would
            // fail as well.
            if (!films.CanWatch(client.Player, action)) return;
            lastKey++;
            keys[lastKey] = client;
            client.Send(new OnChestAdAvailableCommand { key = lastKey, chestId = chest });
        }
    }

    [Answers]
    void Request(ShowChestAdCommand command, Client client)
    {
        // An unknown key and a key of another client are refused alike.
        if (keys.GetValueOrDefault(command.key) != client) throw new Refusal($"No chest has the key {command.key}");
        films.Request(client, action, onWatched: () =>
        {
            keys.Remove(command.key);
            rewards.Give(client, films.RewardsOf(action));
        });
    }

    void ForgetKeys(Client client)
    {
        // The keys are listed first, so that none is removed while the dictionary is being read.
        foreach (long key in keys.Keys.Where(key => keys[key] == client).ToList()) keys.Remove(key);
    }
}
