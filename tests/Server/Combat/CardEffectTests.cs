/*
 * Checks whom towers, units, spells and buffs affect, and for how long. Each test sets up its own
 * Arena with the cards it plays from the hand, places towers and pawns, lets the battle run and
 * reads health, targets, speed or freeze from the entities. Timing matters in the buff tests:
 * their waits are worked out from the durations in the card data and end shortly before or after
 * the moment that is checked.
 */
using Halden.Combat.Buffs;
using Halden.Combat.Maps;
using Halden.Match.Commands;
using Server.Combat;

namespace Tests;

/// <summary>What cards do in a battle. All of it happens on the lawn between the castles, out of reach of both.</summary>
public class CardEffectTests
{
    /// <summary>Before the tower stand a relay, a wall, a mine and a drum, each a cell further away. Behind them come the turtles.</summary>
    [Theory]
    [InlineData("archer", "brick_wall")] // Walls draw the fire.
    [InlineData("spyglass", "turtle")] // It prefers units.
    [InlineData("rocket", "mana_mine")] // It sees nothing that is near.
    public void A_tower_chooses_its_target(string card, string target)
    {
        var arena = new Arena();
        // From the tower at (2, 9) the buildings are 1, 2, 3 and 4 cells away. The archer thus
        // passes over the nearer relay for the wall, and the rocket passes over relay and wall for
        // the mine.
        foreach (var (building, y) in new[] { ("relay", 8), ("brick_wall", 7), ("mana_mine", 6), ("drum", 5) }) arena.Build(arena.Below, building, 2, y);
        var tower = arena.Build(arena.Above, card, 2, 9);
        arena.Send("turtle", 3, 5);
        var nearerWall = arena.Build(arena.Below, "brick_wall", 3, 9);
        arena.Run(1);
        Assert.Equal(target, tower.Target?.Stats.Id);
        // The card's name would not tell the two walls apart, so the instance is compared as well.
        // A tower keeps the target it already has.
        Assert.NotEqual(nearerWall, tower.Target); // It came too late.
    }

    [Theory]
    [InlineData("archer", "wasp", true)]
    [InlineData("cannon", "wasp", false)]
    [InlineData("cannon", "turtle", true)]
    [InlineData("rocket", "turtle", false)]
    public void A_tower_shoots_only_at_what_it_can_hit(string card, string unit, bool canHit)
    {
        var arena = new Arena();
        var tower = arena.Build(arena.Above, card, 2, 9);
        arena.Send(unit, 2, 6);
        arena.Run(0.8);
        Assert.Equal(canHit, tower.Target != null);
    }

    /// <summary>
    /// The attacker stands between the wall, which falls at once, and the relay. The mine is beside the wall, the rocket behind
    /// it, and balloons hang above it. The wall gets its energy from the rocket.
    /// </summary>
    [Theory]
    [InlineData("archer", "")]
    [InlineData("cannon", "mana_mine")]
    [InlineData("kettle", "balloon rocket")]
    [InlineData("storm_coil", "nexus rocket")]
    [InlineData("top", "relay")]
    public void An_attack_hurts_others_than_its_target(string attacker, string victims)
    {
        const int level = 5;
        var arena = new Arena();
        var feeder = arena.Build(arena.Below, "rocket", 3, 6);
        var wall = arena.Build(arena.Below, "brick_wall", 2, 7, feeder);
        arena.Build(arena.Below, "mana_mine", 3, 7);
        arena.Build(arena.Below, "relay", 2, 9);
        foreach (var balloon in arena.Send("balloon", 2, 7)) balloon.FrozenUntil = double.MaxValue;
        wall.Health = 1;

        var stats = Arena.Cards.Stats(attacker, level);
        if (stats.IsTower) arena.Battle.CardPlay.Place(arena.Above, stats, new(2, 8), arena.Above.Nexus);
        else arena.Battle.Production.SpawnPawn(arena.Above, stats, new(2, 8), null);
        arena.RunUntil(() => !wall.IsAlive);
        arena.Run(0.5);

        // The fallen wall is no longer among the entities, so what is left is the harm done to
        // others. Pawns are listed before towers, which gives "balloon rocket" its order, and
        // Distinct names several balloons once.
        var hurt = arena.Below.Entities.Where(entity => entity.Health < entity.Stats.MaxHealth).ToArray();
        Assert.Equal(victims, string.Join(' ', hurt.Select(entity => entity.Stats.Id).Distinct()));
        // Each victim must have lost exactly one strike's damage, so a second hit within the half
        // second would fail here.
        Assert.All(hurt, entity => Assert.Equal(stats.Attack!.GetDamage(level).First(), entity.Stats.MaxHealth - entity.Health));
    }

    /// <summary>Each player has a wall, an archer and a turtle at the place, and one more archer far away.</summary>
    [Theory]
    [InlineData("ward", "own turtle, own archer")]
    [InlineData("wind_key", "own turtle")]
    [InlineData("chalk_ring", "enemy turtle")]
    [InlineData("blizzard", "enemy turtle, enemy archer")]
    public void A_spell_changes_only_those_it_is_for(string spell, string changed)
    {
        var arena = new Arena(spell);
        var places = new[] { (Side: arena.Below, Y: 7), (Side: arena.Above, Y: 8) };
        // The archer in column 8 is five columns from the cast at (3, 7). It must stay untouched,
        // or "archer" would turn up twice for its side.
        foreach (var (side, y) in places)
            foreach (var (card, x) in new[] { ("brick_wall", 2), ("archer", 3), ("archer", 8) }) arena.Build(side, card, x, y);
        foreach (var (side, y) in places) arena.Battle.Production.SpawnPawn(side, Arena.Cards.Stats("turtle", 1), new(4, y), null);
        arena.Run(0.5);
        arena.Battle.CardPlay.Cast(arena.Below, spell, new MapCell(3, 7));
        arena.Run(0.1);

        // A freeze counts as a change while its end still lies ahead; speed is looked at for pawns
        // alone.
        bool IsChanged(BattleEntity entity) =>
            entity.DamageFactor != 1 || !arena.Battle.IsDue(entity.FrozenUntil) || entity is BattlePawn { SpeedFactor: not 1 };
        Assert.Equal(changed, string.Join(", ", arena.Battle.Sides.SelectMany(side => side.Entities).Where(IsChanged)
            .Select(entity => $"{(entity.Owner == arena.Below ? "own" : "enemy")} {entity.Stats.Id}")));
    }

    [Fact]
    public void A_buff_lasts_until_its_latest_end_and_takes_no_other_with_it()
    {
        const int level = 10;
        var ward = (DamageMultiplierBuff)Arena.Cards.Buff("warded");
        var haste = (SpeedBuff)Arena.Cards.Buff("wound");
        var arena = new Arena("ward ward wind_key", cardLevel: level);
        var archer = arena.Build(arena.Below, "archer", 4, 7);
        var turtle = arena.Send("turtle", 5, 7)[0];
        arena.Run(0.5);
        Cast("ward");
        Cast("wind_key");
        // It ends a second from now, before the others, and its removal must leave speed and
        // damage alone.
        turtle.Buffs.Add(new(Arena.Cards.Buff("repair"), arena.Battle.Now + 1)); // Stands for one that changes neither speed nor damage.
        arena.Run(2);
        Cast("ward");

        // Counted from the first casts, the four checks fall half a second before the haste ends,
        // half a second after it, 1.5 seconds after the first ward ends and 2.5 seconds after that
        // same end. The second ward was cast 2 seconds later, so it still works at 1.5 and is over
        // at 2.5.
        arena.Run(haste.Duration.GetValue(level) - 2.5);
        Assert.Equal(haste.Value, turtle.SpeedFactor);
        arena.Run(1);
        Assert.Equal(1, turtle.SpeedFactor);
        arena.Run(ward.Duration.GetValue(level) - haste.Duration.GetValue(level) + 1);
        Assert.Equal(100 * ward.Multiplier, Damage());
        arena.Run(1);
        Assert.Equal(100, Damage());

        void Cast(string spell) => arena.Battle.CardPlay.Cast(arena.Below, spell, new MapCell(5, 7));
        float Damage()
        {
            float before = archer.Health;
            arena.Battle.HealthRules.TakeDamage(archer, 100, null);
            return before - archer.Health;
        }
    }

    [Fact]
    public void Who_is_frozen_stands_still_and_goes_on_where_he_stopped()
    {
        float duration = ((FreezeBuff)Arena.Cards.Buff("frozen")).Duration.GetValue(1);
        var arena = new Arena("blizzard blizzard");
        arena.Build(arena.Above, "archer", 5, 9);
        foreach (var balloon in arena.Send("balloon", 5, 8)) balloon.FrozenUntil = double.MaxValue; // The archer's target.
        var barracks = arena.Build(arena.Above, "barracks", 4, 9);
        arena.RunUntil(() => arena.Above.Pawns.Count > 0);
        arena.Run(1);
        double nextSpawn = barracks.NextSpawn;
        Freeze();
        var guard = arena.Above.Pawns.Single();
        var place = guard.Position;
        double start = arena.Battle.Now;
        arena.Run(2);
        Freeze();
        // The second freeze was cast 0.1 seconds ago, so this wait ends 0.4 seconds before the
        // freeze does, and the guard must not have moved. The run of 1 second further down goes
        // past the end.
        arena.Run(duration - 0.5);
        Assert.Equal(place, guard.Position);
        Assert.DoesNotContain(arena.Heard<OnStartAttackCommand>(arena.Below), attack => attack.Time > start);
        arena.Run(1);
        Assert.NotEqual(place, guard.Position);
        // The second freeze begins about 2 seconds after the first and overlaps it, so together
        // they hold for 2 + duration and not for twice the duration. The next spawn is put off by
        // that much; 0.3 covers the short runs in Freeze.
        Assert.Equal(nextSpawn + 2 + duration, barracks.NextSpawn, 0.3);

        void Freeze()
        {
            arena.Battle.CardPlay.Cast(arena.Below, "blizzard", new MapCell(4, 9));
            arena.Run(0.1);
        }
    }

    [Fact]
    public void Units_have_the_level_of_the_card_that_sends_them()
    {
        const int level = 5;
        var arena = new Arena("barracks toy_parcel", cardLevel: level);
        arena.Battle.CardPlay.Build(arena.Below, "barracks", new MapCell(4, 4), default);
        arena.Battle.CardPlay.Cast(arena.Below, "toy_parcel", new MapCell(4, 8));
        // Three guards come from the parcel and one from the barracks, so waiting for four makes
        // sure that both ways of sending are checked.
        arena.RunUntil(() => arena.Below.Pawns.Count == 4);
        Assert.All(arena.Below.Pawns, guard => Assert.Equal(level, guard.Stats.Level));
    }

    [Fact]
    public void A_bench_mends_the_nearest_four_again_and_again()
    {
        var arena = new Arena();
        BattleTower[] relays = [.. new MapCell[] { new(3, 8), new(4, 9), new(2, 8), new(4, 10), new(1, 8) }
            .Select(cell => arena.Build(arena.Below, "relay", cell.X, cell.Y))];
        foreach (var relay in relays) relay.Health = 100;
        // The first relay lacks a single point. It still takes up one of the four places, and
        // mending must stop at its maximum.
        relays[0].Health = relays[0].Stats.MaxHealth - 1;

        float full = relays[0].Stats.MaxHealth, mended = 100 + full * ((HealingBuff)Arena.Cards.Buff("repair")).Amount / 100;
        arena.Build(arena.Below, "workbench", 4, 8);
        Assert.Equal([full, mended, mended, mended, 100], relays.Select(relay => relay.Health));
        // The fifth relay, three cells away, got nothing at first. Its turn comes in a later
        // round, when a nearer one no longer needs mending.
        arena.RunUntil(() => relays[^1].Health > 100);
    }
}
