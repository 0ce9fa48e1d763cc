/*
 * Checks that cards tied to a league, a road step or the first deck reach the player once, whether
 * he is at home or logs in. The tests change the stored player or his cards behind the server's
 * back, then let a guest ask or log in again and read the unlocked cards out of the rewards he
 * hears of.
 */
using Halden.Cards.Rewards;
using Halden.Combat.Arenas;
using Halden.Data;
using Halden.Progression.TrophyRoad;
using Halden.Shops.Offers;
using Server.Host;
using Server.Players;

namespace Tests;

public sealed class CardGiftTests
{
    [Fact]
    public void Each_league_that_was_reached_gives_its_card_once_at_home_or_at_login()
    {
        using var server = new ServerAlone("2026-01-01T12:00Z");
        var guest = server.LogIn(1);
        Assert.Empty(Cards(guest));

        // One point below the league that gives ram_shed, which begins at 100.
        Reach(99);
        guest.Ask(new ForceSyncOffersCommand());
        Assert.Empty(Cards(guest));

        Reach(100);
        guest.Ask(new ForceSyncOffersCommand());
        Assert.Equal(["ram_shed"], Cards(guest));
        Assert.Single(guest.HeardOf<OnSyncArenasCommand>());

        Reach(460);
        // From 100 to 460 he passes two leagues at once, and the login must give the cards of
        // both.
        Assert.Equal(["jack_box", "wasp_jar"], Cards(server.LogIn(1)));
        Assert.Empty(Cards(server.LogIn(1)));
        Assert.Equal(new OwnedCard("wasp_jar", Level: 1, Exp: 1, IsOpen: true), server.Get<CardStore>().Get(new(1), "wasp_jar"));

        // Writes to the store without telling the guest, so a gift can come only with his next
        // request or login.
        void Reach(int bestRating)
        {
            var player = server.Get<PlayerStore>().Get(new(1));
            player.MaxRating = bestRating;
            server.Get<PlayerStore>().Save(player);
        }
    }

    /// <summary>The first deck, a league and a step hold cards that were elsewhere when the player passed.</summary>
    [Fact]
    public void Cards_that_an_update_has_moved_to_where_a_player_has_been_are_given_once()
    {
        using var server = new ServerAlone("2026-01-01T12:00Z");
        server.LogIn(1);
        server.Get<PlayerStore>().Rate(1, 100);
        server.LogIn(1).Ask(new TrophyRoadClaimReward { stepId = "paper_2" });
        string[] moved = ["drum", "ice_lamp", "ram_shed"];
        // The count of 1 proves that he owned the card before it was taken away.
        foreach (string card in moved) Assert.Equal(1, server.Get<Database>().Execute("delete from cards where card = ?1", card));

        Assert.Equal(moved, Cards(server.LogIn(1)).Order());
        Assert.All(moved, card => Assert.Equal(new OwnedCard(card, Level: 1, Exp: 1, IsOpen: true), server.Get<CardStore>().Get(1, card)));
        Assert.Empty(server.LogIn(1).HeardOf<OnApplyRewardCommand>());
    }

    static IEnumerable<string?> Cards(ServerAlone.Guest guest) =>
        guest.HeardOf<OnApplyRewardCommand>().SelectMany(gift => gift.items)
            .Where(item => item.type == RewardTypeEnum.CardUnlock).Select(item => item.item);
}
