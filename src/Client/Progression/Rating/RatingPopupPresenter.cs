/*
 * Feeds the leaderboard popup: it picks the league shown first, passes the last season's top
 * players to the view and answers the view's two events while it is shown. A league choice comes
 * back as an id, is looked up and returned to the view as a model; a tapped player opens the
 * profile window. OnShow and OnHide pair the subscriptions.
 */
using Engine;
using Halden.App;
using Halden.Data.Profile;
using Halden.InGameEvents;
using Halden.Progression.Leagues;
using Halden.Progression.Profile;
using Halden.Ui;
using Quillfen.Stratum.Logging;

namespace Halden.Progression.Rating;

/// <summary>The best players of a league; at first of the player's own.</summary>
public sealed class RatingPopupPresenter : BasePresenter<RatingPopupView>, IDefaultBindGlobal
{
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly ProfilePresenter profilePresenter = null!;
    [ZInject] readonly UserController userController = null!;

    public override UILayerEnum Layer => UILayerEnum.Windows;
    public override UIFlags Flags => UIFlags.Animation;
    protected override string Key => settings.ratingPopup;

    public void OnLeagueSelected(string leagueId)
    {
        if (FindLeague(leagueId) is { } league) view!.ApplyLeague(league, GetDisposeToken());
    }

    public void OnUserClick(UserProfileModel user) => profilePresenter.LoadAndShowWindow(user, GetDisposeToken()).Forget();

    protected override void OnShow()
    {
        view!.onLeagueSelected += OnLeagueSelected;
        view.onUserClick += OnUserClick;
        // An unknown id ends the setup here, after the subscriptions, so OnHide still has both to
        // remove.
        if (FindLeague(GetOwnLeagueId()) is not { } league) return;
        // A league without a leaderboard gives way to the first that has one, or stays if none
        // does.
        if (!league.IsLeaderBoard) league = leagueService.GetAllLeagues().FirstOrDefault(other => other.IsLeaderBoard) ?? league;
        view.ApplyLeague(league, GetDisposeToken());
        view.ApplyLastTopUsers([.. inGameEventsController.LastTopLeagueUsers], GetDisposeToken()).Forget();
    }

    protected override void OnHide()
    {
        view!.onLeagueSelected -= OnLeagueSelected;
        view.onUserClick -= OnUserClick;
    }

    string GetOwnLeagueId()
    {
        // A player without a league gets a random one; with no leagues at all the id is empty.
        if (userController.LeagueId is { Length: > 0 } id) return id;
        EngineConsole.LogWarning("User not in league!");
        return leagueService.GetAllLeagues().RandomValue()?.Id ?? "";
    }

    LeagueModel? FindLeague(string id)
    {
        var league = leagueService.GetLeague(id);
        if (league == null) EngineConsole.LogError($"League not found: {id}");
        return league;
    }
}
