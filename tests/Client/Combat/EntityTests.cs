/*
 * Runs towers and units through movement, damage, capture, creation and removal on a ClientField
 * and checks what the services then report. Some tests call factories and modules directly; others
 * hand commands to QvCommandServer as if a server had sent them. Time passes only when a test runs
 * the field or awaits a task on it, so each expected position follows from the seconds run so far.
 * Several tests feed in broken cards, routes or messages and then check that the entities already
 * there are untouched.
 */
using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Paths;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Handlers;
using Halden.Net;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Tests;

public class EntityTests
{
    static readonly PlayerId me = PreparedMatch.Player, enemy = PreparedMatch.Enemy;

    /// <summary>A guard walks 0.91 cells a second. Whatever holds it up or hurries it, it goes on from where it was.</summary>
    [Fact]
    public void Units_walk_on_from_where_they_were_held()
    {
        using var field = new ClientField();
        var unit = field.Unit("guard", new(2.5f, 4.5f), me);
        var mover = unit.GetModuleComponent<IMovable>()!;
        // Positions build on each other from call to call, so a changed duration or speed shifts
        // all the values expected after it.
        void Walk(double seconds, float expected)
        {
            field.Run(seconds);
            Assert.Equal(expected, unit.Position.Y, .02f);
        }
        PhysicsCell CellAt(float y) => Map.PhysicsWorldToCell(new Vector2(2.5f, y));
        // The route starts at the given height and leads up the column at x 2.5. Physics cells are
        // 0.2 wide, and the heights used here are middles of such cells, so nothing is lost in the
        // conversion.
        void Lead(float from) => mover.SetPath(new Path<PhysicsCell>([CellAt(from), CellAt(10.5f)]));

        Lead(4.5f);
        Walk(1, 5.41f);
        // The freeze uses up the first of the next two seconds. The second one adds the usual
        // 0.91, from 5.41 to 6.32.
        mover.Freeze(1);
        Walk(1, 5.41f);
        Walk(1, 6.32f);
        mover.SetSpeedMultiplier(2);
        // Half a second at double speed is again 0.91, from 6.32 to 7.23.
        Walk(.5, 7.23f);
        mover.SetSpeedMultiplier(1);

        mover.Freeze(1);
        Lead(7.3f);             // A new way during the freeze waits for its end.
        mover.Freeze(.5f);      // The later freeze counts, though it ends sooner.
        // The unit stood at 7.23 and now stands at 7.3, the first point of the new route. The
        // freeze of half a second is over here, so the next second is walked in full.
        Walk(.5, 7.3f);
        Walk(1, 8.21f);
        // A route that is turned down with an exception must leave the current one in force: the
        // unit walks on from 8.21 to 9.12.
        Assert.ThrowsAny<Exception>(() => mover.SetPath(new Path<PhysicsCell>([new(12, 40), new(12, 85)])));
        Walk(1, 9.12f);
        // Null takes the route away, and the unit stays where it is.
        mover.SetPath(null);
        Walk(1, 9.12f);

        ((MoveModule)mover).SetPath(new Path<Vector2>([new(2.5f, 9), new(2.5f, 7.77f)]));
        // The way now leads down from 9, so a second ends at 8.09. The passed distance counts from
        // the start of this path, not from the first one.
        Walk(1, 8.09f);
        Assert.Equal(.91f, ((MoveModule)mover).GetPassedDistance(), .02f);
        Assert.Equal(-.91f, mover.GetVelocity().Y, .02f);
        // Only 0.32 cells are left, so the unit arrives before the second is over, stops at the
        // last point and has no velocity any more.
        Walk(1, 7.77f);
        Assert.Equal(Vector2.Zero, mover.GetVelocity());
    }

    /// <summary>As after a lost packet.</summary>
    [Fact]
    public void A_unit_that_arrives_together_with_its_route_does_not_leap_when_it_sets_out()
    {
        using var field = new ClientField();
        var start = Map.PhysicsWorldToCell(new Vector2(2.5f, 4.5f));
        // The task is not awaited, because the unit can be found by its id while the delay still
        // runs.
        field.Get<PawnFactory>().SpawnLocal(new(field.Get<CardService>().GetPawn(new("guard")), new(1), start, me), delay: 1).Forget();
        var unit = field.Get<EntityService>().GetEntity(new(1))!;
        // The route comes in during the delay. Its 30 physics cells are 6 build cells, far more
        // than the unit can walk in this test.
        unit.GetModuleComponent<IMovable>()!.SetPath(new Path<PhysicsCell>([start, start with { Y = start.Y + 30 }]));
        field.Run(1.1);
        // Only the 0.1 s after the delay may count, which is about 0.09 cells. If the delay
        // counted as walking time, the unit would be near 5.5.
        Assert.InRange(unit.Position.Y, 4.51f, 4.6f);
    }

    [Fact]
    public void The_nexus_breaks_and_mends_with_its_health()
    {
        using var field = new ClientField();
        var nexus = field.Tower("nexus", 4, 0, me);
        var victim = nexus.GetModuleComponent<IVictim>()!;
        var states = new List<int>();
        field.Get<EventDispatcher>().Subscribe<OnNexusStateChanged>(change => states.Add(change.NexusState));

        // Only a change of state is reported: 0.9 brings none, 0.66 and 0.6 bring a single 1
        // between them, 0.3 brings 2, and healing to 0.8 goes back to 0. The destruction below
        // adds the 3.
        foreach (float part in (float[])[.9f, .66f, .6f, .3f, .8f]) victim.Health = part * victim.MaxHealth;
        field.Get<EntityService>().DestroyEntity(nexus, null, false);

        Assert.Equal([1, 2, 0, 3], states);
        Assert.Null(field.Get<EntityService>().GetNexus(me));
        // The nexus at (4, 0) covers more than one cell, so a cell away from its corner has to be
        // free again too.
        Assert.False(field.Get<MapController>().HasEntity(new(5, 1)));
    }

    [Fact]
    public void Captured_towers_bring_their_ground_to_the_new_owner()
    {
        using var field = new ClientField();
        var map = field.Get<MapController>();
        var relay = field.Tower("relay", 3, 3, me);
        var site = field.Tower("relay", 7, 3, me, isActive: false);
        // The well stands right beside the relay and has no owner of its own; it goes wherever the
        // relay goes.
        var well = field.Tower("old_well", 4, 3, Constants.noPlayer);
        field.Run(.1);
        Assert.Equal((true, false, me), (map.IsBuildArea(me, new(2, 3)), map.IsBuildArea(enemy, new(2, 3)), well.PlayerId));

        relay.ChangeOwner(enemy, null);
        site.ChangeOwner(enemy, null);
        field.Run(.1);
        Assert.Equal((false, true, enemy), (map.IsBuildArea(me, new(2, 3)), map.IsBuildArea(enemy, new(2, 3)), well.PlayerId));
        Assert.False(map.IsBuildArea(enemy, new(8, 3))); // It is not built yet,
        site.Activate();
        Assert.True(map.IsBuildArea(enemy, new(8, 3))); // now it is.

        // The site at (7, 3) still belongs to the enemy, but it is three cells from the well and
        // does not hold it.
        field.Get<EntityService>().DestroyEntity(relay, null, false);
        field.Run(.1);
        Assert.Equal((false, Constants.noPlayer), (map.IsBuildArea(enemy, new(2, 3)), well.PlayerId));
    }

    /// <summary>Data files are written by hand: whatever stands in them, the battle goes on.</summary>
    [Theory]
    [InlineData("-3")]
    [InlineData("0")]
    [InlineData("1000000000")]
    public void A_card_full_of_nonsense_does_no_harm(string number)
    {
        using var field = new ClientField();
        // N is replaced as plain text before parsing, so no other capital N may stand in the JSON,
        // not even in the name of a module.
        var card = new DataParser().Parse<CardData>("""
            {"id": "archer", "physical_collider_radius": N, "modules": [
                {"type": "VictimModule", "max_health": N}, {"type": "EnergyModule"}, {"type": "AreaModule", "build_area": N, "block_area": N},
                {"type": "AttackModule", "attack_radius": N, "speed": N, "move_type": "All", "look_time": N,
                 "charges_type": "Volley", "charges": N, "charges_delay": N, "delay_before_attack": -1, "parts": [
                    {"type": "ProjectilePart", "blueprint": "shot_arrow", "speed": N, "scale": [N, N, N]},
                    {"type": "RandomPointPart", "radius": N},
                    {"type": "AoEPart", "radius": N},
                    {"type": "LaserDamagePart", "cast_size": {"x": N, "y": N}},
                    {"type": "BuffPart", "buffer": {"buff_defs": ["march"], "radius": N, "life_time": N, "targets_count": N}},
                    {"type": "AttackCountAnimationTriggerPart"},
                    {"type": "DelayPart", "time": N}
                ]},
                {"type": "SpawnModule", "pawn_def": "guard", "amount": N, "delay": N, "interval": N},
                {"type": "ManaModule", "max_amount": N, "cooldown": N},
                {"type": "TimeTriggerModule", "fire_rate": N, "parts": []},
                {"type": "AggressionModule", "end_parts": []},
                {"type": "FogModule", "radius": N},
                {"type": "AreaSpritesModule", "radius": N},
                {"type": "DerelictModule", "radius": N}
            ]}
            """.Replace("N", number))!;
        var target = field.Tower("relay", 7, 3, enemy).GetModuleComponent<IVictim>();
        // The card is not among those of CardService, so the tower is spawned from its own model
        // instead of through the Tower helper.
        var tower = field.Get<TowerFactory>().SpawnLocal(new(new TowerModel(card), new(3, 3), me) { EntityId = new(9) }, isActive: true);

        tower.GetModuleComponent<IAttacker>()!.StartAttack(target);
        field.Run(3);
        Assert.Equal(new(3.5f, 3.5f), tower.Position);
        var mana = tower.GetModuleComponent<ManaModule>()!;
        // Progress must stay a share between 0 and 1 even where the amount or the time it is
        // measured by is zero, negative or huge.
        Assert.All([tower.GetModuleComponent<ISpawner>()!.GetProgress(), mana.GetProgress(), mana.GetAllManaProgress()], part => Assert.InRange(part, 0, 1));
        // The second run gives shots, buffs and delayed parts that are still under way the chance
        // to act after their tower is gone.
        field.Get<EntityService>().DestroyEntity(tower, null, false);
        field.Run(3);
    }

    /// <summary>A module that its tower can't have fails before anybody knows the tower.</summary>
    [Fact]
    public void What_finds_no_room_or_can_not_be_built_leaves_nothing_behind()
    {
        using var field = new ClientField();
        var barracks = field.Tower("barracks", 2, 3, me);
        var units = field.Get<PawnFactory>();
        // The id is fixed, so spawning the same parameters a second time collides with the living
        // guard.
        var guard = new PawnParameters(field.Get<CardService>().GetPawn(new("guard")), new(7), new(20, 20), me) { ParentId = barracks.EntityId };
        units.SpawnLocal(guard);
        // Counts the scene objects, because a view left over from a failed spawn would not show up
        // in a search for the entity.
        int Views() => Helper.FindSceneObject("towers", true)!.Children.Count + Helper.FindSceneObject("pawns", true)!.Children.Count;
        int before = Views();
        var broken = new DataParser().Parse<CardData>("""
            {"id": "archer", "modules": [{"type": "AreaModule"}, {"type": "AggressionModule", "end_parts": []}]}
            """)!;

        Assert.ThrowsAny<Exception>(() => units.SpawnLocal(guard));
        // The barracks already stand on this cell.
        Assert.ThrowsAny<Exception>(() => field.Tower("archer", 2, 3, enemy));
        Assert.ThrowsAny<Exception>(() => field.Tower("nexus", 9, 9, enemy));
        Assert.ThrowsAny<Exception>(() => field.Get<TowerFactory>().SpawnLocal(new(new TowerModel(broken), new(7, 7), me) { EntityId = new(9) }));
        // The barracks still have one child: the guard that failed must not be counted with its
        // parent.
        Assert.Equal((before, 1), (Views(), barracks.ChildrenCount));
        Assert.Null(field.Get<EntityService>().GetEntity(new(9)));
    }

    [Fact]
    public void Health_that_rises_is_kept_once_for_its_healer_to_show()
    {
        using var field = new ClientField();
        IEntity unit = field.Unit("guard", new(2.5f, 4.5f), me), healer = field.Tower("relay", 3, 3, me);
        var storage = field.Get<NetworkEventsStorage>();
        // The step from 5 to 9 is the rise to be kept. The repeated 9 changes nothing and must not
        // add a second heal.
        foreach (int health in (int[])[5, 9, 9])
            field.Get<QvCommandServer>().OnReceivedMessageFromServer(new()
            {
                cmd_id = "xclient.change.health",
                args = new JObject { ["source_uid"] = healer.EntityId.Value, ["target_uid"] = unit.EntityId.Value, ["absolute"] = health },
            });

        Assert.Equal(9, unit.GetModuleComponent<IVictim>()!.Health);
        // The heal is filed under the id of its source, so asking for the healed unit finds
        // nothing.
        Assert.False(storage.PopHeal(unit.EntityId, out _));
        Assert.True(storage.PopHeal(healer.EntityId, out var heal));
        Assert.Same(unit, heal.Entity);
        // Popping takes the heal out, so it can be shown only once.
        Assert.False(storage.PopHeal(healer.EntityId, out _));
    }

    /// <summary>What is unknown, dead, elsewhere or of another kind is reported; the rest of the field does not notice.</summary>
    [Fact]
    public void Nonsense_from_the_server_does_no_harm()
    {
        using var field = new ClientField();
        field.Game.ExpectErrors(
            "not found", "Path invalid", "isn't an attacker", "isn't an comeback", "already dead", "already active",
            "Invalid entity id", "Can't set value for route");
        IEntity unit = field.Unit("guard", new(2.5f, 4.5f), me), tower = field.Tower("relay", 7, 3, enemy), wreck = field.Tower("relay", 7, 7, enemy);
        field.Get<EntityService>().DestroyEntity(wreck, null, false);
        var complaints = new List<string>();
        void Hear(string text, string trace, ConsoleLineKind kind) => complaints.Add(text);
        // The words UNIT, TOWER and WRECK stand for the ids, which are known only once the field
        // has been set up.
        void Tell(string command, string arguments) => field.Get<QvCommandServer>().OnReceivedMessageFromServer(new()
        {
            cmd_id = "xclient." + command,
            args = JObject.Parse(arguments
                .Replace("UNIT", $"{unit.EntityId.Value}")
                .Replace("TOWER", $"{tower.EntityId.Value}")
                .Replace("WRECK", $"{wreck.EntityId.Value}")),
        });

        // A cell number is the row times 55 plus the column: 1222 is row 22, column 12, where the
        // unit stands at (2.5, 4.5). This good route has to survive all the messages that follow.
        Tell("set_route", """{"uid": UNIT, "route": [1222, 2597]}""");
        EngineConsole.Received += Hear;
        (string, string)[] reported =
        [
            ("set_route", """{"uid": 77, "route": [1, 2]}"""),
            ("set_route", """{"uid": UNIT}"""),
            ("attack.start", """{"source_uid": UNIT, "target_uid": 77}"""),
            ("attack.start", """{"source_uid": TOWER, "target_uid": UNIT}"""),
            ("change.target", """{"uid": 77, "target_uid": UNIT}"""),
            ("change.health", """{"target_uid": WRECK, "absolute": 5}"""),
            ("entity.change_max_health", """{"target_uid": WRECK, "max_health": 5}"""),
            ("entity.change_damage", """{"target_uid": 77}"""),
            ("activate.tower", """{"uid": TOWER}"""),
            ("capture.entity", """{"target_uid": UNIT}"""),
            ("destroy.entity", """{"uid": 77}"""),
            ("entity.freeze", """{"buff": "frozen", "target_uid": 77}"""),
            ("comeback.activate", """{"source_uid": TOWER, "target_uid": UNIT}"""),
            ("cast.spell", """{"source_id": "abracadabra"}"""),
            ("entity.freeze", """{"buff": "tickle", "target_uid": UNIT}"""),
            ("create.entity", """{"uid": 0}"""),
            ("create.entity", """{"uid": 79, "source_id": "abracadabra", "entity_type": "pawn"}"""),
            ("create.entity", """
                {"uid": 79, "source_id": "abracadabra", "entity_type": "tower", "sender": 2, "payload": {"current_mana": 5}}
                """),
        ];
        foreach (var (command, arguments) in reported)
        {
            // Without this, a complaint about an earlier message would pass for one about the
            // next.
            complaints.Clear();
            Tell(command, arguments);
            Assert.True(complaints.Count > 0, command + arguments);
        }
        // The event is static and outlives the field, so the handler has to be taken off again.
        EngineConsole.Received -= Hear;
        // The last message names an unknown card, yet the mana in its payload has been taken over.
        Assert.Equal(5, field.Get<ManaController>().GetManaAmount(me));
        (string, string)[] failing =
        [
            ("set_route", """{"uid": UNIT, "route": [1222, 99999999]}"""),
            ("set_route", """{"uid": UNIT, "route": "home"}"""),
            ("destroy.entity", """{"uid": WRECK}"""),
            ("create.entity", """{"uid": 78, "source_id": "guard", "entity_type": "pawn", "position": 99999999}"""),
            ("create.entity", """{"uid": UNIT, "source_id": "guard", "entity_type": "pawn"}"""),
            ("create.entity", """
                {"uid": 79, "source_id": "relay", "entity_type": "tower", "position": -5, "sender": 2, "payload": {"current_mana": 7}}
                """),
        ];
        // These messages are expected to fail outright, so each is sent through Fail, and the
        // field has to go on afterwards.
        foreach (var (command, arguments) in failing)
            field.Game.Fail(() => Tell(command, arguments));

        field.Run(1);
        // One second on the first route leads from 4.5 to 5.41, so none of the bad routes has
        // replaced or stopped it.
        Assert.Equal(5.41f, unit.Position.Y, .02f);
        Assert.Equal(7, field.Get<ManaController>().GetManaAmount(me)); // It is paid for all the same.
        Assert.Equal([unit, tower], field.Get<EntityService>().GetEntities(onlyValids: true));
    }

    [Fact]
    public void A_training_begins_with_the_towers_of_its_map()
    {
        using var field = new ClientField("brook");
        var service = field.Get<GameService>();
        var game = service.CurrentGame!;
        // The prepared match is taken through its beginning again: the mode is set, the map is set
        // up anew for the same players and bounds, and only then does the event go out.
        service.SetGameMode(GameModeEnum.Training);
        game.IsValid = false;
        field.Get<MapController>().Reinitialize(game.PlayerIds, game.Level!.Map.Bounds);
        field.Get<EventDispatcher>().Trigger(new OnGameInitialized(game.Level, me, game.PlayerIds));

        var towers = field.Get<EntityService>().GetEntities(onlyValids: true).Select(tower => (tower.SourceId.Value, tower.PlayerId, tower.IsActive));
        Assert.Equal([("nexus", me, true), ("nexus", enemy, true), ("old_well", Constants.noPlayer, true)], towers);
    }

    [Fact]
    public void The_board_can_be_written_down_as_a_map()
    {
        using var field = new ClientField();
        field.Tower("relay", 3, 3, me);
        field.Tower("old_well", 8, 8, Constants.noPlayer);
        field.Tower("nexus", 4, 14, enemy);

        var map = MapData.CreateFromCurrent(field.Get<EntityService>(), field.Get<GameService>());
        // Each cell holds a number: 0 is empty, and any other is a place in EntityIds counted from
        // 1, so 3 means EntityIds[2]. The index of the cell gives its position.
        var written = map.Entities
            .Select((number, index) => (Number: number, Cell: Map.GetPosition(index)))
            .Where(entry => entry.Number > 0)
            .Select(entry => (Kind: map.EntityIds[entry.Number - 1], entry.Cell))
            .Select(entry => (entry.Kind.Id.Value, entry.Cell, entry.Kind.Faction, entry.Kind.Order));
        // The rows are read from the bottom up, so the towers come in order of Y and not of
        // creation. Owners turn into factions as the local player sees them.
        Assert.Equal(
            [
                ("relay", new(3, 3), FactionEnum.Player, 100),
                ("old_well", new(8, 8), FactionEnum.Neutral, 15),
                ("nexus", new MapCell(4, 14), FactionEnum.Enemy, 10),
            ],
            written);
    }

    /// <summary>The server answers a request and creates the tower, in whichever order; or it refuses.</summary>
    [Fact]
    public void Towers_that_are_asked_for_come_from_the_server()
    {
        using var field = new ClientField();
        field.Game.ExpectErrors("Server isn't ready to send data"); // The test answers in its place.
        var server = field.Get<QvCommandServer>();
        server.FillBackNames(new() { backends = { ["Lobby"] = new() { id = "Lobby" } } });
        field.Get<GameController>().IsGameRunning = true;
        var relay = new TowerParameters(field.Get<CardService>().GetTower(new("relay")), new(3, 3), me) { Level = 1 };
        // Has to keep step with the transaction numbers of the client, which start at 1; an answer
        // with another number would not meet its request.
        uint requests = 0;
        Task<ITower?> Ask()
        {
            requests++;
            return field.Get<TowerFactory>().Spawn(relay);
        }
        void Answer(string answer) => server.OnReceivedMessageFromServer(new() { cmd_id = $"xclient.transaction_{answer}", transaction_id = requests });

        var refused = Ask();
        // Called past Ask on purpose: the refused call opens no transaction, so the count must not
        // rise.
        Assert.True(field.Get<TowerFactory>().Spawn(relay).IsFaulted); // One after the other.
        Answer("rollback");
        Assert.Null(field.Await(refused));

        var first = Ask();
        var tower = field.Tower("relay", 3, 3, me);
        // The tower alone is not enough; the request is done only when the commit has come as
        // well.
        Assert.False(first.IsCompleted);
        Answer("commit");
        Assert.Same(tower, field.Await(first));

        var second = Ask();
        Answer("commit");
        // A relay of the enemy must not end the wait. The player's own relay does, though it
        // stands at (7, 3) and (3, 3) was asked for.
        field.Tower("relay", 3, 12, enemy);
        Assert.False(second.IsCompleted);
        Assert.Same(field.Tower("relay", 7, 3, me), field.Await(second));

        field.Game.ExpectErrors("Failed to spawn tower ");
        var withdrawn = Ask();
        Answer("commit");
        // The commit has come but no tower follows, so giving up the wait ends the request with
        // null.
        field.Get<EntityController>().StopWaitTower(me);
        Assert.Null(field.Await(withdrawn));

        var lost = Ask();
        // With no answer at all the request runs out within 31 s and is cancelled, unlike a
        // refusal, which gives null.
        field.Run(31);
        Assert.True(lost.IsCanceled);
    }
}
