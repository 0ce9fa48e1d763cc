using Engine;
using Halden.Data;

namespace Halden.Match;

/// <summary>The match that is played, or about to be.</summary>
public sealed class GameService : IDefaultBindGlobal
{
    public GameModeEnum GameMode { get; private set; }
    public GameModel? CurrentGame { get; set; }
    public bool IsValidGame => CurrentGame?.IsValid == true;

    public void SetGameMode(GameModeEnum gameMode) => GameMode = gameMode;
}
