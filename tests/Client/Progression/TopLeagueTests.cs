/*
 * Follows the top league through the end of a season, its rest and the next start, by moving the
 * game's calendar. One player's popups, road and leaderboard are checked for someone who is
 * present, returning or new to the league. A last test lets two joined players fight real matches
 * to see how ratings are cut and then held.
 */
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Shops.Offers;
using Server.Progression;

namespace Tests;

/// <summary>The headless game begins 76 hours before the end of a season, which then rests for 24.</summary>
public sealed class TopLeagueTests : IDisposable
{
    /// <summary>
    /// From the start, 77 hours lead one hour into the rest and 24 more lead one hour into the next
    /// season. The second step is meant to follow the first.
    /// </summary>
    static readonly TimeSpan toRest = TimeSpan.FromHours(77), toNextSeason = TimeSpan.FromHours(24);
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("season");

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void A_top_player_who_is_here_sees_the_season_end_and_begin()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.Reach(4101);
        // Reach sets a rating without a match, so one is counted for the season by hand.
        game.Server!.Get<Seasons>().CountMatch(game.Self());
        game.Get<QvCommandServer>().SendCommandAndForget<ForceSyncOffersCommand>();
        game.Run(1);
        game.TakeAllRewards();

        game.OpenRoad();
        game.MoveCalendar(toRest);
        Assert.True(game.Has("inactiveContainer"));
        // The expected ratings here and in the last test fit a cut that halves what lies above
        // 3300: 4101 has 801 too many, keeps 400 and becomes 3700. Five characters of the timer
        // are compared, which leaves the last digit of the minutes free.
        Assert.Equal(("3 700", "22h 5"), (game.Read("inactiveContainer/ratingLabel"), game.Read("inactiveContainer/timerLabel")[..5]));
        game.TakeAllRewards();
        Assert.False(game.Has("PvpRoadView"));
        Assert.Equal("comet", game.Get<UserController>().LeagueId);
        game.AssertMirrorsServer();

        game.OpenLeaderboard();
        Assert.Equal(game.Get<UserController>().Nickname, game.Read("lastTopLeagueContainer/text"));
        Assert.StartsWith("Next season in 22h", game.Read("leagueTimerLabel"));
        game.Click("chooseLeagueButton");
        Assert.False(game.Has("chooseLeaguesContent/league_comet"));

        game.MoveCalendar(toNextSeason);
        Assert.True(game.Has("activeContainer"));
        game.PressEscape();
        // The season began with the leaderboard still open, yet one Escape must leave none of
        // these windows behind.
        Assert.False(game.Has("RatingPopupView") || game.Has("TopLeagueChangeEventPopupView") || game.Has("RewardsView"));
    }

    [Fact]
    public void The_popup_needs_no_prize_and_no_other_window_to_open()
    {
        using var game = SignedIn.EnterMenu(folder);
        void ComeHomeWith(int rating)
        {
            game.Reach(rating);
            game.Get<QvCommandServer>().SendCommandAndForget<ForceSyncOffersCommand>();
            game.Run(1);
        }
        ComeHomeWith(3290);
        game.TakeAllRewards();

        // The step from 3290 to 3320 crosses into the top league, and that alone opens the popup.
        // No match is counted, so the later one must open without a prize.
        ComeHomeWith(3320);
        Assert.True(game.Has("activeContainer"));
        game.TakeAllRewards();

        game.MoveCalendar(toRest);
        Assert.True(game.Has("inactiveContainer"));
    }

    [Fact]
    public void A_top_player_who_was_away_is_told_at_home_and_others_are_not()
    {
        using var game = SignedIn.EnterMenu(folder);
        game.MoveCalendar(toRest);
        Assert.False(game.Has("TopLeagueChangeEventPopupView"));
        // The player enters the top ratings only after the season has ended, so the popup has to
        // come when the client returns.
        game.Reach(3400);
        game.KillClient();
        game.Run(6);
        Assert.True(game.Has("inactiveContainer"));
        game.TakeAllRewards();
        game.AssertMirrorsServer();
    }

    [Fact]
    public void The_cut_holds_through_the_rest_and_the_next_matches()
    {
        using var game = SignedIn.Enter(folder.FullName, 1001);
        MatchPlayer winner = new(game.Join(2001), 2001, game.Run), loser = new(game.Join(2002), 2002, game.Run);
        game.Players().Rate(winner.Id, 4100);
        game.Players().Rate(loser.Id, 4100);
        (int, int) Ratings() => (game.Players().Get(winner.Id).Rating, game.Players().Get(loser.Id).Rating);
        void Fight()
        {
            MatchPlayer[] both = [winner, loser];
            // Each stage is finished for both players before the next, since neither can be
            // matched or get ready alone.
            foreach (var player in both) player.Find();
            foreach (var player in both) player.Follow();
            foreach (var player in both) player.GetReady(player.Last<OnMatchCreatedCommand>().data.matchKey);
            loser.GiveUp();
            game.Run(4);
            winner.GiveUp();
            game.Run(1);
        }

        Fight();
        Assert.Equal((4130, 4070), Ratings());
        game.MoveCalendar(toRest);
        Assert.Equal([winner.Id, loser.Id], game.Get<InGameEventsController>().LastTopLeagueUsers.Select(id => id.Value));
        Fight();
        // These are exactly the halved values of 4130 and 4070, so the match during the rest moved
        // neither rating.
        Assert.Equal((3715, 3685), Ratings());
        game.MoveCalendar(toNextSeason);
        Fight();
        Fight();
        // Two wins in the new season add 58 to the winner, while the loser stays at the 3685 left
        // by the cut.
        Assert.Equal((3773, 3685), Ratings());
    }
}
