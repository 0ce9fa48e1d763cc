using Halden.Data;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Content;

namespace Tests.Battles;

public class OpponentTests
{
    static readonly string[] starters = new GameContent(new DataParser()).Rules.newPlayer.deck, all = [.. Arena.Cards.Cards.Select(card => card.Id)];

    [Fact]
    public void A_good_opponent_beats_a_beginner() =>
        Assert.InRange(CountWins(all, (battle, side, _) =>
        {
            battle.Join(side, Strength.Master);
            battle.Join(side.Other, Strength.Beginner);
            return null;
        }), 27, 40);

    /// <summary>He plays a card about every five seconds: any that he can pay, anywhere.</summary>
    [Theory]
    [InlineData(0, 32, 40)]
    [InlineData(100, 0, 8)]
    public void Who_plays_anyhow_wins_only_his_first_matches(int rating, int fewest, int most) =>
        Assert.InRange(CountWins(starters, (battle, side, random) =>
        {
            battle.Join(side.Other, Strength.At(rating));
            return () =>
            {
                if (random.Next(50) == 0) PlayAnything(battle, side, random);
            };
        }), fewest, most);

    /// <param name="cards">Out of which both draw their decks.</param>
    /// <param name="begin">Prepares both players. What it returns happens after each step.</param>
    static int CountWins(string[] cards, Func<Battle, Side, Random, Action?> begin) => Enumerable.Range(0, 40).AsParallel().Count(seed =>
    {
        var (random, settings) = (new Random(seed), Arena.Cards.Settings.matchSettings[MatchModeSettingsEnum.PvP]);
        var deck = cards.ToArray();
        random.Shuffle(deck);
        var battle = new Battle(Arena.Cards, "brook", settings, seed, new(2, deck[..16], 1, _ => 1), new(3, deck[^16..], 1, _ => 1));
        var side = battle.Sides[seed % 2];
        var play = begin(battle, side, random);
        while (battle.Result == null)
        {
            battle.Step();
            if (battle is { PlayTime: > 0, Result: null }) play?.Invoke();
        }
        return battle.Result.Winner == side;
    });

    static void PlayAnything(Battle battle, Side side, Random random)
    {
        var card = Arena.Cards.Kind(random.GetItems([.. side.Hand.Cards], 1)[0], 1);
        var free = battle.Field.Areas.GetBuildArea(side.Player).Where(cell => battle.Field.CanBuild(side.Player, cell)).ToArray();
        if (card.Mana > side.Mana || free.Length == 0) return;
        var cell = free[random.Next(free.Length)];
        if (card.IsTower) battle.Orders.Build(side, card.Id, cell, default);
        else battle.Orders.Cast(side, card.Id, cell);
    }
}
