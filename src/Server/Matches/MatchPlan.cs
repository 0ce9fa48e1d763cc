using Halden.Data;
using Halden.Match.Commands;
using Server.Host;

namespace Server.Matches;

/// <summary>What a match is about, before it is fought.</summary>
/// <param name="Number">Known to everybody, unlike the keys of the seats.</param>
sealed record MatchPlan(long Number, string MapId, GameModeEnum Mode)
{
    public bool IsMission { get; init; }

    /// <summary>Practice and friendly matches change nothing, and a mission has a prize of its own.</summary>
    public bool IsRated => Mode == GameModeEnum.Default && !IsMission;

    /// <summary>A player who signs in anew is led back into it; any other match ends then.</summary>
    public bool IsResumable => IsRated;

    public string Back => $"lobby-{Number}";

    /// <summary>From now on the player is away, and what he is given waits until he comes home. The answer says where he connects to.</summary>
    public OnMatchCreatedCommand.Backend LeadAway(Client client)
    {
        client.IsAtHome = false;
        return new() { host = client.Session.Host, id = Back };
    }
}
