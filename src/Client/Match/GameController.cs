using Engine;
using Halden.Common;

namespace Halden.Match;

/// <summary>Hosts one match in its scene.</summary>
public sealed class GameController
{
    [ZInject] readonly GameService gameService = null!;

    /// <summary>The clock of the match runs.</summary>
    public bool IsGameRunning { get; set; }

    public void SetMobCapacity(PlayerId playerId, int amount) => gameService.GetPlayer(playerId).MobCapacity = amount;
}
