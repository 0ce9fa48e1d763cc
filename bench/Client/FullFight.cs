/*
 * Measures a frame of a battle in which a steady amount happens. The base class enters a prepared
 * match, fills it with towers and pawns, and builds a frame that advances the time, lets some
 * entities fight and steps the app. A subclass gets this frame in its own Take and chooses between
 * time and bytes, and the limit to compare with. It may also override Open, which runs after the
 * filling, to add work to each frame, as MatchFrameTime does with its drawing.
 */
using Engine;
using Game.Scenes;
using Halden.App;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Paths;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match;
using Halden.Match.Battle;
using Halden.Match.Bubbles;
using Quillfen.Stratum.Events;
using SkiaSharp;
using Tests;

namespace Bench.Client;

/// <summary>
/// A frame of a full fight: 100 towers and 200 pawns, of which in every second each strikes and is hit once and a fifth are
/// sent another way. Peer: our limit.
/// </summary>
abstract class FullFight : IMeasure
{
    const int width = 20, depth = 30, towerCount = 100, pawnCount = 200, framesPerSecond = 30;

    readonly List<IEntity> entities = [];
    readonly Random random = new(7);

    public abstract string Name { get; }
    public abstract string Unit { get; }

    public (double, double?) Take(Watch watch)
    {
        var files = Directory.CreateTempSubdirectory("bench");
        var time = new FrameTime();
        using var app = new App(new Loop(time), new Clipboard(), new PlayerFolder(files.FullName), ProjectInstaller.Install);
        var battle = PreparedField.Enter(app, new()
        {
            MapId = "lawn",
            Size = new(width, depth, 0),
            Turf = new int[width * depth],
            Entities = new int[width * depth]
        });
        Fill(battle);
        var show = Open(app, battle);
        var figures = Take(watch, () =>
        {
            time.Now++;
            // The turn goes round from 0 to 29, so that each entity has its turn once in 30
            // frames, which is one second of FrameTime.
            Fight((int)time.Now % framesPerSecond);
            app.Frame();
            show?.Invoke();
        });
        files.Delete(recursive: true);
        return figures;
    }

    /// <returns>What belongs to a frame beside the fight itself.</returns>
    protected virtual Action? Open(App app, Scope battle) => null;
    protected abstract (double, double?) Take(Watch watch, Action frame);

    void Fill(Scope battle)
    {
        var cards = battle.Get<CardService>();
        TowerModel[] towers = [.. cards.GetCards().OfType<TowerModel>()];
        // Pawns are found through the towers that spawn them; OfType drops the nulls of towers
        // without a spawner.
        PawnModel[] pawns = [.. towers.Select(tower => tower.GetModule<ISpawner>()).OfType<ISpawner>().Select(spawner => cards.GetPawn(new(spawner.PawnId)))];
        uint id = 100_000;
        for (int i = 0; i < towerCount; i++)
        {
            // Ten towers in a row, 2 cells apart, and the rows 3 apart: tower 37 stands at (14,
            // 9), and the last at (18, 27), still inside the 20 x 30 map.
            var cell = new MapCell(i % 10 * 2, i / 10 * 3);
            var parameters = new TowerParameters(towers[i % towers.Length], cell, Owner(i)) { EntityId = new(++id), Level = 1 };
            entities.Add(battle.Get<TowerFactory>().SpawnLocal(parameters, isActive: true));
        }
        for (int i = 0; i < pawnCount; i++)
        {
            var unit = battle.Get<PawnFactory>().SpawnLocal(new(pawns[i % pawns.Length], new(++id), Somewhere(), Owner(i)) { Level = 1 });
            unit.Activate();
            entities.Add(unit);
        }
    }

    void Fight(int turn)
    {
        // With 300 entities, ten have their turn in a frame: for turn 4 these are 4, 34, 64 and so
        // on up to 274.
        for (int i = turn; i < entities.Count; i += framesPerSecond)
        {
            // As 7 and 300 share no factor, each entity is the target of exactly one other. An
            // even index leads to an odd one and the reverse, such as 50 to 51, and Owner goes by
            // the same parity, so the two are on different sides. Another number of entities could
            // break this.
            var target = entities[(i * 7 + 1) % entities.Count].GetModuleComponent<IVictim>();
            if (target == null) continue;
            entities[i].GetModuleComponent<IAttacker>()?.StartAttack(target);
            target.TakeDamage(entities[i], 1);
            // Filling up the health keeps the hits from wearing a target down in a long run, so
            // that the fight stays as full as it began.
            if (target.Health < 10) target.Health = target.MaxHealth;
            // Indexes of one turn differ by 30, so either all ten pass here or none: new ways are
            // given in turns 0, 5, 10 and so on, a fifth of the frames. Towers count among the
            // ten, and what has no IMovable is skipped.
            if (i % 5 != 0) continue;
            var start = Map.PhysicsWorldToCell(entities[i].Position);
            entities[i].GetModuleComponent<IMovable>()?.SetPath(new Path<PhysicsCell>([start, Somewhere(), Somewhere(), Somewhere()]));
        }
    }

    PhysicsCell Somewhere() => new(random.Next(width * 5), random.Next(depth * 5));
    static PlayerId Owner(int index) => index % 2 == 0 ? PreparedMatch.Player : PreparedMatch.Enemy;
}

sealed class BattleLogicTime : FullFight
{
    public override string Name => "battle.logic.time";
    public override string Unit => "ms";
    /// <summary>
    /// The watch gives nanoseconds, and the division makes them milliseconds.
    /// </summary>
    protected override (double, double?) Take(Watch watch, Action frame) => (watch.Time(frame) / 1e6, 2);
}

sealed class BattleLogicBytes : FullFight
{
    public override string Name => "battle.logic.bytes";
    public override string Unit => "bytes";
    protected override (double, double?) Take(Watch watch, Action frame) => (Watch.Bytes(frame, 1000), 1000);
}

/// <summary>With its window, the bars over all pieces and whatever the camera sees: all but the calls that draw.</summary>
sealed class MatchFrameTime : FullFight
{
    public override string Name => "match.frame.time";
    public override string Unit => "ms";
    protected override (double, double?) Take(Watch watch, Action frame) => (watch.Time(frame) / 1e6, 3);

    protected override Action Open(App app, Scope battle)
    {
        var canvas = new SKNoDrawCanvas(1080, 1920);
        var list = new MeshList();
        app.Screen.Resize(1080, 1920);
        var window = battle.Get<GamePresenter>();
        // Waits for the window here, so that its loading is over before it is shown and the frames
        // are measured.
        window.LoadWindow(default).GetAwaiter().GetResult();
        window.ShowWindow(true);
        var level = battle.Get<GameService>().CurrentGame!.Level!;
        battle.Get<EventDispatcher>().Trigger(new OnGameStarted(level, PreparedMatch.Player));
        app.Screen.Object.GetBelow<CombatBubblesHider>().Single().ForceShowBubbles();
        // The canvas and the list are made once and used again by each frame. The whole screen is
        // drawn each time, not just what has changed.
        return () =>
        {
            app.Screen.Draw(canvas, SKRect.Create(1080, 1920), overWorld: true);
            app.World.Collect(app.World.MainCamera!, list);
        };
    }
}
