using Halden.Combat.Maps;
using Halden.Common;

namespace Halden.Match;

/// <summary>One match, from the moment it is known until its results are left.</summary>
public sealed class GameModel
{
    public long GameId { get; init; }
    /// <summary>When the match was made; real time since the start of the program.</summary>
    public double MatchStartRealTime { get; init; }
    /// <summary>Seconds of countdown before the play.</summary>
    public float StartMatchDelay { get; init; }
    public PlayerId PlayerId { get; init; }
    /// <summary>The local player comes first.</summary>
    public PlayerId[] PlayerIds { get; init; } = [];
    public PlayerId EnemyId => PlayerIds.FirstOrDefault(id => id != PlayerId);
    /// <summary>Only in survival matches.</summary>
    public string RegionId { get; init; } = "";
    public string MapId { get; set; } = "";
    public bool IsGenerated { get; init; }
    public bool HasBot { get; init; }
    public bool IsPvPResume { get; init; }
    /// <summary>The battlefield is that of a match which was begun earlier.</summary>
    public bool IsSavedMatch { get; set; }

    /// <summary>What the server dealt.</summary>
    public CardId[] CustomPlayerDeck { get; set; } = [];
    public CardId CustomBonusCard { get; set; }
    public LevelModel? Level { get; set; }

    /// <summary>The player has joined the match on the combat server, and it has not ended.</summary>
    public bool IsValid { get; set; }
    /// <summary>The map is hidden until it is explored.</summary>
    public bool HasFoG { get; set; }
    public bool HasMana { get; set; } = true;
    public bool HasRating { get; set; } = true;
    public bool NoTimeLimit { get; set; }
    public bool OpponentDisconnected { get; set; }

    /// <summary>The key of the region's name.</summary>
    public string GetRegionName() => $"region_{RegionId}";
    /// <summary>The key of the map's name.</summary>
    public string GetMapName() => $"map_{MapId}";

    public override string ToString() => $"Game {GameId}, Player {PlayerId}, Enemy {EnemyId}, Map {MapId}, Generated {IsGenerated}";
}
