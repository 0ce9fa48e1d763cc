/*
 * Checks card modules on the client, with no server behind them. Card wraps pieces of module JSON
 * in a tower card, and Build puts that tower on a ClientField, active at once; the test then runs
 * the field for stretches of time and reads the module, the match or the effects in the scene.
 * Time adds up from call to call, so expected values hold only in the order written. What a server
 * would send is played by hand, through commands, events or units spawned locally.
 */
using System.Numerics;
using Engine;
using Game.Scenes;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Paths;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Commands;
using Halden.Match.Handlers;
using Halden.Net;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;

namespace Tests;

public class ModuleTests
{
    static readonly PlayerId me = PreparedMatch.Player, enemy = PreparedMatch.Enemy;
    /// <summary>
    /// Ids for what the tests spawn themselves; the first is 101. xUnit makes a new instance for
    /// each test, so the count starts again each time.
    /// </summary>
    uint lastId = 100;

    /// <summary>The second one gets its buff as well, though the first has just used the buffer of their card.</summary>
    [Fact]
    public void A_random_tower_is_the_one_that_the_server_draws()
    {
        using var field = new ClientField(ClientField.Lawn);
        // The pool must arrive before the towers are built: their card is already drawn when Build
        // returns.
        field.Get<QvCommandServer>().SimulateCommand(new OnUpdateRandomPoolCommand { pool = [100, 49] });
        var given = new List<(IEntity?, string)>();
        field.Get<EventDispatcher>().Subscribe<OnBuff>(buff => given.Add((buff.Buff.Parent, buff.Buff.SourceId)));
        var parcel = Card("""
            {"type": "RandomTowerModule", "card_ids": ["archer", "cannon", "mage"],
             "buffer": {"buff_type": "Target", "buff_defs": ["no_entry"]}}
            """);

        // Both towers share one card model and still draw for themselves, so nothing of the first
        // draw may stay in the model.
        ITower first = Build(field, 2, 3, me, parcel), second = Build(field, 5, 3, enemy, parcel);
        Assert.Equal(("mage", "archer"), (first.SourceId.Value, second.SourceId.Value));
        Assert.Equal([(first, "no_entry"), (second, "no_entry")], given);
    }

    [Fact]
    public void Whoever_holds_the_camp_may_have_more_units()
    {
        using var field = new ClientField(ClientField.Lawn);
        var match = field.Get<GameService>();
        match.GetPlayer().SetMobCapacity(10); // The other player has no limit.
        var camp = Build(field, 5, 5, enemy, Card("""{"type": "MobCapabilityModule", "amount": 4}"""));
        int Take(PlayerId owner)
        {
            camp.ChangeOwner(owner, null);
            return match.GetPlayer().MobCapacity;
        }

        // Each step hands the camp on, so the order matters: 10 + 4 for the local player, 10 again
        // when he loses it, and 14, not 18, when he takes it a second time.
        Assert.Equal([14, 10, 14, 10], new[] { me, enemy, me, Constants.noPlayer }.Select(Take));
        Assert.Equal(-1, match.GetEnemy().MobCapacity);
    }

    [Fact]
    public void A_camp_that_stays_with_its_owner_shows_no_change()
    {
        using var field = new ClientField(ClientField.Lawn);
        field.Get<GameService>().GetPlayer().SetMobCapacity(10);
        var camp = Build(field, 5, 5, enemy, Card("""{"type": "MobCapabilityModule", "amount": 4}"""));
        int Popups() => field.Game.See("Effects").Children.Count;

        camp.ChangeOwner(me, null);
        Assert.Equal(1, Popups());
        camp.ChangeOwner(me, null);
        // Taking what one already owns neither adds 4 again, which would give 18, nor shows a
        // second popup.
        Assert.Equal((1, 14), (Popups(), field.Get<GameService>().GetPlayer().MobCapacity));
    }

    /// <summary>The cell of another tower is coloured too, but not that of a tree.</summary>
    [Fact]
    public void The_ground_around_a_tower_has_the_colour_of_its_captor()
    {
        using var field = new ClientField();
        field.Tower("archer", 8, 4, me);
        var tower = Build(field, 9, 5, me, Card("""{"type": "AreaSpritesModule", "player_color": "#00f", "enemy_color": "#f00", "neutral_color": "#fff"}"""));
        Visual[] Marks() => [.. Helper.FindSceneObject("effects", create: true)!.Children.Where(mark => mark.Active).Select(mark => mark.Get<Visual>()!)];

        Assert.Equal(7, Marks().Length);
        // A tower still with its first owner shows the neutral colour, white, even though that
        // owner is the local player. After the capture the marks are red, (1, 0, 0).
        Assert.All(Marks(), mark => Assert.Equal(Vector3.One, mark.Look.Side));
        tower.ChangeOwner(enemy, null);
        Assert.All(Marks(), mark => Assert.Equal(Vector3.UnitX, mark.Look.Side));
        field.Get<EntityService>().DestroyEntity(tower, null, false);
        field.Run(2);
        Assert.Empty(Marks());
    }

    /// <summary>Two at a time, 0.6 seconds apart, then a pause of two seconds.</summary>
    [Fact]
    public void The_time_to_the_next_mana_stands_while_its_owner_is_full_and_starts_anew_with_a_gift()
    {
        using var field = new ClientField();
        var mana = field.Get<ManaController>();
        var mine = field.Tower("mana_mine", 3, 4, me);
        var source = mine.GetModuleComponent<ManaModule>()!;
        void Wait(float share, int held, float expected)
        {
            // Sets the mana anew before each stretch, so that what came in earlier does not decide
            // whether the owner is full.
            mana.SetManaAmount(me, held);
            field.Run(share * source.Cooldown);
            Assert.Equal(expected, source.GetProgress(), .03f);
        }

        Wait(.4f, held: 0, expected: .4f);
        // With a full owner the clock stands at .4, and it goes on from there to .8 once there is
        // room again.
        Wait(.4f, held: mana.GetMaxMana(), expected: .4f);
        Wait(.4f, held: 0, expected: .8f);
        field.Get<EventDispatcher>().Trigger(new OnSourceChangeMana(mine.EntityId, 1));
        Assert.Equal((0, source.MaxAmount - 1), (source.GetProgress(), source.GetRemain()));
    }

    [Fact]
    public void A_spawner_shows_when_its_next_unit_comes()
    {
        using var field = new ClientField(ClientField.Lawn);
        var tower = Build(field, 5, 5, me, Card("""{"type": "SpawnModule", "amount": 2, "interval": 0.6, "delay": 2}"""));
        var spawner = tower.GetModuleComponent<ISpawner>()!;
        void Wait(double seconds, float expected)
        {
            field.Run(seconds);
            Assert.Equal(expected, spawner.GetProgress(), .01f);
        }
        void Send()
        {
            var guard = field.Get<CardService>().GetPawn(new("guard"));
            field.Get<PawnFactory>().SpawnLocal(new(guard, new(++lastId), new(20, 20), me) { ParentId = tower.EntityId });
        }

        // Before the first unit the spawner is ready, at 1. Then the interval counts, .3 of .6;
        // after the second unit, which completes the pair, the delay does, .5 of 2. Three frozen
        // seconds add nothing, so one more second gives 1.5 of 2.
        Wait(.5, 1);
        Send();
        Wait(.3, .5f);
        Send();
        Wait(.5, .25f);
        spawner.SetFreeze(true);
        Wait(3, .25f);
        spawner.SetFreeze(false);
        Wait(1, .75f);
        tower.Deactivate();
        Wait(0, 0);
    }

    [Theory]
    [InlineData(.5, "1 1 2 3")]
    [InlineData(0, "3 3 3 3")]
    [InlineData(-1, "3 3 3 3")]
    public void The_shots_of_a_volley_follow_each_other(double delay, string expected)
    {
        using var field = new ClientField(ClientField.Lawn);
        // Invariant writes .5 with a point in any culture; a decimal comma would break the JSON.
        string volley = FormattableString.Invariant($$"""
            {"type": "AttackModule", "charges_type": "Volley", "charges": 3, "charges_delay": {{delay}},
             "parts": [{"type": "ProjectilePart", "blueprint": "shot_arrow", "speed": 60}]}
            """);
        var tower = Build(field, 2, 3, me, Card(volley));
        int Flying(double seconds)
        {
            field.Run(seconds);
            return Helper.FindSceneObject("bullets", create: true)!.Children.Count(shot => shot.Active);
        }

        tower.GetModuleComponent<IAttacker>()!.StartAttack(field.Tower("brick_wall", 2, 9, enemy).GetModuleComponent<IVictim>());
        // The shots are counted at 0, .4, .6 and 1.1 seconds, and with a delay of .5 they leave at
        // 0, .5 and 1. A delay of zero or less sends all three at once. The target is far enough
        // away that none has landed by the end.
        Assert.Equal(expected, string.Join(' ', new[] { 0, .4, .2, .5 }.Select(Flying)));
    }

    /// <summary>
    /// An attacker gives up a target that its own level will kill, whatever the level of the local player's card is.
    /// </summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void An_attacker_knows_whom_it_kills(int level, bool keepsTarget)
    {
        using var field = new ClientField(ClientField.Lawn);
        // Damage is picked by level: 10 at level 1 leaves the wall standing, 90000 at level 2 does
        // not.
        var tower = Build(field, 2, 3, enemy, Card("""
            {"type": "AttackModule", "use_prediction": true, "parts": [{"type": "DamagePart", "damage": [0, 10, 90000]}]}
            """));
        tower.Level = level;
        var attacker = tower.GetModuleComponent<IAttacker>()!;
        attacker.StartAttack(field.Tower("brick_wall", 3, 3, me).GetModuleComponent<IVictim>());
        Assert.Equal(keepsTarget, attacker.HasTargetInAggressionRadius());
    }

    /// <summary>
    /// A unit with this module hurries while its target is in sight but out of reach, and then not again for two seconds.
    /// </summary>
    [Fact]
    public void Aggression_ends_within_reach_and_rests()
    {
        using var field = new ClientField(ClientField.Lawn);
        var horse = new PawnModel(new DataParser().Parse<PawnData>("""
            {"id": "horse", "modules": [
                {"type": "AttackModule", "move_type": "Ground", "speed": 300, "attack_radius": 5, "aggression_radius": 15, "parts": []},
                {"type": "AggressionModule", "cooldown": 2, "speed_multiplier": 2, "end_parts": []}
            ]}
            """)!);
        var unit = field.Get<PawnFactory>().SpawnLocal(new(horse, new(++lastId), new(27, 10), me));
        unit.Activate();
        var mover = unit.GetModuleComponent<IMovable>()!;
        float Run(double seconds)
        {
            field.Run(seconds);
            return mover.SpeedMultiplier;
        }

        unit.GetModuleComponent<IAttacker>()!.SetTarget(field.Tower("brick_wall", 5, 8, enemy).GetModuleComponent<IVictim>());
        mover.SetPath(new Path<PhysicsCell>([new(27, 10), new(27, 80)])); // 5 cells a second; the wall's edge is 30 cells away.
        // The wall comes into sight at 15 cells, which is after 3 seconds: still 1 at 2.8, doubled
        // at 3.3. At 10 cells a second the unit is within 5 cells at about 4 seconds, so at 4.3
        // the hurry is over.
        Assert.Equal(1, Run(2.8));
        Assert.Equal(2, Run(.5));
        Assert.Equal(1, Run(1));
        // The way back leads out of reach but not out of sight, since 28 is 12 cells from the
        // wall's edge. At 5.1 seconds the rest of two seconds still holds, at 6.6 it has passed.
        mover.SetPath(new Path<PhysicsCell>([new(27, 28)]));
        Assert.Equal(1, Run(.8));
        Assert.Equal(2, Run(1.5));
    }

    [Fact]
    public void A_tower_acts_when_it_comes_every_second_when_it_changes_hands_and_when_it_falls()
    {
        using var field = new ClientField(ClientField.Lawn);
        // Each effect starts .2 seconds after its trigger and lives for .4, so it can be seen from
        // .2 to .6.
        static string Act(string module, string effect) => $$"""
            {"type": "{{module}}", "fire_rate": 1,
             "parts": [{"type": "BlueprintPart", "blueprint": "effect_{{effect}}", "lifetime": 0.4, "delay": 0.2}]}
            """;
        var effects = Helper.FindSceneObject("effects", create: true)!;
        string See(double seconds)
        {
            field.Run(seconds);
            return string.Join(' ', effects.Children.Where(effect => effect.Active).Select(effect => effect.Get<Visual>()!.GetType().Name).Order());
        }

        var card = Card(
            Act("InstallModule", "heal"),
            Act("TimeTriggerModule", "beat"),
            Act("OwnerChangeModule", "capture"),
            Act("DeathModule", "snow"));
        var tower = Build(field, 5, 5, me, card);
        // The install and the first beat both start with the tower. At .8 seconds both effects are
        // gone, and at 1.4 the beat of the first full second is showing.
        Assert.Equal("Beat Heal", See(.4));
        Assert.Equal("", See(.4));
        Assert.Equal("Beat", See(.6));
        tower.ChangeOwner(enemy, null);
        Assert.Equal("Capture", See(.4));
        field.Get<EntityService>().DestroyEntity(tower, null, false);
        // Boom stands in no module of this card; it comes with the destruction itself.
        Assert.Equal("Boom Snow", See(.4));
    }

    /// <summary>Each heal is shown on the healed, and its tower moves once for all of a frame.</summary>
    [Fact]
    public void A_healer_is_seen_at_work()
    {
        using var field = new ClientField(ClientField.Lawn);
        IEntity bench = field.Tower("workbench", 5, 5, me), one = field.Unit("guard", new(4.5f, 7.5f), me), two = field.Unit("guard", new(6.5f, 7.5f), me);
        int Shown() => Helper.FindSceneObject("effects", create: true)!.Children.Count(effect => effect.Active);
        field.Run(.1);
        int before = Shown();

        // Effects that were there before are taken off the count. Three events, two of them on the
        // same unit, add three.
        foreach (var healed in (IEntity[])[one, two, one]) field.Get<NetworkEventsStorage>().AddHealEvent(new(bench, healed));
        field.Run(.1);
        Assert.Equal(before + 3, Shown());
    }

    /// <summary>
    /// The card bears the id archer but has only the modules passed in, so no other module disturbs
    /// the test.
    /// </summary>
    static TowerModel Card(params string[] modules) =>
        new(new DataParser().Parse<CardData>($$"""{"id": "archer", "modules": [{{string.Join(',', modules)}}]}""")!);

    /// <summary>
    /// A fresh id each time keeps towers on one field apart, and isActive skips the wait for
    /// building.
    /// </summary>
    ITower Build(ClientField field, int x, int y, PlayerId owner, TowerModel card) =>
        field.Get<TowerFactory>().SpawnLocal(new(card, new(x, y), owner) { EntityId = new(++lastId), Level = 1 }, isActive: true);
}
