using Engine;
using Halden.Common;
using Halden.Data;

namespace Halden.Match;

/// <summary>The match that is played, or about to be.</summary>
public sealed class GameService : IDefaultBindGlobal
{
    PlayerModel[] players = [];

    public GameModeEnum GameMode { get; private set; }

    public GameModel? CurrentGame
    {
        get;
        set
        {
            field = value;
            players = value?.PlayerIds.Select(id => new PlayerModel(id)).ToArray() ?? [];
        }
    }

    public bool IsValidGame => CurrentGame?.IsValid == true;
    public bool IsFogEnabled => CurrentGame!.HasFoG;
    public PlayerId PlayerId => CurrentGame!.PlayerId;
    public PlayerId EnemyId => CurrentGame!.EnemyId;

    public PlayerModel GetPlayer(PlayerId playerId) => Array.Find(players, player => player.PlayerId == playerId) ?? throw new ArgumentException($"Player {playerId} not found");

    public void SetGameMode(GameModeEnum gameMode) => GameMode = gameMode;
}
