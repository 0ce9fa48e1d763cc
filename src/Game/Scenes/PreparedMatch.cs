using Engine;
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Data;
using Halden.Match;
using Quillfen.Stratum.Events;

namespace Game.Scenes;

/// <summary>A match that nobody had to find: for prepared scenes, tests and measures.</summary>
public static class PreparedMatch
{
    public static readonly PlayerId Player = 2, Enemy = Constants.enemy;

    /// <param name="battle">The scope of the battle's scene.</param>
    /// <param name="deck">The player's deck. He holds its first cards.</param>
    public static void Begin(Scope battle, MapData map, params CardId[] deck)
    {
        var level = new LevelModel(new(map.MapId));
        level.Map.CreateMap(battle.Get<MapTemplateFactory>(), map).GetAwaiter().GetResult();
        var game = new GameModel { PlayerId = Player, PlayerIds = [Player, Enemy], Level = level, CustomPlayerDeck = deck };
        battle.Get<GameService>().SetGameMode(GameModeEnum.Practice);
        battle.Get<GameService>().SetGameInfo(game);
        battle.Get<MapController>().Reinitialize(game.PlayerIds, level.Map.Bounds);
        battle.Get<EventDispatcher>().Trigger(new OnGameInit(level, Player, game.PlayerIds));
        battle.Get<EventDispatcher>().Trigger(new OnGameInitialized(level, Player, game.PlayerIds));
        game.IsValid = true;
    }
}
