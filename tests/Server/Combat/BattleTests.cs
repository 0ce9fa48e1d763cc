/*
 * Plays small battles and checks the rules of building, energy, pawns, mana, spells and victory.
 * Most tests make an Arena, put down towers or send pawns, let time pass with Run or RunUntil, and
 * then read the battle's state or the commands that Heard returns for one side. Below is faction 1
 * and Above faction 2, and rows are counted from Below's end. Where a test closes with RunUntil,
 * reaching that condition is itself the check.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Combat.Bot;
using Server.Host;
using Server.Matches;

namespace Tests;

public class BattleTests
{
    /// <summary>
    /// Two runs with seed 7 must agree in the whole text. The run with seed 8 must differ, or the
    /// first check would also pass for a battle that ignores its seed.
    /// </summary>
    [Fact]
    public void The_same_seed_gives_the_same_match()
    {
        string first = Play(7);
        Assert.Equal(first, Play(7));
        Assert.NotEqual(first, Play(8));

        // Lets two bots of unequal strength play to the end and returns the final picture followed
        // by the messages one side heard. The picture alone would miss two matches that part on
        // the way and end alike.
        static string Play(int seed)
        {
            string[] cards = Arena.Cards.Cards.Select(card => card.Id).ToArray();
            var battle = new Battle(Arena.Cards, "brook", Arena.Cards.Settings.matchSettings[Halden.Data.MatchModeSettingsEnum.PvP], seed,
                new(1, cards[..16], 3, _ => 3), new(2, cards[^16..], 3, _ => 3));
            battle.Join(battle.Sides[0], Strength.Master);
            battle.Join(battle.Sides[1], Strength.Player);
            // The feed is opened before the first step so that it gathers messages from the start
            // of the match.
            var feed = battle.OpenFeed(battle.Sides[1]);
            while (battle.Result == null) battle.Step();
            var parser = new DataParser();
            var messages = feed.Take().Select(message => parser.SerializeToJObject(message).ToString(Newtonsoft.Json.Formatting.None));
            return FieldPicture.Draw(battle) + string.Concat(messages);
        }
    }

    /// <summary>
    /// Each row is a card and a cell, tried against a hand of relay, cannon and bolt with 4 mana.
    /// The last two leave the field sideways: columns mirror as 10 - x, so 11 would become -1.
    /// </summary>
    public static TheoryData<string, int, int> Cheats => new()
    {
        { "cannon", 4, 3 },         // too dear
        { "archer", 4, 3 },         // not in the hand
        { "nonsense", 4, 3 },
        { "bolt", 4, 3 },           // a spell
        { "relay", 5, 1 },          // on the nexus
        { "relay", 5, 4 },          // on the path
        { "relay", 4, 9 },          // too far from own towers
        { "relay", 4, 15 },         // at the other nexus
        { "relay", 11, 3 },
        { "relay", -1, 3 },
    };

    [Theory, MemberData(nameof(Cheats))]
    public void A_request_that_cheats_changes_nothing(string card, int x, int y)
    {
        var arena = new Arena("relay cannon bolt", mana: 4);
        string before = FieldPicture.Draw(arena.Battle);

        // A refusal may leave no trace: the picture, which shows mana and hand too, stays the
        // same, and the other player hears of no new tower.
        Assert.Throws<Refusal>(() => arena.Battle.CardPlay.Build(arena.Below, card, new MapCell(x, y), default));
        Assert.Equal(before, FieldPicture.Draw(arena.Battle));
        Assert.Empty(arena.Heard<OnEntityCreatedCommand>(arena.Above));
        // A request that names the enemy's nexus as feeder is still carried out, but the tower is
        // fed by the builder's own nexus.
        arena.Battle.CardPlay.Build(arena.Below, "relay", new MapCell(4, 4), arena.Above.Nexus.EntityId);
        Assert.Equal(arena.Below.Nexus, arena.Battle.Field.TowerAt(new(4, 4))!.Parent);
        Assert.Throws<Refusal>(() => arena.Battle.CardPlay.Build(arena.Below, "relay", new MapCell(4, 4), default));
        Assert.Equal(4 - Arena.Cards.Stats("relay", 1).Mana, arena.Below.Mana);
    }

    /// <summary>By itself each client would take the first in its own rows, and so the two would differ.</summary>
    [Fact]
    public void Both_players_hear_who_holds_a_neutral_tower()
    {
        var arena = new Arena(map: "brook");
        var well = arena.Battle.NeutralTowers.First();
        // The relays stand one cell to the left and one to the right of the well, so distance
        // cannot settle which of them holds it.
        foreach (int step in new[] { -1, 1 })
            arena.Battle.CardPlay.Place(arena.Below, Arena.Cards.Stats("relay", 1), new(well.Middle.X + step, well.Middle.Y), arena.Below.Nexus);

        arena.RunUntil(() => well.Owner != null);
        Assert.All(arena.Battle.Sides, side =>
            Assert.Equal([well.ParentId], arena.Heard<OnEntityCaptureCommand>(side).Select(heard => heard.Message.parentId)));
    }

    [Fact]
    public void A_tower_wakes_when_its_energy_arrives_and_each_player_sees_himself_below()
    {
        var arena = new Arena();
        arena.Battle.CardPlay.Build(arena.Below, "relay", new MapCell(2, 5), default);
        arena.Run(5);

        var (start, mine) = arena.Heard<OnEntityCreatedCommand>(arena.Below).Single();
        var (_, theirs) = arena.Heard<OnEntityCreatedCommand>(arena.Above).Single();
        var grid = arena.Battle.Field.Grid;
        Assert.Equal(grid.GlobalToPhysics(new(2, 5)), grid.PhysicsGetPosition(mine.position));
        // The owner sees the tower at (2, 5), the other player at (10 - 2, 16 - 5) = (8, 11).
        Assert.Equal(grid.GlobalToPhysics(new(8, 11)), grid.PhysicsGetPosition(theirs.position));
        // The builder reads his remaining mana in the message, while the opponent gets -1 in its
        // place.
        Assert.Equal((1000 - Arena.Cards.Stats("relay", 1).Mana, -1), (mine.CurrentMana, theirs.CurrentMana));
        Assert.Equal(arena.Below.Nexus.EntityId, mine.parentId);

        // 25 * 60 / 480 gives 3.125, so the tower must wake between 3.125 and 3.325 seconds after
        // it was created, well inside the 5 seconds run above.
        const double way = 5 * 5;
        Assert.InRange(arena.Heard<OnTowerActivateCommand>(arena.Above).Single().Time - start, way * 60 / 480, way * 60 / 480 + 0.2);
    }

    [Fact]
    public void Towers_that_lose_their_feeder_find_another_or_run_down()
    {
        var arena = new Arena();
        // Middle feeds far, far feeds both rescued and lost, and last hangs on lost. Once far is
        // gone, rescued at (4, 9) is still near enough to middle at (4, 5), but lost at (9, 11)
        // finds no other feeder and takes last with it.
        BattleTower middle = arena.Build(arena.Below, "relay", 4, 5), far = arena.Build(arena.Below, "relay", 4, 8, middle);
        var rescued = arena.Build(arena.Below, "archer", 4, 9, far);
        var lost = arena.Build(arena.Below, "relay", 9, 11, far);
        var last = arena.Build(arena.Below, "archer", 9, 12, lost);

        double start = arena.Battle.Now;
        arena.Battle.HealthRules.Kill(far, null);
        Assert.Equal(middle, rescued.Parent);
        Assert.Equal((false, true, true), (rescued.IsCutOff, lost.IsCutOff, last.IsCutOff));
        // A tower that is cut off opens no ground for building, although last stands right beside
        // (9, 13).
        Assert.False(arena.Battle.Field.CanBuild(1, new(9, 13)));

        arena.Run(12);
        Assert.True(rescued.IsAlive);
        var falls = arena.Heard<OnEntityDestroyCommand>(arena.Above).ToArray();
        Assert.Equal([far.EntityId, lost.EntityId, last.EntityId], falls.Select(fall => fall.Message.entityId));
        Assert.Equal([false, true, true], falls.Select(fall => fall.Message.NoEnergy));
        // The first cut-off tower falls about 8 seconds after the kill and the one behind it a
        // second later. Rounding allows about half a second either way.
        Assert.Equal([8, 9], falls.Skip(1).Select(fall => Math.Round(fall.Time - start)));
        Assert.Equal(rescued.EntityId, arena.Heard<OnEntityCaptureCommand>(arena.Above).Single().Message.entityId);
    }

    [Fact]
    public void Pawns_walk_to_the_other_nexus_and_shots_land_when_they_have_flown()
    {
        var arena = new Arena();
        arena.Build(arena.Above, "archer", 4, 12);
        arena.Build(arena.Below, "barracks", 4, 4);
        arena.RunUntil(() => arena.Below.Pawns.Count > 0);
        var pawn = arena.Below.Pawns[0];
        arena.RunUntil(() => pawn.Health < pawn.Stats.MaxHealth);

        // The run stopped at the pawn's first loss of health, so the first attack and the first
        // hit belong together, and the time between them is the flight of the shot.
        var attack = arena.Heard<OnStartAttackCommand>(arena.Below).First();
        var hit = arena.Heard<OnEntityChangeHealthCommand>(arena.Below).First();
        Assert.Equal((pawn.EntityId, pawn.EntityId), (attack.Message.targetId, hit.Message.entityId));
        Assert.InRange(hit.Time - attack.Time, 0.1, 0.4);

        var route = arena.Heard<OnEntitySetRouteCommand>(arena.Below).First(heard => heard.Message.entityId == pawn.EntityId);
        var appeared = arena.Heard<OnEntityCreatedCommand>(arena.Below).First(heard => heard.Message.entityId == pawn.EntityId);
        Assert.Equal(appeared.Message.position, route.Message.route![0]);
        Assert.InRange(route.Time - appeared.Time, 0.25, 0.45);
        arena.RunUntil(() => arena.Above.Nexus.Health < arena.Above.Nexus.Stats.MaxHealth);
    }

    [Fact]
    public void Who_flies_needs_no_bridge()
    {
        var arena = new Arena(map: "brook");
        var wasp = arena.Send("wasp", 3, 6)[0];
        arena.RunUntil(() => !arena.Battle.Field.IsGround(wasp.Cell));
    }

    /// <summary>Three pawns of each kind come along in their three lanes.</summary>
    [Fact]
    public void Pawns_leave_their_way_for_a_tower_and_hurt_it_with_every_strike()
    {
        // The units are gathered from the cards' spawners, so a new spawning card is tested
        // without a change here. OfType drops the nulls of cards that send nobody.
        var units = Arena.Cards.Cards.Select(card => Arena.Cards.Stats(card.Id, 1).Spawner?.PawnId).OfType<string>().Distinct();
        foreach (string unit in units.Except(["duck"])) // Ducks attack nothing but the nexus.
        {
            var arena = new Arena();
            arena.Build(arena.Above, "brick_wall", 7, 8);
            var pawns = arena.Send(unit, 5, 6);
            arena.Run(12);
            foreach (var pawn in pawns)
            {
                int strikes = arena.Heard<OnStartAttackCommand>(arena.Below).Count(heard => heard.Message.sourceId == pawn.EntityId);
                int hits = arena.Heard<OnEntityChangeHealthCommand>(arena.Below).Count(heard => heard.Message.sourceEntityId == pawn.EntityId);
                // Five strikes need at least four hits. The check for more than zero is needed as
                // well, because a single strike without a hit would pass the second condition.
                Assert.True(hits > 0 && hits >= strikes - 1, $"{pawn} in lane {pawn.Lane}: {hits} hits of {strikes}"); // The last may still be on its way.
            }
        }
    }

    /// <summary>From its lane one of the turtles sees the wall, but the only way there begins with a few steps back.</summary>
    [Fact]
    public void A_pawn_keeps_to_its_detour_when_that_leads_out_of_sight_of_the_tower()
    {
        var arena = new Arena();
        var wall = arena.Build(arena.Above, "brick_wall", 8, 8);
        foreach (int y in new[] { 8, 9 }) arena.Build(arena.Below, "relay", 6, y);
        arena.Send("turtle", 5, 6);
        arena.RunUntil(() => wall.Health < wall.Stats.MaxHealth);
    }

    /// <summary>The client stops a pawn as soon as it reaches its target, so the server must do so too.</summary>
    [Fact]
    public void A_pawn_stops_for_a_tower_within_its_reach_although_no_way_leads_there()
    {
        var arena = new Arena();
        var wall = arena.Build(arena.Above, "brick_wall", 7, 10);
        // Relays on the four cells beside the wall leave no free cell from which to step up to it,
        // so the slinger has to stop at shooting distance.
        foreach (var (x, y) in new[] { (6, 10), (8, 10), (7, 9), (7, 11) }) arena.Build(arena.Below, "relay", x, y);
        var slinger = arena.Send("slinger", 5, 5)[0];
        arena.RunUntil(() => slinger.Reaches(wall, slinger.Stats.Attack!.AttackRadius));
        Assert.Equal(wall, slinger.ShownTarget);
        arena.Run(0.5);
        Assert.Null(slinger.Route);
    }

    [Fact]
    public void Mana_comes_from_the_nexus_and_from_towers_until_it_is_full()
    {
        // A side that is full gets no mana. Above has spent nothing and so hears of no gift, and
        // Below, who has paid for one relay, hears of a single gift in 39.9 seconds.
        var arena = new Arena("relay brick_wall", mana: 3, seconds: 100);
        arena.Battle.CardPlay.Build(arena.Below, "relay", new MapCell(4, 4), default);
        arena.Run(39.9);
        var gifts = arena.Heard<OnChangeManaCommand>(arena.Below).ToArray();
        Assert.InRange(gifts[0].Time, 2.2, 2.45);
        var first = gifts[0].Message;
        // Below began with 3, so after the relay and a gift of 1 it holds 3 + 1 minus the relay's
        // price.
        Assert.Equal((4 - Arena.Cards.Stats("relay", 1).Mana, 1, arena.Below.Nexus.EntityId),
            (first.manaCount, first.sourceList[0].delta, first.sourceList[0].entityId));
        Assert.Single(gifts);
        Assert.Empty(arena.Heard<OnChangeManaCommand>(arena.Above));

        arena.Run(5);
        arena.Battle.CardPlay.Build(arena.Below, "brick_wall", new MapCell(6, 4), default);
        arena.RunUntil(() => arena.Below.Mana == 3);
        Assert.Equal(2, arena.Heard<OnChangeManaCommand>(arena.Below).Last().Message.sourceList[0].delta);
    }

    [Fact]
    public void A_relay_gives_mana_once_and_a_nexus_gives_more_to_who_is_behind()
    {
        var arena = new Arena();
        var relay = arena.Build(arena.Below, "relay", 4, 4);
        // Mana is set to zero to leave room for the gifts. The damage then puts Below behind, and
        // its nexus must give 2 at a time.
        arena.Below.Mana = 0;
        arena.Battle.HealthRules.TakeDamage(arena.Below.Nexus, arena.Below.Nexus.Health / 2, null);
        arena.Run(30);
        // Gifts are grouped by the entity that gave them. The relay must have exactly one in 30
        // seconds, while Distinct lets the nexus give any number as long as each is 2.
        var gifts = arena.Heard<OnChangeManaCommand>(arena.Below).SelectMany(heard => heard.Message.sourceList)
            .ToLookup(gift => gift.entityId, gift => gift.delta);
        Assert.Equal([1], gifts[relay.EntityId]);
        Assert.Equal([2], gifts[arena.Below.Nexus.EntityId].Distinct());
    }

    [Fact]
    public void Spells_hurt_freeze_and_close_the_ground()
    {
        var arena = new Arena("fireball blizzard chalk_ring toy_parcel");
        var tower = arena.Build(arena.Above, "barracks", 4, 12);
        arena.Battle.CardPlay.Cast(arena.Below, "fireball", new MapCell(4, 12));
        arena.Battle.CardPlay.Cast(arena.Below, "blizzard", new MapCell(5, 11));
        arena.Battle.CardPlay.Cast(arena.Below, "chalk_ring", new MapCell(4, 11));
        arena.Run(0.2);

        Assert.Equal(tower.Stats.MaxHealth - Balance.Of("fireball.parts[3].damage[1]", "data/spells.json"), tower.Health);
        Assert.False(arena.Battle.IsDue(tower.FrozenUntil));
        Assert.Equal("frozen", arena.Heard<OnEntityFreezeCommand>(arena.Above).Single().Message.buffId);
        Assert.False(arena.Battle.Field.CanBuild(2, new(4, 11)));
        // The pawns are counted while the barracks is frozen; the same number 5 seconds later
        // shows that it sent nobody meanwhile.
        int seen = arena.Above.Pawns.Count;
        arena.Run(5);
        Assert.Equal(seen, arena.Above.Pawns.Count);
        arena.Run(4);
        Assert.True(arena.Battle.Field.CanBuild(2, new(4, 11)));

        arena.Battle.CardPlay.Cast(arena.Below, "toy_parcel", new MapCell(4, 11));
        arena.Run(2);
        var created = arena.Heard<OnEntityCreatedCommand>(arena.Above).Select(heard => heard.Message);
        Assert.Equal([4u, 4u, 4u], created.Where(pawn => pawn.playerId == 1).Select(pawn => pawn.parentId.Value));
    }

    [Fact]
    public void A_neutral_tower_belongs_to_who_stands_beside_it()
    {
        var arena = new Arena(map: "brook");
        arena.Build(arena.Below, "relay", 5, 5);
        var holder = arena.Build(arena.Below, "brick_wall", 5, 7);
        var well = arena.Battle.Field.TowerAt(new(5, 8))!;
        arena.Run(0.1);
        Assert.Equal(arena.Below, well.Owner);
        // No step follows the kill yet, so the snapshot below is taken before the well has looked
        // again at who stands beside it. A run in between would miss this case.
        arena.Battle.HealthRules.Kill(holder, null);
        var feed = arena.Battle.OpenFeed(arena.Above);
        Snapshot.Resumed(arena.Battle, feed);
        Assert.Empty(feed.Take()); // Who comes back now does not know the dead holder.
        arena.Run(0.1);
        Assert.Null(well.Owner);
    }

    [Fact]
    public void A_nexus_in_need_strikes_back_and_its_fall_ends_the_match()
    {
        var arena = new Arena("toy_parcel");
        var nexus = arena.Above.Nexus;
        arena.Battle.CardPlay.Cast(arena.Below, "toy_parcel", new MapCell(5, 12));
        arena.Run(2);
        Assert.Equal(3, arena.Below.Pawns.Count);
        // Each half is taken from what is left, so the nexus goes from full to 1/2 and then to
        // 1/4, and strikes back both times. The second command is heard without a run in between,
        // so it is sent by the damage itself.
        arena.Battle.HealthRules.TakeDamage(nexus, nexus.Health / 2, null);
        arena.Run(0.2);
        Assert.Empty(arena.Below.Pawns);
        Assert.Equal(nexus.EntityId, arena.Heard<OnComebackActivateCommand>(arena.Below).Single().Message.sourceId);
        arena.Battle.HealthRules.TakeDamage(nexus, nexus.Health / 2, null);
        Assert.Equal(2, arena.Heard<OnComebackActivateCommand>(arena.Below).Count());

        arena.Battle.HealthRules.TakeDamage(nexus, nexus.Health, null);
        arena.Run(0.1);
        Assert.Equal(new(arena.Below, BattleEnd.Nexus), arena.Battle.Result);
        Assert.Equal(0, arena.Heard<OnEntityChangeHealthCommand>(arena.Above).Last().Message.absolute);
    }

    /// <summary>
    /// The numbers are the damage to Below, the damage to Above and the winning faction, with 0 for
    /// a draw. A lead of 5 is too small to win, while 100 is enough; with 700 against 900 Below has
    /// lost less and wins.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(100, 0, 2)]
    [InlineData(5, 0, 0)]
    [InlineData(700, 900, 1)]
    [InlineData(600, 700, 1)]
    public void When_the_time_is_up_the_healthier_nexus_wins(float damageBelow, float damageAbove, int winner)
    {
        var arena = new Arena(seconds: 1);
        arena.Battle.HealthRules.TakeDamage(arena.Below.Nexus, damageBelow, null);
        arena.Battle.HealthRules.TakeDamage(arena.Above.Nexus, damageAbove, null);
        arena.Run(2);
        Assert.Equal((winner, BattleEnd.Time), (arena.Battle.Result!.Winner?.Faction ?? 0, arena.Battle.Result.Reason));
    }
}
