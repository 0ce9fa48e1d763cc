using Halden.Data;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Content;

namespace Bench.Battles;

/// <summary>Lets the server's opponents play each other with equal levels, and says how the cast, the arenas and the cards fare.</summary>
static class Tournament
{
    const int level = 5, deckSize = 16;
    static readonly string[] maps = ["brook", "orchard", "causeway", "rockery"];
    /// <summary>Stands for a newcomer who has understood the game: he chooses fairly well, but slowly.</summary>
    static readonly Strength thoughtful = new(Pause: 3.5, Tries: 8, Error: .3);
    static readonly GameContent files = new(new DataParser());

    // A battle's content remembers what it has worked out, so each thread has its own.
    static readonly ThreadLocal<BattleContent> content = new(() => new(new GameContent(new DataParser())));

    /// <summary>How a player with the starting deck fares against each character, from no trophies to the strongest opponents.</summary>
    public static int RunCast(int matches)
    {
        Console.WriteLine($"of {matches} matches each, the starting deck wins");
        string[] starters = files.Rules.newPlayer.deck;
        foreach (int rating in (int[])[0, 125, 250, 700, 4000])
            foreach (var character in new Cast(content.Value!, files).At(rating))
            {
                var rival = new Entrant(Strength.At(rating), character.Deck);
                double Wins(Strength? strength) => Percent(Play(matches, "brook", 1, new(strength, starters), rival), match => match.Score == 1);
                Console.WriteLine($"{rating,4} {character.Name,-18} at random {Wins(null),3:0} %, with thought {Wins(thoughtful),3:0} %");
            }
        return 0;
    }

    public static int Run(int matches)
    {
        Console.WriteLine($"of {matches} matches each");
        Say("master over player", Strength.Master, Strength.Player);
        Say("player over beginner", Strength.Player, Strength.Beginner);
        Say("beginner over random play", Strength.Beginner, null);

        List<Played> even = [];
        foreach (string map in maps)
        {
            var played = Play(matches, map, level, new(Strength.Player), new(Strength.Player));
            double seconds = played.Average(match => match.Seconds), fallen = Percent(played, match => match.IsNexusFallen);
            double drawn = Percent(played, match => match.Score == .5), lower = Percent(played, match => match.HasLowerWon);
            Console.WriteLine($"{map,-9} {seconds:0} s, {fallen:0} % end by a fallen nexus, {drawn:0} % drawn, {lower:0} % won from below");
            even.AddRange(played);
        }
        foreach (var (card, share) in Cards(even).OrderByDescending(card => card.Share)) Console.WriteLine($"{card,-14} {100 * share:0}");
        return 0;

        void Say(string what, Strength one, Strength? other) =>
            Console.WriteLine($"{what,-26} {100 * Play(matches, "brook", level, new(one), new(other)).Average(match => match.Score):0} %");
    }

    static double Percent(Played[] matches, Func<Played, bool> counts) => 100d * matches.Count(counts) / matches.Length;

    /// <summary>How often the owner wins when the other does not have the card.</summary>
    static IEnumerable<(string Card, double Share)> Cards(IEnumerable<Played> matches) =>
        matches.SelectMany(UnsharedCards).GroupBy(entry => entry.Card, (card, entries) => (card, entries.Average(entry => entry.Score)));

    /// <summary>The cards that only one side had, each with that side's score.</summary>
    static IEnumerable<(string Card, double Score)> UnsharedCards(Played match) =>
        match.Own.Except(match.Others).Select(card => (card, match.Score))
            .Concat(match.Others.Except(match.Own).Select(card => (card, 1 - match.Score)));

    static Played[] Play(int matches, string map, int level, Entrant one, Entrant other) =>
        [.. Enumerable.Range(0, matches).AsParallel().Select(seed => PlayOne(seed, map, level, one, other))];

    static Played PlayOne(int seed, string map, int level, Entrant one, Entrant other)
    {
        var battles = content.Value!;
        var random = new Random(seed);
        string[] Draw() => [.. battles.Cards.Select(card => card.Id).OrderBy(_ => random.Next()).Take(deckSize)];
        string[] own = one.Deck ?? Draw(), others = other.Deck ?? Draw();
        bool isAbove = seed % 2 == 1;
        var battle = new Battle(battles, map, battles.Settings.matchSettings[MatchModeSettingsEnum.PvP], seed,
            new(2, isAbove ? others : own, level, _ => level), new(3, isAbove ? own : others, level, _ => level));
        var side = battle.Sides[isAbove ? 1 : 0];
        if (one.Strength != null) battle.Join(side, one.Strength);
        if (other.Strength != null) battle.Join(side.Other, other.Strength);
        while (battle.Result == null)
        {
            if (one.Strength == null) PlayAnything(battle, side, level, random);
            if (other.Strength == null) PlayAnything(battle, side.Other, level, random);
            battle.Step();
        }
        var winner = battle.Result.Winner;
        double score = winner == null ? .5 : winner == side ? 1 : 0;
        return new(score, battle.PlayTime, battle.Result.Reason == BattleEnd.Nexus, winner == battle.Sides[0], own, others);
    }

    /// <summary>Some card that can be paid, at some place that is allowed, twice in five seconds.</summary>
    static void PlayAnything(Battle battle, Side side, int level, Random random)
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

    /// <param name="Strength">None for random legal play.</param>
    /// <param name="Deck">None for one that is drawn from all cards.</param>
    sealed record Entrant(Strength? Strength, string[]? Deck = null);

    sealed record Played(double Score, double Seconds, bool IsNexusFallen, bool HasLowerWon, string[] Own, string[] Others);
}
