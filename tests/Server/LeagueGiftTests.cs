/*
 * Raises a player's best rating directly in the store, then checks which cards the next sync or
 * login unlocks and that none comes twice.
 */
using Halden.Cards.Rewards;
using Halden.Combat.Arenas;
using Halden.Data;
using Halden.Shops.Offers;
using Server.Players;

namespace Tests;

public sealed class LeagueGiftTests
{
    [Fact]
    public void Each_league_that_was_reached_gives_its_card_once_at_home_or_at_login()
    {
        using var server = new ServerAlone("2026-01-01T12:00Z");
        var guest = server.LogIn(1);
        Assert.Empty(Cards(guest));

        // One point below the first league, which begins at 100.
        Reach(99);
        guest.Ask(new ForceSyncOffersCommand());
        Assert.Empty(Cards(guest));

        Reach(100);
        guest.Ask(new ForceSyncOffersCommand());
        Assert.Equal(["ram_shed"], Cards(guest));
        Assert.Single(guest.HeardOf<OnSyncArenasCommand>());

        // Passes two leagues at once, so the login has to give both cards.
        Reach(460);
        Assert.Equal(["jack_box", "wasp_jar"], Cards(server.LogIn(1)));
        Assert.Empty(Cards(server.LogIn(1)));
        Assert.Equal(new OwnedCard("wasp_jar", Level: 1, Exp: 1, IsOpen: true), server.Get<CardStore>().Get(new(1), "wasp_jar"));

        // Writing to the store gives nothing by itself; the gift waits for the next request or
        // login.
        void Reach(int bestRating)
        {
            var player = server.Get<PlayerStore>().Get(new(1));
            player.MaxRating = bestRating;
            server.Get<PlayerStore>().Save(player);
        }
    }

    /// <summary>
    /// Leaves out rewards of other types, so only unlocked cards are compared.
    /// </summary>
    static IEnumerable<string?> Cards(ServerAlone.Guest guest) =>
        guest.HeardOf<OnApplyRewardCommand>().SelectMany(gift => gift.items)
            .Where(item => item.type == RewardTypeEnum.CardUnlock).Select(item => item.item);
}
