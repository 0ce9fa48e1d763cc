/*
 * Fills a server with rated players, asks for one league's table and checks who is listed, in
 * which order and with which positions. The time matters, since the top league exists during a
 * season and its players fall to the one below in the pause.
 */
using Halden.Progression.Leagues;
using Server.Players;

namespace Tests;

public sealed class LeaderboardTests
{
    const string season = "2026-01-01T12:00Z", rest = "2026-01-04T12:00Z";

    [Theory]
    [InlineData(season, "paper", "3 2 4 1")]
    [InlineData(season, "cork", "6")]
    [InlineData(season, "felt", "")]
    [InlineData(season, "nowhere", "")]
    [InlineData(season, "comet", "7")]
    [InlineData(season, "clockmaker", "8")]
    [InlineData(rest, "comet", "8 7")]
    [InlineData(rest, "clockmaker", "")]
    public void A_league_lists_those_who_have_played_and_the_asker_by_rating_wins_and_age(string time, string league, string expected)
    {
        using var server = new ServerAlone(time);
        var asker = server.LogIn(1);
        (long Id, int Rating, int Wins)[] others = [(2, 99, 4), (3, 99, 5), (4, 99, 4), (5, 50, 0), (6, 100, 1), (7, 3300, 1), (8, 4000, 1)];
        // In paper, 3 leads with five wins; 2 and 4 are equal, so the earlier comes first. Player
        // 5 has no wins and is left out, while the asker is listed even without any.
        foreach (var (id, rating, wins) in others) server.Get<PlayerStore>().Rate(id, rating, wins);

        asker.Ask(new GetLeaderBoardCommand { leagueId = league });

        var reply = Assert.Single(asker.HeardOf<OnLeaderBoardCommand>());
        Assert.Equal(league, reply.leagueId);
        Assert.Equal(expected, string.Join(' ', reply.users!.Select(user => user.userId)));
        Assert.Equal(Enumerable.Range(1, reply.users!.Length), reply.users.Select(user => user.position));
    }
}
