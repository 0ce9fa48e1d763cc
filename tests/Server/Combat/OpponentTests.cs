using Halden.Data;
using Server.Combat;
using Server.Combat.Bot;

namespace Tests.Battles;

public class OpponentTests
{
    [Fact]
    public void A_good_opponent_beats_a_beginner()
    {
        var wins = Enumerable.Range(0, 40).AsParallel().Count(seed =>
        {
            var content = Arena.Cards;
            string[] cards = [.. content.Cards.Select(card => card.Id)];
            new Random(seed).Shuffle(cards);
            var battle = new Battle(content, "orchard", content.Settings.matchSettings[MatchModeSettingsEnum.PvP], seed, new(2, cards[..16], 3, _ => 3), new(3, cards[^16..], 3, _ => 3));
            battle.Join(battle.Sides[seed % 2], Strength.Master);
            battle.Join(battle.Sides[1 - seed % 2], Strength.Beginner);
            while (battle.Result == null) battle.Step();
            return battle.Result.Winner == battle.Sides[seed % 2];
        });
        Assert.InRange(wins, 27, 40);
    }
}
