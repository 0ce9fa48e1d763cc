using Halden.Data;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Content;

namespace Tests;

public class OpponentTests
{
    static readonly string[] starters = new GameContent(new DataParser()).Rules.newPlayer.deck;

    /// <summary>Out of 40 matches. The player puts down a card about every five seconds: any that he can pay, anywhere.</summary>
    [Theory]
    [InlineData(0, 32, 40)]
    [InlineData(100, 0, 8)]
    [InlineData(450, 0, 3)]
    [InlineData(1350, 0, 3)]
    public void Who_plays_anyhow_wins_only_his_first_matches(int rating, int fewest, int most)
    {
        int wins = Enumerable.Range(0, 40).AsParallel().Count(seed =>
        {
            var random = new Random(seed);
            var settings = Arena.Cards.Settings.matchSettings[MatchModeSettingsEnum.PvP];
            var battle = new Battle(Arena.Cards, "brook", settings, seed, new(2, starters, 1, _ => 1), new(3, starters, 1, _ => 1));
            var side = battle.Sides[seed % 2];
            battle.Join(side.Other, Strength.At(rating));
            while (battle.Result == null)
            {
                battle.Step();
                if (battle is { PlayTime: > 0, Result: null } && random.Next(50) == 0) PlayAnything(battle, side, random);
            }
            return battle.Result.Winner == side;
        });
        Assert.InRange(wins, fewest, most);
    }

    static void PlayAnything(Battle battle, Side side, Random random)
    {
        var card = Arena.Cards.Stats(random.GetItems([.. side.Hand.Cards], 1)[0], 1);
        var free = battle.Field.Areas.GetBuildArea(side.Player).Where(cell => battle.Field.CanBuild(side.Player, cell)).ToArray();
        if (card.Mana > side.Mana || free.Length == 0) return;
        var cell = free[random.Next(free.Length)];
        if (card.IsTower) battle.CardPlay.Build(side, card.Id, cell, default);
        else battle.CardPlay.Cast(side, card.Id, cell);
    }
}
