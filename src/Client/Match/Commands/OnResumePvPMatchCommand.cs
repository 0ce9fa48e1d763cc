/*
 * Describes a match to return to: its key and number, the map, the server that fights it and the
 * opponent.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.match.resume")]
public sealed class OnResumePvPMatchCommand : IData
{
    [DataName("data")] public ResumeData data = new();

    public sealed class ResumeData : IData
    {
        [DataName("match_key")] public string matchKey = "";
        [DataName("map_id")] public string mapId = "";
        [DataName("backend")] public OnMatchCreatedCommand.Backend backend = new();
        /// <summary>The number of the match.</summary>
        [DataName("key")] public long key;
        [DataName("opponent")] public Opponent opponent = new();
    }

    public sealed class Opponent : IData
    {
        /// <summary>
        /// A null is stored as an empty text, so readers need no null check.
        /// </summary>
        [DataName("nickname")] public string nickname { get; set => field = value ?? ""; } = "";
        /// <summary>
        /// Stays -1 when no rating is sent, which keeps that apart from a rating of 0.
        /// </summary>
        [DataName("rating")] public int rating = -1;
        [DataName("id")] public PlayerId id;
        [DataName("is_bot")] public bool isBot;
    }
}
