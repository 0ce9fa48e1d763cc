/*
 * Records a survival match that the sensible defender wins, then times how long the server takes
 * to replay it from its cards and its number of steps.
 */
using Server.Combat.Bot;
using Server.Survival;

namespace Bench.Battles;

/// <summary>The server plays all ten minutes of a saved match in the last region again. Peer: our limit.</summary>
sealed class SurvivalResume : IMeasure
{
    public string Name => "survival.resume";
    public string Unit => "ms";

    public (double, double?) Take(Watch watch)
    {
        // Seeds are tried from 0 until one is won, and no further; if all 50 are lost, First
        // throws. This search is outside the timing.
        var (recording, cards, steps) = Enumerable.Range(0, 50).Select(Record).First(match => match != null)!;
        return (watch.Time(() => recording.Replay(SurvivalTrial.Content, SurvivalTrial.Player, cards, steps)) / 1e6, 1000);
    }

    /// <summary>None when the player falls before the end.</summary>
    static Saved? Record(int seed)
    {
        var recording = SurvivalTrial.Prepare(SurvivalTrial.Regions[^1], seed);
        var siege = recording.Begin(SurvivalTrial.Content, SurvivalTrial.Player);
        var defender = new Defender(siege, DefenderStyle.Sensible, new(seed));
        var cards = new List<RecordedCard>();
        while (siege.Battle.Result == null)
        {
            siege.Battle.Step();
            if (defender.Think() is not { } card) continue;
            siege.Battle.CardPlay.Play(siege.Player, card);
            // Steps is read after the step, so the card is noted with the count at which it was
            // played.
            cards.Add(new(siege.Battle.Steps, card));
        }
        return siege.Battle.Result.Winner == siege.Player ? new(recording, cards, siege.Battle.Steps) : null;
    }

    sealed record Saved(Recording Recording, List<RecordedCard> Cards, int Steps);
}
