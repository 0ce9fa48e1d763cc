/*
 * Plays survival matches with bots of several styles to check the difficulty of the regions. Run
 * measures one region after the other, prints a table and then the aims that were missed. Measure
 * plays many seeds in parallel through PlayOne, which sets up a siege with Begin and steps it to
 * its result. Prepare chooses deck, levels and camps for a seed, and SurvivalResume uses it too,
 * for its recording.
 */
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Combat.Modes;
using Server.Content;
using Server.Survival;

namespace Bench.Battles;

/// <summary>Lets plain players fight in every region of survival, and says how hard the regions are.</summary>
static class SurvivalTrial
{
    /// <summary>
    /// The recording is prepared with this id, and the siege and the replay must be begun with the
    /// same.
    /// </summary>
    public const long Player = 2;

    /// <summary>How often of 100 the sensible player should hold a region.</summary>
    static readonly Dictionary<string, (int From, int To)> aims = new()
    {
        ["lawn"] = (95, 100),
        ["pond"] = (90, 100),
        ["hedge"] = (80, 95),
        ["quarry"] = (70, 90),
        ["reeds"] = (60, 80),
        ["hill"] = (40, 60),
    };

    /// <summary>From the third region on the first deck has shooters and wasps in place of its helpers.</summary>
    static readonly Dictionary<string, string> laterCards = new()
    {
        ["brick_wall"] = "jack_box",
        ["drum"] = "ice_lamp",
        ["wind_key"] = "storm_coil",
        ["mend"] = "wasp_jar",
    };
    /// <summary>
    /// An index from zero: 2 is the third region.
    /// </summary>
    const int firstLaterRegion = 2;

    /// <summary>
    /// Static fields are set from top to bottom, and Regions below reads both this and content, so
    /// they must stay above it.
    /// </summary>
    static readonly GameContent files = new(new DataParser());
    // A battle's content remembers what it has worked out, so each thread has its own.
    static readonly ThreadLocal<BattleContent> content = new(() => new(new GameContent(new DataParser())));

    public static BattleContent Content => content.Value!;
    public static List<Region> Regions { get; } = new RegionCatalogue(files, Content).All;

    /// <returns>1 when a region misses an aim.</returns>
    public static int Run(int matches)
    {
        Console.WriteLine($"Held, of 100, in {matches} matches each. Mana: the sensible player's against that of the one at home.");
        Console.WriteLine("region   aim      sensible  home  roamer  roamer explores all  all camps  levels -2, +2  mana  idle holds  most pawns");
        // ToList runs all the matches, and Measure prints its lines on the way; so the misses come
        // below the whole table.
        var misses = Regions.SelectMany(region => Measure(region, matches)).ToList();
        misses.ForEach(Console.WriteLine);
        return misses.Count == 0 ? 0 : 1;
    }

    /// <param name="lead">The player's card levels above the enemy's.</param>
    public static Siege Begin(Region region, int seed, int lead = 0) => Prepare(region, seed, lead).Begin(Content, Player);

    /// <inheritdoc cref="Begin"/>
    public static Recording Prepare(Region region, int seed, int lead = 0)
    {
        bool isLater = Regions.IndexOf(region) >= firstLaterRegion;
        // A card without a later counterpart stays as it is.
        string[] deck = [.. files.Rules.newPlayer.deck.Select(card => isLater ? laterCards.GetValueOrDefault(card, card) : card)];
        // An enemy of level 9 and a lead of 2 would give 11, which becomes 10.
        int level = Math.Clamp(region.Rules.enemyLevel + lead, 1, 10);
        string[] towers = deck.Where(card => Content.Stats(card, level).IsTower).ToArray();
        // The same seed draws the same camps from the same towers, and a tower may be drawn more
        // than once. The deck must hold at least one tower, or GetItems throws.
        string[] campCards = new Random(seed).GetItems(towers, region.CampTiles.Length);
        return Recording.Of(region.Plan(campCards), seed, new(Player, deck, 3 * region.Rules.enemyLevel, _ => level));
    }

    /// <summary>Prints the region's line; gives the aims that it misses.</summary>
    static IEnumerable<string> Measure(Region region, int matches)
    {
        // Every style gets the seeds from 0 to matches - 1, so they are compared on like terms.
        // The results may come in any order, which does no harm, as they are just counted, summed
        // and searched for the highest.
        Played[] Play(DefenderStyle style, int lead = 0) =>
            [.. Enumerable.Range(0, matches).AsParallel().Select(seed => PlayOne(region, style, seed, lead))];

        var sensible = Play(DefenderStyle.Sensible);
        var home = Play(DefenderStyle.Home);
        var roamer = Play(DefenderStyle.Roamer);
        var idle = PlayOne(region, DefenderStyle.Idle, seed: 0, lead: 0);
        int weaker = Held(Play(DefenderStyle.Sensible, -2)), stronger = Held(Play(DefenderStyle.Sensible, 2));
        int explored = Percent(roamer, match => match.Explored == 100), cleared = Percent(roamer, match => match.HasAllCamps);
        double mana = ManaASecond(sensible) / ManaASecond(home);
        int mostPawns = sensible.Concat(home).Concat(roamer).Max(match => match.MostPawns);
        // Each region needs an entry in aims, or this throws.
        var (from, to) = aims[region.Id];
        Console.WriteLine(
            $"{region.Id,-8} {$"{from}-{to}",-8} {Held(sensible),8} {Held(home),5} {Held(roamer),7} {explored,20} {cleared,10}"
            + $" {$"{weaker}, {stronger}",14} {mana,5:0.0} {idle.Seconds,9} s {mostPawns,11}");

        // Both ends belong to the aim: the hill passes with 40 and with 60.
        if (Held(sensible) < from || Held(sensible) > to) yield return $"{region.Id}: the sensible player is outside the aim";
        if (idle.IsHeld) yield return $"{region.Id}: the idle player holds it";
        if (mana < 1.5) yield return $"{region.Id}: going out brings less than 1.5 times the mana";
        // Checked from the fourth region on. With 50 at home the sensible player needs at least
        // 65; 64 is a miss.
        if (Regions.IndexOf(region) > firstLaterRegion && Held(home) + 15 > Held(sensible)) yield return $"{region.Id}: staying at home pays";
        // Of 48 matches a single success makes 2 percent, so 0 means that no roamer managed it.
        if (explored == 0 || cleared == 0) yield return $"{region.Id}: a star was never won";
    }

    static Played PlayOne(Region region, DefenderStyle style, int seed, int lead)
    {
        var siege = Begin(region, seed, lead);
        var battle = siege.Battle;
        var defender = new Defender(siege, style, new(seed));
        int mana = 0, mostPawns = 0;
        while (battle.Result == null)
        {
            int before = siege.Player.Mana;
            battle.Step();
            // Compares the mana just around the step, so the price of a card, paid afterwards, is
            // not deducted: from 20 to 23 counts 3, even if a card then takes 5.
            mana += siege.Player.Mana - before;
            mostPawns = Math.Max(mostPawns, siege.Player.Pawns.Count + siege.Enemy.Pawns.Count);
            if (defender.Think() is { } card) battle.CardPlay.Play(siege.Player, card);
        }
        // Also true for a region without camps.
        bool hasAllCamps = siege.Camps.All(camp => !camp.Fort.IsAlive);
        return new(battle.Result.Winner == siege.Player, siege.SecondsHeld, siege.ExploredPercent, hasAllCamps, mana, mostPawns);
    }

    static int Held(Played[] matches) => Percent(matches, match => match.IsHeld);
    /// <summary>
    /// 45 of 48 are 93.75 and give 94. There must be at least one match.
    /// </summary>
    static int Percent(Played[] matches, Func<Played, bool> counts) => (int)Math.Round(100d * matches.Count(counts) / matches.Length);
    /// <summary>
    /// All mana over all seconds, so a long match weighs more than a short one.
    /// </summary>
    static double ManaASecond(Played[] matches) => (double)matches.Sum(match => match.Mana) / matches.Sum(match => match.Seconds);

    sealed record Played(bool IsHeld, int Seconds, int Explored, bool HasAllCamps, int Mana, int MostPawns);
}
