using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

[CommandData("xclient.match.finish")]
public sealed class OnMatchFinishCommand : IData
{
    [DataName("match_key")] public string matchKey = "";
    /// <summary>0 for a draw.</summary>
    [DataName("winner_id")] public PlayerId winnerId;
    [DataName("reason")] public string reason = "";
    [DataName("reason_code")] public int reasonCode;
    [DataName("in_game_time")] public float inGameTime;
    /// <summary>How much of a survival map has been seen.</summary>
    [DataName("unfogged_perc")] public int unfoggedPercent;
}
