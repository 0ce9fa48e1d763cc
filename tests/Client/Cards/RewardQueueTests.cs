/*
 * Feeds reward commands to a signed-in client and checks how they are queued, shown and paid out,
 * and how a chest model adds up its drop rules. A test calls Enter first, because the helpers for
 * coins, receiving and pulling all work on the game that it stores. The test holds that game in a
 * using, so it is closed before Dispose deletes the folder. Receive fills the queue, and PullAll
 * empties it into short strings that can be compared.
 */
using Engine;
using Halden.Cards.Chests;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Data.Wallet;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Tests;

public sealed class RewardQueueTests : IDisposable
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("rewards");
    /// <summary>
    /// Null until Enter has run. The test framework makes a new instance for each test, so no game
    /// is shared.
    /// </summary>
    HeadlessGame game = null!;

    long Coins => game.Get<WalletController>().GetMoney(CurrencyTypeEnum.Soft);

    public void Dispose() => folder.Delete(recursive: true);

    /// <summary>Without the home page, which would take the rewards.</summary>
    HeadlessGame Enter()
    {
        game = SignedIn.Enter(folder.FullName, 1001);
        return game;
    }

    /// <summary>"+oak" begins a chest, "-oak" ends it, a number is coins.</summary>
    void Receive(string batch, bool isSilent = false)
    {
        // The first character decides: "+oak" gives a start item named oak, while "12" gives 12
        // coins. An empty word would throw, so a batch needs single spaces.
        var items = batch.Split(' ').Select(ItemData (word) => word[0] switch
        {
            '+' => new(RewardTypeEnum.ChestStart, 1) { item = word[1..] },
            '-' => new(RewardTypeEnum.ChestEnd, 1) { item = word[1..] },
            _ => new(CurrencyTypeEnum.Soft, int.Parse(word)),
        });
        game.Get<QvCommandServer>().SimulateCommand(new OnApplyRewardCommand { items = [.. items], isSilent = isSilent });
    }

    /// <summary>
    /// Lazy: groups leave the queue only as the result is enumerated. Loose rewards have a null
    /// chest, so they read ":3", and a chest reads "oak:chest 1 2".
    /// </summary>
    IEnumerable<string> PullAll()
    {
        while (game.Get<RewardsController>().PullRewards(out var items, out string? chest))
            yield return $"{chest}:{string.Join(' ', items.Select(item => item.type == RewardTypeEnum.Chest ? "chest" : $"{item.count}"))}";
    }

    /// <summary>
    /// A comma parts batches and a space parts items. Loose rewards of a batch come before its
    /// chest, and a chest may stay open over several batches. A wrong start or end is reported and
    /// skipped, so 2 still goes to oak in the third and fourth cases.
    /// </summary>
    [Theory]
    [InlineData("+oak 1 2 -oak 3", ":3, oak:chest 1 2", null)]
    [InlineData("+oak 1, 2 -oak 3", "oak:chest 1, :3, oak:2", null)]
    [InlineData("+oak 1 +tin 2 -oak", "oak:chest 1 2", "Already chest with id oak")]
    [InlineData("+oak 1 -tin, 2", "oak:chest 1 2", "Failed to link tin to oak")]
    [InlineData("-oak 1", ":1", "No chest for oak")]
    public void Batches_are_cut_into_loose_rewards_and_chests(string batches, string groups, string? error)
    {
        using var _ = Enter();
        if (error != null) game.ExpectErrors(error);
        foreach (string batch in batches.Split(", ")) Receive(batch);
        Assert.Equal(groups.Split(", "), PullAll());
    }

    [Fact]
    public void A_silent_batch_counts_at_once_and_leaves_an_open_chest_alone()
    {
        using var _ = Enter();
        long before = Coins;
        Receive("+oak 1");
        Receive("5", isSilent: true);
        Receive("2");
        // Only the silent 5 has reached the wallet. The 1 and 2 wait in the chest until they are
        // taken.
        Assert.Equal(before + 5, Coins);
        Assert.Equal(["oak:chest 1 2"], PullAll());
    }

    [Fact]
    public void The_window_sums_each_thing_and_counts_a_kind_after_its_last()
    {
        using var _ = Enter();
        game.ExpectErrors("Unknown reward type 'Rating'", "'lost' not found");
        long before = Coins;
        // Seven entries make three screens: 10 and 5 coins become 15, then 3 of the hard currency,
        // then 1200 experience. The rating and the lost card cause the two expected errors.
        ItemData[] rewards =
        [
            new(CurrencyTypeEnum.Soft, 10), new(CurrencyTypeEnum.Hard, 3), new(CurrencyTypeEnum.Soft, 5), new(RewardTypeEnum.Rating, 9),
            new(RewardTypeEnum.CardUnlock, 1) { item = "rocket" },
            new(RewardTypeEnum.CardExp, 1) { item = "lost" },
            new(RewardTypeEnum.CardExp, 1200) { item = "rocket" },
        ];
        // Not awaited yet, because the task ends only after the presses below have taken the
        // rewards.
        var showing = game.Get<RewardsPresenter>().LoadOrShowWindow(null, rewards, default);
        // Coins are unchanged while the 3 is shown, although the 15 was already confirmed:
        // currencies are paid together after the last of them.
        foreach (var (amount, coins) in ((string, long)[])[("15", before), ("3", before), ("x1 200", before + 15)])
        {
            game.Run(1);
            // The number is grouped with a no-break space, which is replaced to keep the expected
            // text readable.
            Assert.Equal((amount, coins), (game.Read("RewardsView/amountLabel").Replace('\u00A0', ' '), Coins));
            game.ClickQuickly("RewardsView/confirmButton", 5); // Takes no reward that the player has not seen.
        }
        game.Await(showing);
        Assert.Equal(1200, game.Get<UserCardsController>().GetCardExp(new("rocket")));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_takes_on_and_on_without_a_pause_gets_all_rewards(bool isByKey)
    {
        using var _ = Enter();
        ItemData[] rewards = [new(CurrencyTypeEnum.Soft, 10), new(CurrencyTypeEnum.Hard, 3), new(CurrencyTypeEnum.CasinoToken, 1)];
        var showing = game.Get<RewardsPresenter>().LoadOrShowWindow(null, rewards, default);
        game.Run(1);
        const int presses = 25;
        if (!isByKey) game.ClickQuickly("RewardsView/confirmButton", presses);
        // The flag in the condition skips this loop for the mouse case, which has already clicked.
        for (int press = 0; isByKey && press < presses; press++)
        {
            game.App.Keyboard.Edit(EditCommand.Enter);
            game.Run(.1);
        }
        // Checks without waiting, so the presses alone must have closed the window.
        Assert.True(showing.IsCompletedSuccessfully);
    }

    [Fact]
    public void The_lots_of_a_chest_add_up_and_bad_rules_are_skipped()
    {
        using var _ = Enter();
        game.ExpectErrors("Not supported type Chest", "Failed to parse generate reward data", "Can't set value for args/type");
        game.ExpectException("'chest' was not found");
        var chest = new ChestModel("oak", game.Get<DataParser>().Parse<ChestsData>("""
            {"_drop_rule": {"lots": [
                {"items": [{"amount": [5], "type": "currency", "args": {"type": "hard"}}, {"amount": [1], "type": "chest"}]},
                {"items": [{"amount": [2, 4, 99], "type": "currency", "args": {"type": "hard"}}]},
                {"items": [{"type": "cardexp", "args": {"rarity": "rare"}}, {"amount": [1, 3], "type": "cardexp", "args": {"rarity": "epic"}}]},
                {}]}}
            """)!);
        // The lots add up to 5 + 2 = 7 at least and 5 + 4 = 9 at most. A single amount is both
        // bounds, and the 99 in third place is ignored.
        Assert.Equal([new(CurrencyTypeEnum.Hard, 7, 9)], chest.GetCurrencies());
        // The rare rule has no amount and drops out, which leaves the epic one.
        Assert.Equal([new(CardRarityEnum.Epic, 1, 3)], chest.GetCards());
    }
}
