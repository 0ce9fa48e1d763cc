/*
 * Tests buffs on a small client battlefield: how long they last, whom they reach, what they block
 * and which effect objects they show. Each test builds its own ClientField, places units or
 * towers, and brings in a buff by spell, by event, through BuffController or by calling the buff
 * itself. Field.Run then moves time forward, often to just before or just after an expected end.
 * Definitions come from the card data or from inline JSON.
 */
using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Combat.Views;
using Halden.Common;
using Halden.Data.Cards;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Buffer = Halden.Combat.Buffs.Buffer;

namespace Tests;

public class BuffTests
{
    static readonly PlayerId me = PreparedMatch.Player, enemy = PreparedMatch.Enemy;

    [Fact]
    public void A_spell_works_for_a_while_on_those_whom_it_names()
    {
        using var field = new ClientField();
        var friend = field.Unit("guard", new(2.5f, 4.5f), me);
        var foe = field.Unit("guard", new(3.5f, 4.5f), enemy);
        var far = field.Unit("guard", new(2.5f, 9.5f), me);
        // Reads the multipliers anew on each call, in the order friend, foe, far.
        string Speeds() => string.Join(' ', new[] { friend, foe, far }.Select(unit => unit.GetModuleComponent<IMovable>()!.SpeedMultiplier));

        // Lands on the friend's cell. The foe is one cell away but on the other side, and the far
        // guard is on the right side but five cells off.
        Cast(field, "wind_key", new(2, 4), me);
        Assert.Equal("1.5 1 1", Speeds());
        field.Run(6.1);
        Assert.Equal("1 1 1", Speeds());
    }

    /// <summary>5.4 seconds long on the first level, 6.75 on the tenth.</summary>
    [Fact]
    public void The_server_freezes_until_the_latest_end()
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        IBuff Freeze(int level) => field.Get<BuffFactory>().Create(field.Get<CardService>().GetBuff("frozen"), guard, null, level, default);
        bool IsFrozen() => field.Get<BuffController>().IsFreeze(guard.EntityId);

        // The plain event must not freeze. Only the one from the server does.
        field.Get<EventDispatcher>().Trigger(new OnBuff(Freeze(1)));
        Assert.False(IsFrozen());
        field.Get<EventDispatcher>().Trigger(new OnBuffFromServer(Freeze(10)));
        field.Run(1);
        // Sent after one second, this would end at 1 + 5.4 = 6.4, before the first one at 6.75. It
        // must not shorten the freeze.
        field.Get<EventDispatcher>().Trigger(new OnBuffFromServer(Freeze(1)));
        field.Run(5.6);
        // The time is 6.6 here, past the shorter end but not the longer. The next step goes to
        // 6.9, past both.
        Assert.True(IsFrozen());
        field.Run(.3);
        Assert.False(IsFrozen());

        field.Get<EventDispatcher>().Trigger(new OnBuffFromServer(Freeze(1)));
        // Destroying the unit ends its freeze at once, with no time passing.
        field.Get<EntityService>().DestroyEntity(guard, null, false);
        Assert.False(IsFrozen());
    }

    [Fact]
    public void Chalk_keeps_the_casters_opponent_from_building()
    {
        using var field = new ClientField();
        // The relay is what makes the cell beside it a build area for this player, so a block
        // there can be noticed.
        field.Tower("relay", 3, 3, me);
        bool CanBuild() => field.Get<MapController>().IsBuildArea(me, new(2, 3));

        Cast(field, "chalk_ring", new(2, 3), me);
        Assert.True(CanBuild());
        Cast(field, "chalk_ring", new(2, 3), enemy);
        field.Run(1);
        // A second cast after one second. At 8.9 the first has run out and this one still blocks;
        // at 9.1 it is over too.
        Cast(field, "chalk_ring", new(2, 3), enemy);
        field.Run(7.9);
        Assert.False(CanBuild());
        field.Run(.2);
        Assert.True(CanBuild());
    }

    [Fact]
    public void A_block_works_on_the_map_only_and_says_when_it_ends()
    {
        using var field = new ClientField();
        IEntity relay = field.Tower("relay", 3, 3, me);
        var block = field.Get<CardService>().GetBuff("no_entry");
        var ended = new List<string>();
        field.Get<EventDispatcher>().Subscribe<OnBuffAtMapEnd>(end => ended.Add(end.Buff.BuffDef.SourceId));
        bool CanBuild() => field.Get<MapController>().IsBuildArea(me, new(2, 3));

        // Applied to the tower as an ordinary buff, the same definition leaves the build area
        // alone.
        field.Get<BuffController>().ApplyBuff(field.Get<BuffFactory>().Create(block, relay, relay, 1, relay.Position));
        Assert.True(CanBuild());
        field.Get<BuffController>().ApplyBuffMapBuff(field.Get<BuffFactory>().CreateMapBuff(block, relay, relay.Position, AllyEnum.All));
        Assert.False(CanBuild());
        field.Run(8.1);
        Assert.True(CanBuild());
        // Exactly one end is announced, so the buff on the tower did not report itself as a map
        // buff.
        Assert.Equal(["no_entry"], ended);
    }

    [Fact]
    public void A_buff_that_ends_leaves_its_object_to_the_next_user()
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        var heap = field.Get<BuffFactory>().Create(Parse("""{"type": "BlueprintBuff", "blueprint": "effect_snow"}"""), guard, null, 1, default);
        Assert.True(heap.IsValid);
        heap.ApplyBuff();
        Assert.True(heap.IsValid);
        field.Run(1.1);
        Assert.False(heap.IsValid);

        var reused = field.Get<EffectFactory>().Show("effect_snow", default, 5, null);
        // The buff is already over, and its effect object may have been handed to the new effect.
        // A late removal must not switch that off.
        heap.RemoveBuff();
        Assert.True(reused.Active);
    }

    [Fact]
    public void A_buff_may_set_its_object_straight_but_not_for_the_next_user()
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        var tilt = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 1);
        var effects = field.Get<EffectFactory>();
        // Shown for no time and then released, so that the buffs below pick up this same object.
        var snow = effects.Show("effect_snow", default, 0, null);
        field.Run(.1);
        snow.Pose.LocalRotation = tilt; // As if its template were tilted.

        // The order matters: the second round finds the tilt again only if the reset of the first
        // was undone.
        foreach (bool resets in (bool[])[true, false])
        {
            var heap = Parse($$"""{"type": "BlueprintBuff", "blueprint": "effect_snow", "reset_rotation": {{(resets ? "true" : "false")}}}""");
            var buff = field.Get<BuffFactory>().Create(heap, guard, null, 1, default);
            buff.ApplyBuff();
            // Proves that the buff took the prepared object. Otherwise the rotation check would
            // say nothing about it.
            Assert.True(snow.Active);
            Assert.Equal(resets ? Quaternion.Identity : tilt, snow.Pose.LocalRotation);
            buff.RemoveBuff();
        }
    }

    [Theory]
    [InlineData("invisible")]
    [InlineData("mark_ward")]
    public void The_data_names_the_effect_of_a_buff(string effectId)
    {
        using var field = new ClientField();
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        var veil = Parse($$"""{"type": "InvisibleBuff", "duration": 1, "effect_id": "{{effectId}}"}""");
        // Looks below the guard on each call, so it shows the effects attached at that moment.
        IEnumerable<string> Shown() => guard.GetTransform()!.GetBelow<BehaviourEffectProxy>().Select(effect => effect.EffectId);

        field.Get<BuffController>().ApplyBuff(field.Get<BuffFactory>().Create(veil, guard, null, 1, default));
        Assert.Equal([effectId], Shown());
        field.Run(1.1);
        Assert.Empty(Shown());
    }

    [Fact]
    public void A_thing_that_nobody_sets_down_is_dropped()
    {
        using var field = new ClientField();
        field.Game.ExpectErrors("has neither a target nor a source");
        // Fetched or created up front, so its children can be counted even when no effect has been
        // made.
        var effects = Helper.FindSceneObject("effects", create: true)!;
        var heap = Parse("""{"id": "heap", "type": "BlueprintBuff", "blueprint": "effect_snow"}""");
        void Put(IEntity? target)
        {
            var buff = field.Get<BuffFactory>().Create(heap, target, null, 1, default);
            field.Get<EventDispatcher>().Trigger(new OnBuffFromServer(buff));
        }

        var fallen = field.Unit("guard", new(3.5f, 4.5f), me);
        field.Get<EntityService>().DestroyEntity(fallen, null, false);
        // This target is already destroyed, and the next is null with no source. Neither may leave
        // an object in the scene.
        Put(fallen);
        Put(null);
        Assert.Empty(effects.Children);
        // The counter-check: with a living target the same definition does create its object.
        Put(field.Unit("guard", new(2.5f, 4.5f), me));
        Assert.Single(effects.Children);
    }

    [Fact]
    public void A_buffer_pulses_and_rests_between_its_uses()
    {
        using var field = new ClientField();
        // Placed at distances 0, 1 and 2 from the first, so that a limit of two targets has a
        // clear choice.
        IPawn near = field.Unit("guard", new(2.5f, 4.5f), me), next = field.Unit("guard", new(3.5f, 4.5f), me), last = field.Unit("guard", new(4.5f, 4.5f), me);
        var given = new List<IEntity?>();
        var buffer = field.Get<BufferFactory>().Create(new DataParser().Parse<Buffer>("""
            {"buff_defs": ["bold"], "radius": 20, "targets_count": 2, "life_time": 10, "cooldown": 4, "target_reqs": [{"action": "<=", "req_type": "level"}]}
            """)!);
        void Activate(IEntity around) => buffer.Activate(0, around, around, chosen => given.Add(chosen.Target), default);

        Activate(near);
        // Comes while the buffer is in use, so it adds nothing to the list.
        Activate(last);
        Assert.Equal([near, next], given);
        field.Run(12.1);
        // Pulses come at 0, 4 and 8 seconds with two targets each. The one due at 12 is past the
        // life time of 10.
        Assert.Equal([near, next, near, next, near, next], given);
        // Raised to level 2, this guard fails the level requirement, and the farther one takes its
        // place.
        next.Level = 2;
        Activate(near);
        Assert.Equal([near, last], given[6..]);
    }

    [Theory]
    [InlineData("Pawn", "guard drum")]
    [InlineData("Tower", "drum relay")]
    [InlineData("Nexus|Self", "guard nexus")]
    public void A_buffer_chooses_by_kind_and_a_tower_may_count_as_a_unit_too(string kinds, string chosen)
    {
        using var field = new ClientField();
        var towers = JObject.Parse(OddTowers.Json);
        towers["drum"]!["additional_type"] = "Pawn";
        // Published before the drum is placed, so that the tower is built with its additional
        // type.
        field.Publish("towers", towers.ToString());
        var guard = field.Unit("guard", new(2.5f, 4.5f), me);
        field.Tower("drum", 3, 4, me);
        field.Tower("relay", 2, 5, me);
        field.Tower("nexus", 4, 0, me);
        var buffer = field.Get<BufferFactory>().Create(new DataParser().Parse<Buffer>($$"""{"available_targets": "{{kinds}}", "radius": 30}""")!);
        // The guard is both the source and a possible target. The nexus, though placed like a
        // tower, is not chosen by "Tower", and "Self" adds the guard itself.
        Assert.Equal(chosen.Split(' ').Order(), buffer.GetTargets(guard, guard).Select(target => target.SourceId.Value).Order());
    }

    /// <summary>
    /// The "type" value in the JSON picks the concrete buff definition.
    /// </summary>
    static BuffDef Parse(string json) => new DataParser().ParseWithType<BuffDef>(json)!;

    /// <summary>
    /// The id must name a spell, since the cast to SpellModel throws for another kind of card.
    /// </summary>
    static void Cast(ClientField field, string spell, MapCell cell, PlayerId owner) =>
        field.Get<SpellFactory>().SpawnLocal((SpellModel)field.Get<CardService>().GetCardSync(new(spell))!, cell, owner, 1);
}
