/*
 * Answers a request for a league's table by numbering its members in the order in which
 * PlayerStore returns them.
 */
using Halden.Progression.Leagues;
using Server.Host;
using Server.Players;

namespace Server.Progression;

/// <summary>The best of a league, and the asker with his true place. Nobody is invented.</summary>
sealed class Leaderboard(Leagues leagues, PlayerStore players)
{
    const int listed = 100;

    [Answers]
    void Show(GetLeaderBoardCommand command, Client client)
    {
        var members = leagues.RangeOf(command.leagueId) is var (from, below) ? players.FindByRating(from, below) : [];
        // Places are numbered before the cut at 100, so an asker at place 250 gets rows 1 to 100
        // and his own as 250.
        var rows = members
            .Where(player => player.HasPlayed || player.Id == client.Player)
            .Select((player, index) => new OnLeaderBoardCommand.UserLeagueData { userId = player.Id, position = index + 1 })
            .Where(row => row.position <= listed || row.userId == client.Player);
        client.Send(new OnLeaderBoardCommand { leagueId = command.leagueId, users = [.. rows] });
    }
}
