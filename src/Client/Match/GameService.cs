using Engine;
using Halden.Common;
using Halden.Data;

namespace Halden.Match;

/// <summary>The match that is played, or about to be.</summary>
public sealed class GameService : IDefaultBindGlobal
{
    public GameModeEnum GameMode { get; private set; }
    public GameModel? CurrentGame { get; set; }
    public bool IsValidGame => CurrentGame?.IsValid == true;
    public bool IsFogEnabled => CurrentGame!.HasFoG;
    public PlayerId PlayerId => CurrentGame!.PlayerId;
    public PlayerId EnemyId => CurrentGame!.EnemyId;

    public void SetGameMode(GameModeEnum gameMode) => GameMode = gameMode;
}
