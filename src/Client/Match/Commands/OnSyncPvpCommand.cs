using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>A match that the player has not finished; without data there is none.</summary>
[CommandData("xclient.sync_match")]
public sealed class OnSyncPvpCommand : IData
{
    [DataName("data")] public UnfinishedMatch? data;

    public sealed class UnfinishedMatch : IData
    {
        [DataName("created_at")] public long createdAt;
        [DataName("match_key")] public string matchKey = "";
    }
}
