using Halden.App.States;
using Halden.Combat.Arenas;
using Halden.Data;
using Halden.Pve;
using Halden.Shops.Offers;
using Server.Content;
using Server.Events;
using Server.Host;

namespace Server.Players;

/// <summary>Tells a player who comes in all that he owns.</summary>
public sealed class Arrivals(
    PlayerStore players, Newcomers newcomers, Profiles profiles, WalletStore purse, CardStore collection, DeckStore decks, FlagStore flags, Gifts gifts, Rewards rewards, Unlocks unlocks, EventCalendar events)
{
    /// <summary>Each feature adds here what its client must know from the beginning.</summary>
    public event Action<Client>? Arrived;

    [Answers]
    void Start(StartGameCommand _, Client client)
    {
        if (players.Find(client.Player) is null) newcomers.Equip(client.Player);
        profiles.Send(client);
        purse.Send(client);
        collection.Send(client);
        decks.Send(client);
        flags.Send(client);
        client.Send(new OnSyncArenasCommand { allowedArenas = [.. unlocks.Of(players.Get(client.Player), RewardTypeEnum.ArenaUnlock)] });
        events.Send(client);
        Arrived?.Invoke(client);
        client.Send(new OnSyncEndCommand());
        HandOutGifts(client);
    }

    // After a match the client asks for its goods and its survival as well: there is nothing to tell yet.
    [Answers]
    void SendGoods(ForceSyncBankCommand _, Client client) { }
    [Answers]
    void SendSurvival(ForceSyncPveCommand _, Client client) { }

    /// <summary>The last question of a client that comes back from a match.</summary>
    [Answers]
    void ComeHome(ForceSyncOffersCommand _, Client client) => HandOutGifts(client);

    /// <summary>Only at home, each one by itself; never among other pushes.</summary>
    void HandOutGifts(Client client)
    {
        foreach (string[] gift in gifts.Take(client.Player)) rewards.Give(client, [.. gift.Select(ItemText.Read)]);
    }
}
