using Halden.Common;
using Server.Combat;
using Server.Combat.Modes;

namespace Server.Survival;

/// <summary>How a siege began. With the cards that were played it gives the same battle every time.</summary>
/// <param name="Levels">Of the cards of the deck and of the camps, as they were at the start.</param>
sealed record Recording(SiegePlan Plan, int Seed, IReadOnlyList<string> Deck, int NexusLevel, Dictionary<string, int> Levels)
{
    public static Recording Of(SiegePlan plan, int seed, Contender player) =>
        new(plan, seed, player.Deck, player.NexusLevel, player.Deck.Union(plan.CampCards).ToDictionary(card => card, player.CardLevel));

    public Siege Begin(BattleContent content, PlayerId player) => Plan.Begin(content, Seed, new(player, Deck, NexusLevel, card => Levels[card]));

    /// <summary>Plays the match again, unseen, up to a step.</summary>
    /// <exception cref="Host.Refusal">A card can't be played any more: the battle's rules have changed since.</exception>
    public Siege Replay(BattleContent content, PlayerId player, IEnumerable<RecordedCard> cards, int steps)
    {
        var siege = Begin(content, player);
        foreach (var (step, card) in cards)
        {
            RunTo(step);
            siege.Battle.CardPlay.Play(siege.Player, card);
        }
        RunTo(steps);
        return siege;

        void RunTo(int step)
        {
            while (siege.Battle.Steps < step && siege.Battle.Result == null) siege.Battle.Step();
        }
    }
}

/// <param name="Step">How many steps the battle had made when the card was played.</param>
sealed record RecordedCard(int Step, PlayedCard Card);
