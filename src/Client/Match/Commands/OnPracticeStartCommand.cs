/*
 * Announces a practice match with its server, map, key and deck. The server is described in the
 * same form as for a created match.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.practice.create")]
public sealed class OnPracticeStartCommand : IData
{
    [DataName("data")] public PracticeData data = new();

    public sealed class PracticeData : IData
    {
        [DataName("backend")] public OnMatchCreatedCommand.Backend backend = new();
        [DataName("map_id")] public string mapId = "";
        [DataName("match_key")] public string matchKey = "";
        [DataName("deck")] public CardId[] deck = [];
    }
}
