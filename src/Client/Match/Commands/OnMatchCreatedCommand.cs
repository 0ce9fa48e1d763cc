/*
 * Announces a created match with its key, its map and its server. The command that starts a
 * mission reuses MatchData, and those for practice and resumed matches reuse Backend, so a data
 * name changed here changes their messages too.
 */
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.match.create")]
public sealed class OnMatchCreatedCommand : IData
{
    [DataName("data")] public MatchData data = new();

    public sealed class MatchData : IData
    {
        [DataName("match_key")] public string matchKey = "";
        [DataName("map_id")] public string mapId = "";
        [DataName("backend")] public Backend backend = new();
    }

    /// <summary>The server that fights the match.</summary>
    public sealed class Backend : IData
    {
        [DataName("host")] public string host = "";
        [DataName("id")] public string id = "";
    }
}
