using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.Combat.Buffs;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Parts;
using Halden.Combat.Projectiles;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;

namespace Tests;

public class PartTests
{
    static readonly PlayerId me = PreparedMatch.Player, enemy = PreparedMatch.Enemy;
    static readonly DataParser parser = new();

    [Fact]
    public void Flags_choose_which_parts_run()
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        string Run(float count)
        {
            var seen = new List<string>();
            Start(field, guard, guard, default, Parse($$"""{"type": "ConditionPart", "id": "strong", "count": {{count}}}"""),
                new Probe(_ => seen.Add("strong")) { Filters = [new() { Id = "strong", IsProcess = true }] },
                new Probe(_ => seen.Add("weak")) { Filters = [new() { Id = "strong" }] },
                new Probe(_ => seen.Add("both")));
            return string.Join(' ', seen);
        }
        Assert.Equal("strong both", Run(10));
        Assert.Equal("weak both", Run(1000));
    }

    /// <summary>A derived result has the targets and flags of the one before, but neither its locks nor its calculated points.</summary>
    [Theory]
    [InlineData("DamagePart", true)]
    [InlineData("PlaySoundAttackPart", false)]
    [InlineData("ValidatePart", false)]
    [InlineData("LaserDamagePart", false)]
    public void Some_parts_hand_on_a_derived_result(string type, bool keepsLocks)
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        var mark = new Probe(run =>
        {
            run.AddUniqueKey("once");
            run.AddFilter("flag", true);
            run.IsTargetPosCalculated = true;
        });
        var activator = field.Get<PartActivatorFactory>().Create("test", guard.EntityId);

        Assert.True(field.Await(activator.DoParts(guard, guard, [mark, Parse($$"""{"type": "{{type}}"}""")], default, default).AsTask()));
        var last = activator.LastResult;
        Assert.Equal((keepsLocks, keepsLocks, true), (last.HasUniqueKey("once"), last.IsTargetPosCalculated, last.GetFilter("flag")));
        Assert.Same(guard, Assert.Single(last.GetTargets()).Entity);
    }

    /// <summary>The ice comes after one second and lasts 5.4.</summary>
    [Fact]
    public void Some_delays_stand_still_while_their_source_is_frozen()
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        var seen = new List<double>();
        double begin = field.Get<Clock>().Scaled;
        var probe = new Probe(_ => seen.Add(Math.Round(field.Get<Clock>().Scaled - begin, 1)));

        Start(field, guard, guard, default, Parse("""{"type": "DelayPart", "time": 3}"""), probe);
        Start(field, guard, guard, default, Parse("""{"type": "DelayPart", "time": 3, "is_freezable": true}"""), probe);
        field.Run(1);
        var frozen = field.Get<BuffFactory>().Create(field.Get<CardService>().GetBuff("frozen"), guard, null, 1, default);
        field.Get<EventDispatcher>().Trigger(new OnBuffFromServer(frozen));
        field.Run(9);
        Assert.Equal([3, 8.4], seen);
    }

    [Fact]
    public void A_spell_ends_even_if_one_of_its_parts_fails()
    {
        using var field = new ClientField();
        var spell = new SpellModel(new() { id = new("bolt"), parts = [new Probe(_ => throw new InvalidOperationException())] });
        field.Game.Fail(() => field.Get<SpellFactory>().SpawnLocal(spell, new(3, 3), me, 1));
        Assert.Empty(field.Get<EntityService>().GetEntities(onlyValids: true));
    }

    /// <summary>The parts behind a shot act when it comes down; it goes back to the pool in any case.</summary>
    [Fact]
    public void Shots_land_whatever_has_become_of_the_attack()
    {
        using var field = new ClientField();
        IEntity archer = field.Tower("archer", 2, 4, me), target = field.Tower("brick_wall", 2, 7, enemy);
        using var ended = new CancellationTokenSource();
        var seen = new List<Vector2>();
        var shot = Parse("""{"type": "ProjectilePart", "blueprint": "shot_arrow", "speed": 780}""");
        var area = Parse("""{"type": "AoEPart", "radius": 1}""");
        int Flying() => Helper.FindSceneObject("bullets", create: true)!.Children.Count(shot => shot.Active);

        var noteHits = new Probe(run => seen.AddRange(run.GetTargets().Select(hit => hit.Entity.GetLastPosition())));
        var landing = Start(field, archer, target, default, shot, area, noteHits);
        var broken = Start(field, archer, target, ended.Token, shot, new Probe(_ => Assert.Fail("The attack was broken off")));
        ended.Cancel();
        field.Run(.9);
        Assert.Equal((2, 0), (Flying(), seen.Count));
        field.Run(.2);
        Assert.Equal((0, true, true), (Flying(), landing.IsCompletedSuccessfully, broken.IsCanceled));
        Assert.Equal([target.GetLastPosition()], seen);
    }

    [Fact]
    public void A_chain_follows_the_energy_both_ways()
    {
        using var field = new ClientField();
        IEntity castle = field.Tower("nexus", 4, 0, enemy);
        IEntity near = field.Tower("relay", 6, 5, enemy, feeder: castle);
        IEntity far = field.Tower("relay", 6, 8, enemy, feeder: near);
        IEntity coil = field.Tower("storm_coil", 2, 8, me);
        var seen = new List<string>();
        var names = new Dictionary<IEntity, string> { [castle] = "castle", [near] = "near", [far] = "far" };
        var probe = new Probe(run => seen.Add(string.Join(' ', run.GetTargets().Select(hit => names[hit.Entity!]))));
        Part up = Parse("""{"type": "ChainPart"}"""), down = Parse("""{"type": "ReverseChainPart"}""");

        Start(field, coil, far, default, up, probe, up, probe, up, probe);
        Start(field, coil, castle, default, down, probe, down, probe);
        field.Get<EntityService>().DestroyEntity(far, coil, false);
        Start(field, coil, far, default, up, probe);
        field.Get<EntityService>().DestroyEntity(near, null, false);
        Start(field, coil, near, default, up, probe);

        Assert.Equal(["near", "castle", "", "near", "far", "near", ""], seen);
    }

    /// <summary>The opponent sees the field, and so the ring, from its other end.</summary>
    [Fact]
    public void Both_players_draw_the_same_random_point()
    {
        static Vector2 Draw(PlayerId owner)
        {
            using var field = new ClientField();
            var unit = field.Unit("guard", new(5.5f, 8.5f), owner);
            var aim = Vector2.Zero;
            var noteAim = new Probe(run => aim = run.GetTargets()[0].TargetPosition2D - unit.Position);
            Start(field, unit, unit, default, Parse("""{"type": "RandomPointPart", "radius": 3}"""), noteAim);
            return aim;
        }
        var aim = Draw(me);
        Assert.InRange(aim.Length(), .21f, .61f);
        Assert.Equal(0, (aim + Draw(enemy)).Length(), .001f);
    }

    [Fact]
    public void What_no_unit_comes_for_ends_by_itself()
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        var run = Start(field, guard, guard, default, Parse("""{"type": "RandomPointPart", "is_spawn": true}"""));
        field.Run(4.9);
        Assert.False(run.IsCompleted);
        field.Run(.2);
        Assert.True(run.IsCompletedSuccessfully);
    }

    /// <summary>
    /// A line and its package vanish when the energy arrives, or can't arrive any more. The attack goes on as soon
    /// as the first one has arrived.
    /// </summary>
    [Fact]
    public void A_capture_shows_until_the_energy_arrives()
    {
        using var field = new ClientField();
        IEntity castle = field.Tower("nexus", 4, 0, me), relay = field.Tower("relay", 6, 4, me, feeder: castle);
        IEntity near = field.Tower("relay", 6, 6, enemy), far = field.Tower("relay", 6, 9, enemy);
        var part = Parse("""{"type": "CapturePart", "package_speed": 600, "effect_blueprint": "bubbles/capture"}""");
        int Lines() => Helper.FindSceneObject("paths", create: true)!.Children.Count(line => line.Active);
        field.Run(.1);
        int before = Lines();

        var run = Start(field, relay, near, default, new Probe(run => run.AddTarget(far, default)), part);
        Assert.Equal((before + 2, 2), (Lines(), field.Game.See("Effects").Children.Count));
        field.Run(3);
        Assert.Equal((before + 1, true), (Lines(), run.IsCompletedSuccessfully));
        field.Get<EntityService>().DestroyEntity(far, null, false);
        field.Run(.1);
        Assert.Equal(before, Lines());
        field.Run(1);
        Assert.Empty(field.Game.See("Effects").Children);
        Assert.True(Start(field, near, relay, default, part).IsCompletedSuccessfully);
    }

    /// <summary>The archer aims at the guard that stands four cells before it.</summary>
    [Theory]
    [InlineData("""{"type": "AoEPart"}""", "aimed behind flying")]
    [InlineData("""{"type": "AoEPart", "available_targets_move_type": "Ground"}""", "aimed behind")]
    [InlineData("""{"type": "AroundAoEPart"}""", "near")]
    [InlineData("""{"type": "LaserDamagePart", "cast_size": {"x": 1, "y": 30}}""", "aimed behind near")]
    public void Circles_and_beams_choose_the_enemies_in_them(string part, string expected)
    {
        using var field = new ClientField(ClientField.Lawn);
        var archer = field.Tower("archer", 5, 2, me);
        var aimed = field.Unit("guard", new(5.5f, 6.5f), enemy);
        var names = new Dictionary<IEntity, string>
        {
            [aimed] = "aimed",
            [field.Unit("guard", new(5.5f, 7.3f), enemy)] = "behind",
            [field.Unit("guard", new(5.5f, 3.3f), enemy)] = "near",
            [field.Unit("guard", new(8.5f, 6.5f), enemy)] = "aside",
            [field.Unit("wasp", new(6.3f, 6.5f), enemy)] = "flying",
            [field.Unit("guard", new(5.5f, 6.1f), me)] = "own",
            [archer] = "archer",
        };
        string chosen = "";
        var probe = new Probe(run => chosen = string.Join(' ', run.GetTargets().Select(target => names[target.Entity])));

        Start(field, archer, aimed, default, Parse(part), probe);
        Assert.Equal(expected, chosen);
    }

    /// <summary>600 physics cells a minute are 2 build cells a second; the relay is 3 from the castle.</summary>
    [Fact]
    public void Energy_sets_out_for_a_tower_that_has_none_and_ends_before_it()
    {
        using var field = new ClientField(ClientField.Lawn);
        IEntity castle = field.Tower("nexus", 4, 0, me), relay = field.Tower("relay", 5, 4, me, feeder: castle);
        IEntity dark = field.Tower("relay", 5, 8, enemy);
        field.Start();
        field.Run(.1);

        var run = Start(field, relay, dark, default, Parse("""{"type": "CapturePart", "package_speed": 600}"""));
        field.Run(1.3);
        Assert.False(run.IsCompleted);
        field.Run(.4);
        Assert.True(run.IsCompletedSuccessfully);
    }

    [Theory]
    [InlineData("BlueprintPart", "Can't found path for lost")]
    [InlineData("ProjectilePart", "Failed to load a projectile blueprint: lost")]
    public void An_attack_goes_on_without_a_thing_that_cannot_be_shown(string type, string error)
    {
        using var field = new ClientField();
        field.Game.ExpectErrors(error);
        IEntity archer = field.Tower("archer", 2, 3, me), guard = field.Unit("guard", new(2.5f, 4.5f), enemy);

        Assert.True(field.Await(Start(field, archer, guard, default, Parse($$"""{"type": "{{type}}", "blueprint": "lost", "speed": 600}"""))));
    }

    static Task<bool> Start(ClientField field, IEntity source, IEntity target, CancellationToken token, params Part[] parts) =>
        field.Get<PartActivatorFactory>().Create("test", source.EntityId).DoParts(source, target, parts, default, token).AsTask();

    static Part Parse(string json) => parser.ParseWithType<Part>(json)!;

    /// <summary>Tells what a run has come to when it gets there.</summary>
    sealed class Probe(Action<AttackPartResult> see) : Part
    {
        public override LightTask<AttackPartResult> CreatePart(AttackPartResult result, CancellationToken token)
        {
            see(result);
            return result;
        }
    }
}
