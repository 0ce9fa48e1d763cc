using Halden.Data;
using Halden.Match.Commands;

namespace Server.Matches;

/// <summary>What a match is about, before it is fought.</summary>
/// <param name="Number">Known to everybody, unlike the key, which lets its players in.</param>
sealed record MatchPlan(long Number, string Key, string MapId, GameModeEnum Mode)
{
    /// <summary>Practice and friendly matches change nothing.</summary>
    public bool IsRated => Mode == GameModeEnum.Default;

    /// <summary>Where its players connect to.</summary>
    public OnMatchCreatedCommand.Backend Backend(string host) => new() { host = host, id = $"lobby-{Number}" };
}
