using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>Everything that a client needs to build the battlefield, sent once after it connected.</summary>
[CommandData("xclient.match.start")]
public sealed class OnMatchStartCommand : IData
{
    [DataName("seed")] public int seed;
    [DataName("deck")] public CardId[] deck = [];
    /// <summary>The towers of a fresh match.</summary>
    [DataName("entities")] public EntityInfo[] entities = [];
    /// <summary>Only in a resumed match.</summary>
    [DataName("saved_match")] public SavedMatchData? savedMatchData;
    /// <summary>Faction 1, then faction 2.</summary>
    [DataName("opponents")] public OpponentInfo[] opponents = [];
    [DataName("mana")] public int mana;
    /// <summary>The server's clock, on which the spawners' times stand.</summary>
    [DataName("match_time")] public double matchTimeStamp;
    [DataName("in_game_time")] public double inGameTime;
    [DataName("routes")] public RouteForEntity[] routes = [];
}

public sealed class OpponentInfo : IData
{
    [DataName("id")] public PlayerId id;
}
