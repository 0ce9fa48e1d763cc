/*
 * Plays sieges step by step on a simulated battle and checks their waves, camps, springs, pawns
 * and paths. Begin sets the siege and the feed of its player; Run steps the battle and moves all
 * that the feed gives into heard, with the battle time of the step; SpawnedBy then reads pawn
 * creations out of heard. Messages that a test takes from the feed itself never reach heard. The
 * constructor begins a default siege, and a test that needs another map must call Begin before its
 * first Run, since heard is not emptied.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Modes;
using Server.Host;

namespace Tests;

public class SiegeTests
{
    readonly List<(double Time, IData Message)> heard = [];
    Siege siege = null!;
    PlayerFeed feed = null!;

    public SiegeTests() => Begin("survival_1", 300);

    Battle Battle => siege.Battle;
    BattleTower Nexus => siege.Player.Nexus;
    /// <summary>
    /// Picks the camp that wakes first; the distance itself is not measured.
    /// </summary>
    Camp NearestCamp => siege.Camps.MinBy(camp => camp.WakesAt)!;

    void Begin(string map, int length)
    {
        // Every camp gets the same card, so a test knows which bonus a fallen fort will give.
        string[] campCards = [.. Arena.Cards.Map(map).Camps!.Select(_ => "cannon")];
        siege = new SiegePlan(map, length, EnemyLevel: 2, campCards).Begin(Arena.Cards, 1, Arena.Player(2, "relay archer"));
        feed = Battle.OpenFeed(siege.Player);
    }

    /// <summary>The nexus is mended after each step, so that no test ends before its time.</summary>
    void Run(double seconds)
    {
        // Ends early once the battle has a result, so a test may ask for more seconds than the
        // siege lasts. The time is counted from now, not from the start of the battle.
        for (double end = Battle.Now + seconds; !Battle.IsDue(end) && Battle.Result == null;)
        {
            Battle.Step();
            Nexus.Health = Nexus.Stats.MaxHealth;
            heard.AddRange(feed.Take().Select(message => (Battle.Now, message)));
        }
    }

    BattleTower Build(string card, MapCell near, int distance)
    {
        // Taking the smaller area out of the larger leaves only the ring at exactly this distance.
        // First throws if no cell of the ring is free.
        var cell = Helper.GetArea(near, distance, 0).Except(Helper.GetArea(near, distance - 1, 0)).First(Battle.Field.IsFree);
        Battle.CardPlay.Place(siege.Player, Arena.Cards.Stats(card, 1), cell, Nexus);
        return Battle.Field.TowerAt(cell)!;
    }

    /// <summary>
    /// The query is lazy: it reads heard when it is enumerated, so it must be enumerated after the
    /// Run whose pawns it should find.
    /// </summary>
    IEnumerable<(double Time, OnEntityCreatedCommand Pawn)> SpawnedBy(Func<EntityId, bool> isParent) =>
        from entry in heard
        let created = entry.Message as OnEntityCreatedCommand
        where created is { IsPawn: true } && isParent(created.parentId)
        select (entry.Time, created);

    [Fact]
    public void Every_pawn_of_every_wave_comes_out_of_its_gate_on_time()
    {
        Begin("survival_6", 600);
        var gates = siege.Enemy.Towers.Where(tower => tower.Stats.Id == "tower_666_wave")
            .ToDictionary(gate => gate.EntityId, gate => Battle.Field.Grid.GetIndex(gate.Anchor));
        Nexus.DamageFactor = 0;
        // The siege lasts 600 seconds; the surplus makes sure that Run stops at a result, which
        // the last assertion reads.
        Run(700);

        // Pawns of a group follow each other by 0.4 seconds: in a group at 10.0 the third one,
        // with place 2, is due at 10.8. The final 2 is the enemy level that Begin sets. Both lists
        // are sorted before they are compared, so pawns of the same moment may come in any order,
        // but a missing or doubled one fails.
        var planned = Arena.Cards.Waves("survival_6")
            .SelectMany(group => group.Pawns.Select((pawn, place) => $"{group.Time + .4 * place:0.0} {group.Gate} {pawn} 2"));
        var spawned = SpawnedBy(gates.ContainsKey)
            .Select(entry => $"{entry.Time:0.0} {gates[entry.Pawn.parentId]} {entry.Pawn.sourceId.Value} {entry.Pawn.level}");
        Assert.Equal(planned.Order(), spawned.Order());
        Assert.Equal(30, siege.Enemy.Pawns.Count(pawn => !gates.ContainsKey(pawn.Spawner!.EntityId)));
        Assert.Equal((siege.Player, 600), (Battle.Result!.Winner, siege.SecondsHeld));
    }

    [Fact]
    public void A_camp_spawns_five_seconds_after_it_is_revealed_or_its_time_has_come()
    {
        Begin("survival_3", 420);
        var spawning = siege.Camps.Where(camp => camp.Fort.Children.Exists(tower => tower.Stats.Spawner != null)).OrderBy(camp => camp.WakesAt).ToArray();
        double FirstSpawn(Camp camp) => SpawnedBy(parent => camp.Fort.Children.Exists(tower => tower.EntityId == parent)).First().Time;

        // The camps wake 50.4 seconds apart: 57.4 + 50.4 = 107.8, and so on up to 259.
        Assert.Equal([57.4, 107.8, 158.2, 208.6, 259], siege.Camps.Select(camp => Math.Round(camp.WakesAt, 1)).Order());
        Run(10);
        // The camp that would wake last is revealed at 10 seconds, so its first pawn at 15 can
        // only come from the revealing.
        Build("relay", spawning[^1].Fort.Anchor, 2);
        // Runs for this long on top of the 10 seconds already played, which leaves time for the
        // spawn five seconds after waking.
        Run(spawning[0].WakesAt);
        Assert.Equal(15, FirstSpawn(spawning[^1]), .01);
        Assert.Equal(spawning[0].WakesAt + 5, FirstSpawn(spawning[0]), .11);
    }

    [Fact]
    public void A_fallen_fort_gives_its_card_for_nothing_and_once_and_its_towers_run_down()
    {
        Run(8);
        var camp = NearestCamp;
        // Copied before the fort is killed, so the towers can still be checked whatever happens to
        // the fort's own list.
        var towers = camp.Fort.Children.ToArray();
        var cells = Battle.Field.Areas.GetBuildArea(siege.Player.Player).Where(Battle.Field.IsFree).ToArray();
        void PlayBonus(string card, int cell) => Battle.CardPlay.Play(siege.Player, new(card, cells[cell], IsBonus: true));

        Assert.Throws<Refusal>(() => PlayBonus("cannon", 0));
        Battle.HealthRules.Kill(camp.Fort, null);
        // Taken straight from the feed without a step between, so the fall comes first and the
        // card right after it.
        var messages = feed.Take();
        Assert.Equal(camp.Fort.EntityId, Assert.IsType<OnEntityDestroyCommand>(messages[0]).entityId);
        Assert.Equal(camp.Fort.EntityId, Assert.IsType<OnBonusCardCommand>(messages[1]).sourceEntityId);

        // Without mana only a free card can be played. The refused archer must not use up the
        // bonus, as the cannon still works after it.
        siege.Player.Mana = 0;
        Assert.Throws<Refusal>(() => PlayBonus("archer", 0));
        PlayBonus("cannon", 0);
        // Tries another free cell, so the refusal comes from the spent bonus and not from the
        // cannon just built.
        Assert.Throws<Refusal>(() => PlayBonus("cannon", 1));
        Assert.Equal((0, "cannon"), (siege.Player.Mana, siege.Player.Towers[^1].Stats.Id));
        Run(9);
        Assert.All(towers, tower => Assert.False(tower.IsAlive));
    }

    [Fact]
    public void A_spring_gives_its_holder_sight_ground_room_and_mana()
    {
        Run(7);
        var spring = Battle.NeutralTowers.MinBy(tower => tower.DistanceSquared(Nexus))!;
        int Ground() => Battle.Field.Areas.GetBuildArea(siege.Player.Player).Count();
        // Measured before the wall stands, because the ground has to shrink back to this once the
        // wall is gone.
        int ground = Ground();
        var holder = Build("brick_wall", spring.Anchor, 1);
        int revealed = siege.RevealedCells.Count;
        siege.Player.Mana = 0;

        Run(12.5);
        // The spring adds four places: 16 while it is held, 12 again after its holder has died.
        Assert.Equal((siege.Player, 16), (spring.Owner, siege.Capacity));
        Assert.True(siege.RevealedCells.Count > revealed && spring.IsOpen);
        Assert.Equal((2, 2), (Nexus.ManaGiven, spring.ManaGiven));
        Assert.All(Battle.NeutralTowers.Except([spring]), other => Assert.Equal(0, other.ManaGiven));

        Battle.HealthRules.Kill(holder, null);
        Run(.1);
        Assert.Equal((null, 12, ground), (spring.Owner, siege.Capacity, Ground()));
    }

    [Fact]
    public void Own_pawns_fill_their_room_and_stand_until_they_see_a_goal()
    {
        Nexus.DamageFactor = 0;
        Run(7);
        for (int i = 0; i < 4; i++) Build("duck_ramp", Nexus.Middle, 2).DamageFactor = 0;
        Run(45);
        // Twelve is the room without a spring, so four ramps fill it and then stop.
        Assert.Equal(12, siege.Player.Pawns.Count);
        Assert.All(siege.Player.Pawns, duck => Assert.Null(duck.Route));

        // Ducks attack nothing but a nexus, so the waves do not draw them; a fort does.
        var fort = NearestCamp.Fort;
        Build("relay", fort.Anchor, 2);
        Run(25);
        Assert.True(fort.Health < fort.Stats.MaxHealth);
    }

    [Fact]
    public void Enemies_come_through_a_closed_wall_and_never_over_rocks()
    {
        Run(7);
        while (Helper.GetArea(Nexus.Middle, 2, 0).Any(Battle.Field.IsFree)) Build("brick_wall", Nexus.Middle, 2);
        bool isReached = false;
        // Looks at the pawns after every tenth of a second, so a step onto rocks on the way is
        // noticed too. A result also ends the loop, which keeps the test from running forever if
        // no enemy arrives.
        while (!isReached && Battle.Result == null)
        {
            Run(.1);
            Assert.All(siege.Enemy.Pawns, pawn => Assert.True(Battle.Field.IsGround(pawn.Cell)));
            isReached = siege.Enemy.Pawns.Exists(pawn => pawn.Target == Nexus && pawn.Route == null);
        }
        Assert.True(isReached);
    }
}
