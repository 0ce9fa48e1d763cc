/*
 * Shows the trophy road, the leaderboard, profiles and the top league at chosen ratings.
 * SampleStanding first writes ratings and rivals to the server or sends the client a season, and
 * then the windows are opened, so that they load with this data. Road, OpenLeaderboard and
 * EnterTopLeague hold the steps that several exhibits share; the exhibits differ mainly in the
 * numbers they pass.
 */
using Engine;
using Halden.Data.Profile;
using Halden.Net;
using Halden.Progression.Leagues;
using Halden.Progression.Profile;
using Halden.Progression.Rating;
using Halden.Progression.TopLeague;
using Halden.Progression.TrophyRoad;
using Halden.Ui.Main;

namespace Gallery.Progression;

static class ProgressionExhibits
{
    /// <summary>
    /// Opens the road without a SampleStanding, for a player just as he entered the game.
    /// </summary>
    [Exhibit("road_start")]
    static Task RoadStart(PvpRoadPresenter road) => road.LoadAndShowWindow(default);

    [Exhibit("road_league")]
    static Task RoadLeague(Scope scope) => Road(scope, 250, 250, claimedUpTo: 250);

    /// <summary>
    /// The rating has fallen from a best of 590 to 545, and steps are claimed only up to 490, so
    /// any step above that and up to 590 is reached but not taken.
    /// </summary>
    [Exhibit("road_middle", typeof(PvpRoadView))]
    static Task RoadMiddle(Scope scope) => Road(scope, 545, 590, claimedUpTo: 490);

    [Exhibit("road_top")]
    static Task RoadTop(Scope scope) => Road(scope, 4120, 4120, claimedUpTo: 4120);

    /// <summary>
    /// Steps between 3100 and the best of 3540 are left unclaimed, and the season is at rest.
    /// </summary>
    [Exhibit("road_top_resting")]
    static Task RoadResting(Scope scope) => Road(scope, 3420, 3540, claimedUpTo: 3100, isSeason: false);

    [Exhibit("leaderboard", typeof(RatingPopupView))]
    static async Task Leaderboard(Scope scope)
    {
        var standing = new SampleStanding(scope);
        // Rivals go down from 3969 to 3360 in steps of 21.
        for (int rival = 1; rival <= 30; rival++) standing.AddPlayer(rival, 3990 - rival * 21);
        // With 3915 the player stands fourth, between rival 3 with 3927 and rival 4 with 3906.
        // Changing either formula moves his row.
        standing.AddPlayer(standing.Self, 3915);
        standing.SetSeason(isActive: true, 4, 1, 3);
        await OpenLeaderboard(scope);
        // The league is chosen on the open window, as a player would do it.
        scope.Get<RatingPopupPresenter>().OnLeagueSelected("comet");
    }

    [Exhibit("leaderboard_alone")]
    static Task LeaderboardAlone(Scope scope)
    {
        // The record under which the server knows the sample player would be a second row, so it goes to another league.
        var standing = new SampleStanding(scope);
        standing.AddPlayer(1001, 260);
        standing.AddPlayer(standing.Self, 0);
        return OpenLeaderboard(scope);
    }

    [Exhibit("leaderboard_empty")]
    static async Task LeaderboardEmpty(Scope scope, RatingPopupPresenter presenter)
    {
        await OpenLeaderboard(scope);
        // No player is added for this exhibit, and the league is switched once the window is open.
        presenter.OnLeagueSelected("brass");
    }

    [Exhibit("leaderboard_leagues")]
    static async Task Leagues(Scope scope, RatingPopupPresenter presenter)
    {
        await OpenLeaderboard(scope);
        presenter.GetView()!.Object.Get<RatingPopupView>()!.OnChooseLeagueClick();
    }

    [Exhibit("profile_own", typeof(ProfileView))]
    static async Task OwnProfile(Scope scope, MainPresenter main, ProfilePresenter profile, UserController user)
    {
        // Without games played, the record has empty decks and no wins.
        new SampleStanding(scope).AddPlayer(user.UserId, 0, hasPlayed: false);
        await main.LoadAndShowWindow(default);
        await profile.LoadAndShowWindow(user.GetSelfProfileModel(), default);
    }

    [Exhibit("profile_other")]
    static async Task OtherProfile(Scope scope, MainPresenter main, ProfilePresenter profile, UserController user)
    {
        // Player 4 must be on the server before GetUserInfo asks for him below; the result is
        // taken to be there.
        new SampleStanding(scope).AddPlayer(4, 1486);
        await main.LoadAndShowWindow(default);
        await profile.LoadAndShowWindow((await user.GetUserInfo(4, default))!, default);
    }

    [Exhibit("top_league_active", typeof(TopLeagueChangeEventPopupView))]
    static Task SeasonBegins(Scope scope) => EnterTopLeague(scope, isSeason: true);

    [Exhibit("top_league_waiting")]
    static Task SeasonRests(Scope scope) => EnterTopLeague(scope, isSeason: false);

    static async Task Road(Scope scope, int rating, int best, int claimedUpTo, bool isSeason = true)
    {
        var standing = new SampleStanding(scope);
        // Reach waits until the client has the new best rating, so the season and the window come
        // after the data they are shown with.
        await standing.Reach(rating, best, claimedUpTo);
        standing.SetSeason(isSeason);
        await scope.Get<PvpRoadPresenter>().LoadAndShowWindow(default);
    }

    static async Task OpenLeaderboard(Scope scope)
    {
        await scope.Get<MainPresenter>().LoadAndShowWindow(default);
        await scope.Get<RatingPopupPresenter>().LoadAndShowWindow(default);
    }

    static async Task EnterTopLeague(Scope scope, bool isSeason)
    {
        var standing = new SampleStanding(scope);
        // Claimed up to the best rating, so no reached step is left to take.
        await standing.Reach(3420, 3540, claimedUpTo: 3540);
        standing.SetSeason(isSeason);
        // The change of league is sent before the main window opens, so it is already known when
        // that window loads.
        scope.Get<QvCommandServer>().SimulateCommand(new OnLeagueChangedCommand { oldLeagueId = "moonstone", newLeagueId = "comet" });
        await scope.Get<MainPresenter>().LoadAndShowWindow(default);
    }
}
