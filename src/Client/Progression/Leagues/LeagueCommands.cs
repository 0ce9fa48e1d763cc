/*
 * Defines the leaderboard request, its reply and the notice of a changed league. LeagueService
 * sends the request and waits for the reply as a separate command.
 */
using Halden.Common;
using Halden.Net;
using Quillfen.Stratum.Data;

namespace Halden.Progression.Leagues;

[CommandData(BackEnum.UserInfo, "xserver.get_leaderboard")]
public sealed class GetLeaderBoardCommand : IData
{
    [DataName("league")] public string leagueId = "";
}

[CommandData("xclient.leaderboard")]
public sealed class OnLeaderBoardCommand : IData
{
    /// <summary>
    /// Tells LeagueService which waiting request this reply answers.
    /// </summary>
    [DataName("data/league")] public string leagueId = "";
    /// <summary>
    /// Null when the reply brings no list, which LeagueService turns into an exception.
    /// </summary>
    [DataName("data/users")] public UserLeagueData[]? users;

    public sealed class UserLeagueData : IData
    {
        [DataName("user_id")] public PlayerId userId;
        [DataName("position")] public int position;
    }
}

[CommandData("xclient.sync.change_league")]
public sealed class OnLeagueChangedCommand : IData
{
    [DataName("new_league")] public string newLeagueId = "";
    [DataName("old_league")] public string oldLeagueId = "";
}
