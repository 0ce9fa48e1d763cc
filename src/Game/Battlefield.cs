/*
 * Runs a fight between two bots in this process and shows it on the client. Created adds the
 * installer and the camera and starts Begin, which loads the data, builds the fight, announces the
 * game, spawns the towers and only then hands the fight to Tick. From there on Tick steps the
 * fight along with the scaled clock and gives BattleNews what the watched side's view has
 * gathered.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Biomes;
using Halden.Combat.Maps;
using Halden.Combat.Models;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Settings;
using Halden.Data.Sync;
using Halden.Match;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Server.Combat;
using Server.Combat.Bot;

namespace Game;

/// <summary>
/// A fight without players, to look at the battlefield: two opponents of the server play in this process, and the client
/// shows it from the lower end.
/// </summary>
[Template("scenes/battlefield")]
public sealed class Battlefield : Component, ITickable
{
    static readonly PlayerId player = 2;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly Scope project = null!;

    /// <summary>
    /// Null until Begin has done everything else. Tick relies on that: once this is set, view, news
    /// and begun are set too.
    /// </summary>
    Battle? battle;
    View view = null!;
    BattleNews news = null!;
    /// <summary>
    /// The scaled clock's reading when the fight was handed over, so that loading time does not
    /// count as fighting time.
    /// </summary>
    double begun;

    protected override void Created()
    {
        Object.Add(new GameInstaller());
        Object.Add(View(11, 17).Object);
        Begin().Forget();
    }

    public void Tick()
    {
        // Begin is not awaited, so frames pass while it still loads.
        if (battle == null) return;
        while (battle.Now < clock.Scaled - begun && battle.Result == null) battle.Step();
        // Taken after the result as well, so the last messages still reach the field.
        foreach (var message in view.Take()) news.Tell(message);
    }

    async Task Begin()
    {
        // Awaited before the services load, so they find the static files in place.
        await project.Get<StaticFileController>().LoadFrom("server", Object.Life);
        await Task.WhenAll(project.Get<IEnumerable<IService>>().Select(service => service.LoadService(Object.Life)));

        var content = new BattleContent(new DataParser(), name => Assets.Text($"data/{name}")!);
        var cards = content.Cards.Select(card => card.Id).ToArray();
        var settings = new MatchSettingsData { matchDuration = 170, startDelay = 0, startMana = 10, maxMana = 10 };
        // One side gets the first 16 cards, the other the last 16. With 20 cards they would share
        // 12; with fewer than 16 the ranges throw.
        var fight = new Battle(content, "brook", settings, Environment.TickCount, new(player, cards[..16], 3, _ => 3), new(Constants.enemy, cards[^16..], 3, _ => 3));
        foreach (var side in fight.Sides) fight.Join(side, Strength.Master);
        view = fight.Watch(fight.Sides[0]);

        var scope = TheGame.gameContainer!;
        var level = new LevelModel(new("brook"));
        level.Map.CreateMap(scope, content.Map("brook"));
        var game = new GameModel { PlayerId = player, PlayerIds = [player, Constants.enemy], Level = level };
        gameService.SetGameMode(GameModeEnum.DebugRoom);
        gameService.SetGameInfo(game);
        scope.Get<MapController>().Reinitialize(game.PlayerIds, level.Map.Bounds);
        eventDispatcher.Trigger(new OnGameInit(level, player, game.PlayerIds));
        eventDispatcher.Trigger(new OnGameInitialized(level, player, game.PlayerIds));
        // Set after the map, the controller and both events, so that whoever sees a valid game
        // finds these done.
        game.IsValid = true;

        news = new(scope);
        var towers = scope.Get<TowerFactory>();
        // Spawns the same towers as BattleNews.TellBeginning, but all of them active, whatever the
        // tower's own IsActive says.
        foreach (var tower in fight.Sides.SelectMany(side => side.Towers).Concat(fight.NeutralTowers))
            towers.SpawnLocal(new(scope.Get<CardService>().GetTower(new(tower.Kind.Id)), Map.GetPosition(view.Anchor(tower.Cells[0], tower.Kind.Size)), tower.PlayerId)
            {
                EntityId = tower.EntityId, Level = tower.Kind.Level, IsNexus = tower.Kind.IsCastle,
            }, isActive: true);
        (battle, begun) = (fight, clock.Scaled);
    }

    /// <summary>The whole field in a high window, with room for the interface above and below.</summary>
    static Camera View(int width, int depth)
    {
        var camera = new Camera { Size = 10.15f, Background = Palette.Meadow.Color };
        camera.Object.Pose.LocalRotation = Quaternion.CreateFromYawPitchRoll(0, float.DegreesToRadians(52), 0);
        // For 11 by 17 this gives x = 5.5, the middle of the width, and z = 7.8, a little short of
        // the middle of the depth.
        camera.Object.Pose.LocalPosition = new(width / 2f, 0, depth / 2f - .7f);
        return camera;
    }
}
