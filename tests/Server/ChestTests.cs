/*
 * Checks what the server gives for a reward: the contents of a chest, and the coins that replace
 * copies no card can use. Each test gets a server on a temporary folder with one newly equipped
 * player, brings his cards to the state it needs through CardStore, and compares the items that
 * Grant returns.
 */
using Halden.Common;
using Halden.Data;
using Server.Content;
using Server.Host;
using Server.Players;

namespace Tests;

public sealed class ChestTests : IDisposable
{
    static readonly PlayerId player = 1001;
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("chests");
    readonly LocalServer server;

    public ChestTests()
    {
        // The fixed seed makes the draws the same in every run, so a test may demand that all
        // possible counts turn up.
        server = new(TimeProvider.System, folder.FullName, new Random(1));
        server.Get<Newcomers>().Equip(player);
    }

    public void Dispose()
    {
        // The server goes first, as it works in the folder that is deleted next.
        server.Dispose();
        folder.Delete(recursive: true);
    }

    [Fact]
    public void A_chest_holds_what_it_promises_in_cards_that_the_player_can_use()
    {
        var commons = new SortedSet<int>();
        for (int i = 0; i < 30; i++)
        {
            var items = server.Get<Rewards>().Grant(player, new ItemData(RewardTypeEnum.Chest, 1) { item = "chest_oak" });
            // The chest's items stand between a start and an end.
            Assert.Equal((RewardTypeEnum.ChestStart, RewardTypeEnum.ChestEnd, "chest_oak"), (items[0].type, items[^1].type, items[0].item));
            Assert.InRange(items.Single(item => item.type == RewardTypeEnum.Currency).count, 60, 90);
            var cards = items.Where(item => item.type == RewardTypeEnum.CardExp)
                .ToLookup(item => server.Get<CardStore>().RarityOf(item.item!));
            commons.Add(cards[CardRarityEnum.Common].Sum(item => item.count));
            Assert.InRange(cards[CardRarityEnum.Rare].Sum(item => item.count), 3, 4);
            // The copies of one rarity are spread over one or two cards.
            Assert.All(cards, rarity => Assert.InRange(rarity.Count(), 1, 2));
        }
        // Thirty chests show each count from 10 to 13 and none outside.
        Assert.Equal([10, 11, 12, 13], commons);
        // No copies went to a card that the player does not have yet.
        Assert.All(server.Get<CardStore>().All(player).Where(card => card.Exp > 0), card => Assert.True(card.Level > 0));
    }

    [Fact]
    public void Coins_take_the_place_of_copies_only_when_no_card_needs_them()
    {
        var cards = server.Get<CardStore>();
        // Both epics have 59 of 60 copies. Of three copies each takes one, and the third becomes
        // 100 coins.
        foreach (string epic in (string[])["ice_lamp", "spyglass"]) cards.Save(player, new(epic, Level: 9, Exp: 60 - 1, IsOpen: true));
        var items = server.Get<Rewards>().Grant(player, ItemText.Read("epic 3"));
        Assert.Equal(["ice_lamp 1", "soft 100", "spyglass 1"], items.Select(item => $"{item.item} {item.count}").Order());
    }

    /// <param name="kind">A rarity, or a card that lacks one copy.</param>
    [Theory, InlineData("epic", "soft 300"), InlineData("rare", "soft 60"), InlineData("archer", "archer 1,soft 10")]
    public void Copies_that_no_card_needs_become_coins(string kind, string expected)
    {
        // All of a new player's cards on their last level, but for one. None of them is epic.
        var cards = server.Get<CardStore>();
        foreach (var card in cards.All(player).Where(card => card.Level > 0)) cards.Save(player, card with { Level = 10 });
        // Archer lacks one copy of 400. Of three he takes one, and the other two bring 5 coins
        // each. For the rarities all three are turned into coins: 3 * 100 for epic, 3 * 20 for
        // rare.
        cards.Save(player, cards.Get(player, "archer") with { Level = 9, Exp = 399 });
        var items = server.Get<Rewards>().Grant(player, ItemText.Read($"{kind} 3"));
        Assert.Equal(expected, string.Join(',', items.Select(item => $"{item.item} {item.count}")));
    }
}
