using Halden.Data;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Content;

namespace Bench.Battles;

/// <summary>Lets the server's opponents play each other, with equal levels and all cards, and says how they and the cards fare.</summary>
static class Tournament
{
    const int level = 5, allCards = 5000;
    static readonly string[] maps = ["brook", "orchard"];

    // A battle's content remembers what it has worked out, so each thread has its own.
    static readonly ThreadLocal<(BattleContent Battles, Decks Decks)> content = new(() =>
    {
        var files = new GameContent(new DataParser());
        var battles = new BattleContent(files);
        return (battles, new(battles, files));
    });

    public static int Run(int matches)
    {
        Console.WriteLine($"of {matches} matches each");
        Say("master over player", Play(matches, Strength.Master, Strength.Player));
        Say("player over beginner", Play(matches, Strength.Player, Strength.Beginner));
        foreach (var (name, strength) in new[] { ("master", Strength.Master), ("player", Strength.Player), ("beginner", Strength.Beginner) })
            Say($"{name} over random play", Play(matches, strength, null));

        var even = Play(matches, Strength.Player, Strength.Player);
        var seconds = even.Average(match => match.Seconds);
        var fallen = 100 * even.Average(match => match.IsNexusFallen ? 1d : 0);
        var drawn = 100 * even.Average(match => match.Score == .5 ? 1d : 0);
        Console.WriteLine($"among equals {seconds:0} s, {fallen:0} % end by a fallen nexus, {drawn:0} % drawn");
        foreach (var (card, share) in Cards(even).OrderByDescending(card => card.Share)) Console.WriteLine($"{card,-14} {100 * share:0}");
        return 0;
    }

    static void Say(string what, Played[] matches) => Console.WriteLine($"{what,-26} {100 * matches.Average(match => match.Score):0} %");

    /// <summary>How often the owner wins when the other does not have the card.</summary>
    static IEnumerable<(string Card, double Share)> Cards(Played[] matches) =>
        matches.SelectMany(UnsharedCards).GroupBy(entry => entry.Card, (card, entries) => (card, entries.Average(entry => entry.Score)));

    /// <summary>The cards that only one side had, each with that side's score.</summary>
    static IEnumerable<(string Card, double Score)> UnsharedCards(Played match) =>
        match.Own.Except(match.Others).Select(card => (card, match.Score))
            .Concat(match.Others.Except(match.Own).Select(card => (card, 1 - match.Score)));

    static Played[] Play(int matches, Strength one, Strength? other) =>
        [.. Enumerable.Range(0, matches).AsParallel().Select(seed => PlayOne(seed, one, other))];

    /// <param name="other">None for random legal play.</param>
    static Played PlayOne(int seed, Strength one, Strength? other)
    {
        var (battles, decks) = content.Value;
        var random = new Random(seed);
        string[] own = decks.Draw(allCards, one, random), others = decks.Draw(allCards, other ?? Strength.Beginner, random);
        bool isAbove = seed % 2 == 1;
        var battle = new Battle(battles, maps[seed / 2 % 2], battles.Settings.matchSettings[MatchModeSettingsEnum.PvP], seed,
            new(2, isAbove ? others : own, level, _ => level), new(3, isAbove ? own : others, level, _ => level));
        var (side, rival) = isAbove ? (battle.Sides[1], battle.Sides[0]) : (battle.Sides[0], battle.Sides[1]);
        battle.Join(side, one);
        if (other != null) battle.Join(rival, other);
        while (battle.Result == null)
        {
            battle.Step();
            if (other == null && battle.Result == null) PlayAnything(battle, rival, random);
        }
        var score = battle.Result.Winner == null ? .5 : battle.Result.Winner == side ? 1 : 0;
        return new(score, battle.PlayTime, battle.Result.Reason == BattleEnd.Nexus, own, others);
    }

    /// <summary>Some card that can be paid, at some place that is allowed, twice in five seconds.</summary>
    static void PlayAnything(Battle battle, Side side, Random random)
    {
        if (battle.PlayTime < 0 || random.Next(25) > 0) return;
        EntityStats[] able = [.. side.Hand.Cards.Select(card => battle.Content.Stats(card, level)).Where(stats => stats.Mana <= side.Mana)];
        if (able.Length == 0) return;
        var card = able[random.Next(able.Length)];
        var cells = battle.Field.Areas.GetBuildArea(side.Player).Where(cell => battle.Field.CanBuild(side.Player, cell)).ToArray();
        var grid = battle.Field.Grid;
        if (!card.IsTower) battle.CardPlay.Cast(side, card.Id, grid.GetPosition(random.Next(grid.Width * grid.Height)));
        else if (cells.Length > 0) battle.CardPlay.Build(side, card.Id, cells[random.Next(cells.Length)], default);
    }

    sealed record Played(double Score, double Seconds, bool IsNexusFallen, string[] Own, string[] Others);
}
