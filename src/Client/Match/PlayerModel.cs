using Halden.Common;

namespace Halden.Match;

/// <summary>One participant of the match.</summary>
public sealed class PlayerModel(PlayerId playerId)
{
    public PlayerId PlayerId => playerId;
    /// <summary>How many units he may field; -1 is no limit.</summary>
    public int MobCapacity { get; set; } = -1;
}
