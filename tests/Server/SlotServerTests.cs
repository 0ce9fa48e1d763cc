/*
 * Checks the toy machine's bookkeeping from the client's side, comparing pushes and wallet with a
 * count of its own, and then the exchanger's refusals. The constructor signs in a player and rates
 * him 450, which is just enough for a spin to count, as the case with 449 shows.
 */
using Halden.Cards.Rewards;
using Halden.Common;
using Halden.Data;
using Halden.Shops.Exchanger;
using Halden.Shops.SlotMachine;
using Server.Players;

namespace Tests;

/// <summary>The server's half of the toy machine and its exchanger.</summary>
public sealed class SlotServerTests : IDisposable
{
    static readonly PlayerId id = new(1);
    readonly ServerAlone server = new("2026-01-01T12:00:00Z");
    readonly ServerAlone.Guest guest;

    public SlotServerTests()
    {
        guest = server.LogIn(id.Value);
        server.Get<PlayerStore>().Rate(id, 450);
    }

    WalletStore Wallets => server.Get<WalletStore>();

    public void Dispose() => server.Dispose();

    [Fact]
    public void Each_spin_takes_a_token_pays_what_its_pattern_promises_and_feeds_the_jackpot()
    {
        const int spins = 1000;
        Wallets.Add(id, CurrencyTypeEnum.CasinoToken, spins);
        int start = Balance.Of("slots.jackpot.starts_at");
        // The test keeps its own jackpot beside the server's and compares the two after each spin.
        long jackpot = start;
        int tokensWon = 0;
        for (int spin = 0; spin < spins; spin++)
        {
            guest.Ask(new SlotsSpinCommand());
            string pattern = guest.HeardOf<OnSlotSpinCommand>().Single().patternId;
            var prize = guest.HeardOf<OnApplyRewardCommand>().SelectMany(batch => batch.items).FirstOrDefault();
            // The five of this spin go in before the jackpot is paid, so crowns on the first spin
            // would pay start + 5, and the next spin would show start + 5 again.
            jackpot += 5;
            Assert.Equal(pattern == "", prize == null);
            if (pattern == "coins") Assert.Equal((CurrencyTypeEnum.Soft, 150), (prize!.currencyItem, prize.count));
            if (pattern == "tokens") tokensWon += 2;
            if (pattern == "crowns")
            {
                Assert.Equal(jackpot, prize!.count);
                jackpot = start;
            }
            Assert.Equal(jackpot, guest.HeardOf<OnJackpotValueCommand>().Single().value);
        }
        // The 1000 tokens are spent one a spin, so what remains is what the spins won.
        Assert.Equal(tokensWon, Wallets.Count(id, CurrencyTypeEnum.CasinoToken));
    }

    /// <summary>
    /// The first case lacks the token, the second a single point of rating.
    /// </summary>
    [Theory]
    [InlineData(450, 0)]
    [InlineData(449, 1)]
    public void Without_a_token_or_the_rating_a_spin_is_a_loss_that_changes_nothing(int rating, int tokens)
    {
        PlayerId other = new(2);
        var visitor = server.LogIn(other.Value);
        server.Get<PlayerStore>().Rate(other, rating);
        Wallets.Add(other, CurrencyTypeEnum.CasinoToken, tokens);

        visitor.Ask(new SlotsSpinCommand());
        // Nothing but the empty spin is heard: no reward, and no jackpot either, as nothing was
        // paid into it.
        Assert.Equal(["slot"], visitor.Heard);
        Assert.Equal("", visitor.HeardOf<OnSlotSpinCommand>().Single().patternId);
        Assert.Equal(tokens, Wallets.Count(other, CurrencyTypeEnum.CasinoToken));
    }

    [Theory]
    [InlineData("tokens_purse")] // Too dear.
    [InlineData("nothing")]
    [InlineData(null)]
    public void The_exchanger_refuses_what_it_cannot_sell(string? package)
    {
        // An unknown or null id has to end in a refusal like a price that is too high, not in a
        // server error, which would fail the test through Failed.
        Assert.False(guest.Commits(new PurchaseCurrencyCommand { packageId = package! }));
        Assert.Equal(0, Wallets.Count(id, CurrencyTypeEnum.CasinoToken));
    }
}
