/*
 * Lays out small fights on an empty map so that one picture shows them at several stages. An
 * exhibit creates a Field, which starts a prepared match and fits the camera, and then calls
 * AddRow for each row. AddRow sets the scene up once per column and keeps the action that the
 * callback returns; Run performs it later. The left columns act last, so at the common end their
 * action has only just begun. Build, Send and Attack are the pieces from which the rows are put
 * together.
 */
using Engine;
using Game.Scenes;
using Halden.App;
using Halden.Combat.Buffs;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match.Input;
using Quillfen.Stratum.Events;

namespace Gallery.Combat;

/// <summary>What the cards do on the battlefield: a row for each, at five moments from left to right.</summary>
static class AttackExhibits
{
    /// <summary>
    /// The time in seconds at which the columns are compared. It has to stay above the largest of
    /// the moments, since the actions start that much earlier.
    /// </summary>
    const double end = 4;

    [Exhibit("tower_attacks", After = end)]
    static void TowerAttacks(Scenes scenes, CardService cards)
    {
        string[] towers = [.. cards.GetCards().OfType<TowerModel>().Where(tower => tower.HasModule<IAttacker>()).Select(tower => tower.Id.Value!)];
        var field = new Field(scenes, 4, 3, towers.Length);
        foreach (string tower in towers) field.AddRow(cell => field.Attack(field.Build(tower, cell, PreparedMatch.Player), cell));
    }

    [Exhibit("unit_attacks", After = end)]
    static void UnitAttacks(Scenes scenes, CardService cards)
    {
        // Towers that spawn nothing yield null, which OfType drops. A unit that two towers spawn
        // gets two rows.
        string[] units = [.. cards.GetCards().OfType<TowerModel>().Select(tower => tower.GetModule<ISpawner>()?.PawnId).OfType<string>()];
        var field = new Field(scenes, 4, 2, units.Length);
        foreach (string unit in units) field.AddRow(cell => field.Attack(field.Send(unit, cell, PreparedMatch.Player), cell));
    }

    [Exhibit("spells", After = end)]
    static void Spells(Scenes scenes, CardService cards)
    {
        SpellModel[] spells = [.. cards.GetCards().OfType<SpellModel>()];
        var field = new Field(scenes, 6, 5, spells.Length);
        foreach (var spell in spells)
            field.AddRow(cell =>
            {
                // Puts a tower and a unit of both owners around the middle cell where the spell
                // lands, so it meets friend and foe alike.
                foreach (var (owner, x) in ((PlayerId, int)[])[(PreparedMatch.Player, 3), (PreparedMatch.Enemy, 1)])
                {
                    field.Build("archer", new(cell.X + x, cell.Y + 1), owner);
                    field.Send("guard", new(cell.X + x, cell.Y + 3), owner);
                }
                return () => field.Battle.Get<SpellFactory>().SpawnLocal(spell, new(cell.X + 2, cell.Y + 2), PreparedMatch.Player, 1);
            });
    }

    /// <summary>Lightning along the energy, a well that changes hands, ice, a tower that falls, a castle that breaks.</summary>
    [Exhibit("events", After = end)]
    static void Events(Scenes scenes)
    {
        PlayerId me = PreparedMatch.Player, enemy = PreparedMatch.Enemy;
        var field = new Field(scenes, 5, 5, 5);
        var battle = field.Battle;
        field.AddRow(cell =>
        {
            // The energy runs from first over second to the target, as each relay names the one
            // before it as its feeder. The coil then strikes the last of the three.
            IEntity first = field.Build("relay", new(cell.X + 3, cell.Y + 2), enemy), second = field.Build("relay", new(cell.X + 1, cell.Y + 2), enemy, first);
            var coil = field.Build("storm_coil", cell, me).GetModuleComponent<IAttacker>()!;
            var target = field.Build("relay", new(cell.X + 2, cell.Y), enemy, second).GetModuleComponent<IVictim>();
            return () => coil.StartAttack(target);
        });
        field.AddRow(cell =>
        {
            field.Build("old_well", new(cell.X + 1, cell.Y + 1), Constants.noPlayer);
            // The columns start at 0, 5, 10, 15 and 20, so even and odd alternate and the well
            // goes to me, enemy, me, enemy, me. This needs an odd lane width; with an even one,
            // all would be mine.
            return () => field.Build("archer", new(cell.X + 2, cell.Y + 1), cell.X % 2 == 0 ? me : enemy);
        });
        field.AddRow(cell =>
        {
            IEntity[] frozen = [field.Build("cannon", new(cell.X + 1, cell.Y + 1), enemy), field.Send("duck", new(cell.X + 2, cell.Y + 1), enemy)];
            var ice = battle.Get<CardService>().GetBuff("frozen");
            return () =>
            {
                foreach (var entity in frozen)
                {
                    // The buff is created within the action and not beforehand, so that it belongs
                    // to the column's moment. It is announced by the event for buffs that come
                    // from the server.
                    var buff = battle.Get<BuffFactory>().Create(ice, entity, null, 1, default);
                    battle.Get<EventDispatcher>().Trigger(new OnBuffFromServer(buff));
                }
            };
        });
        field.AddRow(cell =>
        {
            var tower = field.Build("mage", new(cell.X + 1, cell.Y + 1), enemy);
            return () => battle.Get<EntityService>().DestroyEntity(tower, null, false);
        });
        field.AddRow(cell =>
        {
            var castle = field.Build("nexus", new(cell.X + 1, cell.Y), me);
            var victim = castle.GetModuleComponent<IVictim>()!;
            return () =>
            {
                // The column start serves as the share of damage: 0, 5, 10 and 15 of 20 take
                // nothing, a quarter, half and three quarters of the health, and the last column
                // destroys the castle. The 20 is four lanes of 5, so it must change with the lane
                // width or the number of moments.
                if (cell.X == 20) battle.Get<EntityService>().DestroyEntity(castle, null, false);
                else victim.TakeDamage(null, victim.MaxHealth * cell.X / 20);
            };
        });
    }

    sealed class Field
    {
        /// <summary>
        /// How many seconds before the end a column acts, from left to right: with an end of 4, the
        /// actions start at 3.95, 3.85, 3.7, 3.5 and 3.2. Their number is also the number of
        /// columns.
        /// </summary>
        static readonly double[] moments = [.05, .15, .3, .5, .8];

        readonly int lane, depth;
        int rows;
        uint lastId = 1000;

        /// <summary>
        /// The number of rows fixes the height of the map, so AddRow may not be called more often
        /// than that. Row 0 of the map stays free, hence the + 1.
        /// </summary>
        public Field(Scenes scenes, int lane, int depth, int rows)
        {
            this.lane = lane;
            this.depth = depth;
            int width = moments.Length * lane, height = rows * depth + 1;
            // Comes before the container is read, as the game's scene belongs to the match that is
            // prepared next.
            scenes.Replace("game");
            Battle = TheGame.gameContainer!;
            PreparedMatch.Begin(Battle, new()
            {
                MapId = "lawn",
                Size = new(width, height, 0),
                Turf = new int[width * height],
                Entities = new int[width * height],
            });
            var camera = scenes.Active!.GetBelow<CombatCamera>().First();
            // Takes the direction that needs more room. A field of 25 by 26 gives 25 / 11 = 2.27
            // and 26 / 17 = 1.53, so the width decides.
            camera.Zoom = Math.Max(width / 11f, height / 17f);
            camera.Position = new(width / 2f, height / 2f);
        }

        public Scope Battle { get; }

        /// <param name="prepare">Puts all in its place and returns what then happens.</param>
        public void AddRow(Func<MapCell, Action> prepare)
        {
            // The callback runs at once for all five columns, and only the action it returns
            // waits. The cell is the column's corner: the third column of the second row, with
            // lane 4 and depth 3, starts at (8, 4).
            for (int i = 0; i < moments.Length; i++) Run(prepare(new(i * lane, rows * depth + 1)), end - moments[i]).Forget();
            rows++;
        }

        /// <summary>
        /// Sets an enemy wall to the right, one cell away for a radius below 10 and two otherwise.
        /// The attacker aims and turns right away, so the returned action only has to start the
        /// attack.
        /// </summary>
        public Action Attack(IEntity entity, MapCell cell)
        {
            var attacker = entity.GetModuleComponent<IAttacker>()!;
            var target = Build("brick_wall", new(cell.X + (attacker.AttackRadius < 10 ? 1 : 2), cell.Y), PreparedMatch.Enemy).GetModuleComponent<IVictim>();
            attacker.SetTarget(target);
            entity.LookAt(target!.Parent.Position);
            return () => attacker.StartAttack(target);
        }

        public IEntity Build(string card, MapCell cell, PlayerId owner, IEntity? feeder = null) =>
            Battle.Get<TowerFactory>().SpawnLocal(new(Battle.Get<CardService>().GetTower(new(card)), cell, owner)
            {
                // Build and Send draw from the same counter, so towers and units don't share an
                // id. The first one is 1001.
                EntityId = new(++lastId),
                ParentId = feeder?.EntityId ?? default,
                Level = 1,
                IsNexus = card == "nexus",
            }, isActive: true);

        public IEntity Send(string unit, MapCell cell, PlayerId owner)
        {
            var model = Battle.Get<CardService>().GetPawn(new(unit));
            lastId++;
            // Unlike a tower, a pawn takes a physical position instead of a cell, and is activated
            // by a call of its own.
            var pawn = Battle.Get<PawnFactory>()
                .SpawnLocal(new(model, new(lastId), Map.GlobalToPhysics(cell), owner) { Level = 1 });
            pawn.Activate();
            return pawn;
        }

        static async Task Run(Action act, double after)
        {
            // Scaled time follows the game's clock, so the actions keep step with the battle if it
            // runs slower or faster.
            await Wait.Seconds(after, Timing.Scaled);
            act();
        }
    }
}
