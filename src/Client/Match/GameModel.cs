using Halden.Combat.Maps;
using Halden.Common;

namespace Halden.Match;

/// <summary>One match.</summary>
public sealed class GameModel
{
    public PlayerId PlayerId { get; init; }
    /// <summary>The local player comes first.</summary>
    public PlayerId[] PlayerIds { get; init; } = [];
    public PlayerId EnemyId => PlayerIds.FirstOrDefault(id => id != PlayerId);
    public LevelModel? Level { get; set; }
    /// <summary>The combat server has taken it, and it has not ended.</summary>
    public bool IsValid { get; set; }
    /// <summary>The map is hidden until it is explored.</summary>
    public bool HasFoG { get; set; }
    /// <summary>Mana is used and shown.</summary>
    public bool HasMana { get; set; } = true;
}
