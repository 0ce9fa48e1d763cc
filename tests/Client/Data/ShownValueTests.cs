/*
 * Compares two accounts of the same card: the property rows of the towers and spells tables, and
 * the stats, parts and buffs that the server's content yields. Shown reads a row at a level, and
 * the two Acting methods turn stats into pairs of title and value in the same units, so that both
 * sides meet by title. The first test gathers its mismatches into one list before failing. A row
 * whose title Acting does not yield counts as wrong there, so a new kind of row needs its line in
 * Acting.
 */
using System.Globalization;
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Combat.Parts;
using Halden.Data.Cards;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Content;

namespace Tests;

/// <summary>Holds the numbers that a card shows against those that the server fights with.</summary>
public class ShownValueTests
{
    const int lastLevel = 10;
    /// <summary>
    /// Physics units to one map cell: an attack radius of 27.5 is shown as 5.5.
    /// </summary>
    const float physicsCells = 5;
    /// <summary>Of these less is better.</summary>
    static readonly string[] pauses = ["prop_rate", "prop_spawn_delay", "prop_mana_every", "prop_pulse"];
    static readonly string[] buffEffects = ["prop_heal", "prop_armor", "prop_haste", "prop_slow", "prop_duration"];
    static readonly MapGrid grid = new(1, 1);
    /// <summary>
    /// Static fields are initialized in textual order, so this must stay above the rows that are
    /// read through it.
    /// </summary>
    static readonly GameContent files = new(new DataParser());
    /// <summary>
    /// Towers and spells share one dictionary, so an id found in both tables would throw here and
    /// fail the whole class.
    /// </summary>
    static readonly Dictionary<string, DefaultEntityProperty[]> rows = files.Table<CardData>("towers")
        .Select(tower => (tower.Key, tower.Value.propertyBlock))
        .Concat(files.Table<SpellData>("spells").Select(spell => (spell.Key, spell.Value.propertyBlock)))
        .ToDictionary(card => card.Key, card => card.propertyBlock.properties.OfType<DefaultEntityProperty>().ToArray());

    static IEnumerable<string> Playable => Arena.Cards.Cards.Select(card => card.Id);

    [Fact]
    public void Every_shown_value_is_the_one_that_acts()
    {
        List<string> wrong = [];
        foreach (string card in Playable.Append("nexus"))
            foreach (var row in rows[card])
                for (int level = 1; level <= lastLevel; level++)
                {
                    var stats = Arena.Cards.Stats(card, level);
                    float shown = Shown(row, level);
                    // A sub-property describes the pawn that the card brings out, not the card
                    // itself.
                    var subject = row.IsSubProperty ? PawnOf(stats) : stats;
                    float[] acting = [.. Acting(subject).Where(value => value.Title == row.Title).Select(value => value.Value)];
                    // One title may have several acting values, and all must match the single
                    // shown one. The tolerance lets a value rounded to two decimals pass, as that
                    // is off by .005 at most.
                    if (acting.Length == 0 || acting.Any(value => Math.Abs(value - shown) > .006f))
                        wrong.Add($"{card} {level}: {row.Title} shows {shown}, but is [{string.Join(' ', acting)}]");
                    // Seconds may have one decimal: 1.5 passes, 1.25 is reported.
                    if (row.Suffix == "sec" && MathF.Round(shown, 1) != shown) wrong.Add($"{card} {level}: {row.Title} has two decimals");
                }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    [Fact]
    public void Every_buff_is_shown_on_its_card() =>
        Assert.Empty(
            from card in Playable
            from title in Acting(Arena.Cards.Stats(card, 1)).Select(value => value.Title).Intersect(buffEffects)
            where rows[card].All(row => row.Title != title)
            select $"{card} hides {title}");

    [Fact]
    public void Every_upgrade_makes_something_better_and_nothing_worse() =>
        Assert.Empty(
            from card in Playable
            from level in Enumerable.Range(2, lastLevel - 1)
            let gains = rows[card].Select(row => (Shown(row, level) - Shown(row, level - 1)) * (pauses.Contains(row.Title) ? -1 : 1))
            where gains.Min() < 0 || gains.Max() == 0
            select $"{card} {level}");

    static float Shown(DefaultEntityProperty row, int level) => float.Parse(row.GetValue(level)!, CultureInfo.InvariantCulture);

    /// <summary>
    /// The pawn has its sender's level. Without a spawner, the card must be a spell with exactly
    /// one spawning part, or Single throws; the first mob stands for all of them.
    /// </summary>
    static EntityStats PawnOf(EntityStats sender) =>
        Arena.Cards.Stats(sender.Spawner?.PawnId ?? sender.SpellParts!.OfType<SpawnPart>().Single().Mobs[0], sender.Level);

    /// <summary>In the units that players read: map cells, seconds and percent.</summary>
    static IEnumerable<(string Title, float Value)> Acting(EntityStats stats)
    {
        yield return ("prop_health", stats.MaxHealth);
        if (stats.Attack is { } attack)
        {
            yield return ("prop_rate", attack.FireRate);
            yield return ("prop_range", attack.AttackRadius / physicsCells);
            yield return ("prop_speed", attack.Speed / physicsCells);
        }
        if (stats.Spawner is { } spawner)
        {
            yield return ("prop_spawn_amount", spawner.Amount);
            yield return ("prop_spawn_delay", spawner.Delay);
        }
        if (stats.ManaSource is { } source)
        {
            yield return ("prop_mana_total", source.MaxAmount);
            // The time for one point of mana: 2 points in 10 seconds make 5.
            yield return ("prop_mana_every", source.CooldownPvp / source.Amount);
        }
        if (stats.TimeTrigger is { } trigger) yield return ("prop_pulse", trigger.FireRate);
        // The circle under the pointer is a shown value too.
        if (stats.SpellParts != null) yield return ("prop_splash", stats.Radius / physicsCells);
        // Only the first source that exists is read, so the attack parts of an entity whose
        // trigger has parts are not looked at.
        var parts = stats.SpellParts ?? stats.TimeTrigger?.Parts ?? stats.Attack?.AttackParts ?? [];
        foreach (var value in parts.SelectMany(part => Acting(part, stats.Level))) yield return value;
    }

    static IEnumerable<(string Title, float Value)> Acting(Part part, int level)
    {
        if (part is DamagePart damage) yield return ("prop_damage", damage.GetDamage(level));
        if (part is AoEPart area) yield return ("prop_splash", grid.PhysicsSize(area.Radius) / physicsCells); // Rounded down.
        if (part is SpawnPart spawn) yield return ("prop_spawn_amount", spawn.Mobs.Length);
        // What follows concerns buffs alone, so the other kinds of parts end here.
        if (part is not BuffPart { Buffer: var buffer }) yield break;
        if (buffer is { Type: BufferTypeEnum.Area, IsMapBuff: false }) yield return ("prop_splash", buffer.Radius / physicsCells);
        yield return ("prop_targets", buffer.TargetsCount);
        foreach (var buff in buffer.BuffIds.Select(Arena.Cards.Buff))
        {
            if (buff is TimedBuff timed) yield return ("prop_duration", timed.Duration.GetValue(level));
            if (buff is BlueprintBuff drawing) yield return ("prop_duration", drawing.Lifetime.GetValue(level));
            if (buff is BlockBuildingBuff block)
            {
                yield return ("prop_duration", block.Duration.GetValue(level));
                // Width and height go under the same title, so a single splash row can match both
                // only if the block is square.
                yield return ("prop_splash", block.Width + .5f);
                yield return ("prop_splash", block.Height + .5f);
            }
            if (buff is HealingBuff healing) yield return ("prop_heal", healing.Amount);
            // The multiplier is the share of damage that still comes through: .75 is shown as 25
            // percent of armor.
            if (buff is DamageMultiplierBuff armor) yield return ("prop_armor", 100 - 100 * armor.Multiplier);
            // A speed of 1.3 is a haste of 30 and .7 a slow of 30. The sign is dropped, as the
            // title tells the direction.
            if (buff is SpeedBuff speed) yield return (speed.Value > 1 ? "prop_haste" : "prop_slow", Math.Abs(100 * speed.Value - 100));
        }
    }
}
