/*
 * Carries the result of a search for an opponent: the number of the match, the members of the team
 * and the ids of bots.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.find.enemy")]
public sealed class OnFindEnemyCommand : IData
{
    [DataName("data")] public FoundData data = new();

    /// <summary>
    /// False for a null list as well as for an empty one.
    /// </summary>
    public bool HasBot => data.bots is { Length: > 0 };

    public sealed class FoundData : IData
    {
        /// <summary>The number of the match.</summary>
        [DataName("key")] public long key;
        [DataName("team")] public TeamMember[] team = [];
        [DataName("bots")] public PlayerId[] bots = [];
    }

    public sealed class TeamMember : IData
    {
        /// <summary>
        /// A null is stored as an empty text, so readers never get null here.
        /// </summary>
        [DataName("nickname")] public string nickname { get; set => field = value ?? ""; } = "";
        [DataName("rating")] public int rating = -1;
        [DataName("user_id")] public PlayerId userId;
    }
}
