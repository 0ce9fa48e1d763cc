/*
 * Shows a league's players in a scrolling list, with a dropdown of other leagues and a row of last
 * season's best. ApplyLeague starts each switch: it cancels the former load, sets the header and
 * lets UpdateItems refill the rows from the pool. A league tapped in the dropdown does not switch
 * the view itself; it goes out through onLeagueSelected, and the subscriber answers with
 * ApplyLeague. ShowList derives from the row count what is visible, so it must run after the rows
 * change.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Guilds;
using Halden.InGameEvents;
using Halden.Progression.Leagues;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.Pools;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.Rating;

/// <summary>The leaderboard of one league, the choice of another, and the best of the last season.</summary>
[Template("rating_popup")]
public sealed class RatingPopupView : Popup, ITickable
{
    /// <summary>
    /// The frame is 8.5 rows high, and the slider shows from the fifth row on.
    /// </summary>
    const int rowsInSight = 8, rowsWithoutSlider = 4;
    const float rowHeight = 92, rowGap = 10, listInset = 14;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly InGameEventsController inGameEventsController = null!;
    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PlayerListItemViewPool itemViewPool = null!;
    [ZInject] readonly RatingPopupLeagueViewFactory leagueViewFactory = null!;
    [ZInject] readonly UserController userController = null!;
    readonly Image leagueIcon = new() { CatchesTaps = false }, topShadow = EndShadow(atTop: true), botShadow = EndShadow(atTop: false);
    readonly Text leagueNameLabel = Heading("", 46), leagueTimerLabel = Small("", Colors.Cream, 30);
    readonly Text noItemsContainer = Sentence("rating_empty", 38);
    readonly Stack leagueTimerContainer = Row(8), scrollContent = Column(rowGap), vacantPlaces = Column(rowGap);
    readonly Stack chooseLeaguesContainer = Layers(), lastTopLeagueContainer = Column(12);
    readonly Grid chooseLeaguesContent = Grid(2, 12, 12);
    readonly KitButton chooseLeagueButton = new(Tone.Blue, "rating_leagues", 36), closeButton = Close();
    readonly Button besideLeagues = new() { IsBackdrop = true };
    readonly BusySign itemsThrobber = new(140), lastTopLeagueThrobber = new(80);
    readonly RatingPopupRow[] lastTopLeaguePlayers = [new(1), new(2), new(3)];
    readonly ScrollView scrollRect;
    readonly ScrollBar scrollSlider;
    readonly List<PlayerListItemView> views = [];
    readonly List<RatingPopupLeagueView> currentLeagueViews = [];
    LeagueModel? currentLeague;
    /// <summary>
    /// Cancels the icon and list loads of the current league; replaced at each ApplyLeague.
    /// </summary>
    CancellationTokenSource? building;
    double lastUpdateTime;

    public RatingPopupView()
    {
        // Built here because a field initializer cannot read the other instance fields these two
        // need.
        scrollRect = new(scrollContent);
        scrollSlider = new(scrollRect);
    }

    public event Action<string>? onLeagueSelected;
    public event Action<UserProfileModel>? onUserClick;

    /// <summary>
    /// While the dropdown is open, escape goes to the button behind it, which closes only the
    /// dropdown; otherwise it closes the popup.
    /// </summary>
    public override Button? EscapeButton => chooseLeaguesContainer.Object.Active ? besideLeagues : closeButton;
    protected override float Width => 1000;

    /// <summary>The list comes later; one that is still on its way for another league is given up.</summary>
    public void ApplyLeague(LeagueModel model, CancellationToken token)
    {
        building?.Cancel();
        // Linked, so the caller's cancel reaches these loads, while the next ApplyLeague can
        // cancel them alone.
        building = CancellationTokenSource.CreateLinkedTokenSource(this.GetTokenWithDestroy(token));
        currentLeague = model;
        leagueTimerContainer.Object.Active = model.IsTopLeague;
        UpdateTimer();
        leagueNameLabel.Value = localizationService.LocalizedOrKey(model.Name);
        SetLeagueIcon(model.Icon, building.Token).Forget();
        UpdateItems(model.Id, building.Token).Forget();
    }

    public async Task SetLeagueIcon(string path, CancellationToken token) =>
        leagueIcon.Sprite = await Assetry.LoadAssetAsync<Sprite>(path, token);

    public async Task UpdateItems(string leagueId, CancellationToken token)
    {
        // Rows return to the pool before the first await, so the former league's players vanish at
        // once and ShowList sees a count of zero.
        foreach (var row in views) itemViewPool.Despawn(row);
        views.Clear();
        ShowList(isLoading: true);
        var users = await leagueService.GetLeagueUsers(leagueId, token);
        var profiles = await userController.GetUserInfo([.. users.Select(user => user.UserId)], token);
        int ownIndex = -1;
        // Zip pairs by position: GetUserInfo must answer in the order of the ids, with null for a
        // player it has no profile of.
        foreach (var (user, profile) in users.Zip(profiles))
        {
            if (profile == null) continue;
            // Counts rows, not users, because players without a profile get no row. If the player
            // is the sixth user and one before him is skipped, his index is 4, not 5.
            if (profile.UserId == userController.UserId) ownIndex = views.Count;
            AddRow(user.Position, profile);
        }
        ShowList(isLoading: false);
        ScrollToRow(Math.Max(0, ownIndex));
    }

    /// <summary>
    /// The ids go by place: the first fills the row for place 1. Two ids leave the third row
    /// hidden, as does a profile that comes back null; without ids the whole block is hidden.
    /// </summary>
    public async Task ApplyLastTopUsers(PlayerId[] userIds, CancellationToken token)
    {
        lastTopLeagueContainer.Object.Active = userIds.Length > 0;
        lastTopLeagueThrobber.Object.Active = true;
        var profiles = await userController.GetUserInfo(userIds, this.GetTokenWithDestroy(token));
        foreach (var (index, row) in lastTopLeaguePlayers.Index())
        {
            var profile = profiles.ElementAtOrDefault(index);
            if (profile != null) row.SetUser(profile);
            row.Object.Active = profile != null;
        }
        lastTopLeagueThrobber.Object.Active = false;
    }

    /// <summary>The top leagues can be chosen only while their season runs.</summary>
    public async Task ShowLeaguesDropdown(CancellationToken token)
    {
        chooseLeaguesContainer.Object.Active = true;
        bool isSeason = inGameEventsController.GetEventState(InGameEventTypeEnum.TopLeague) == InGameEventStateTypeEnum.Active;
        var leagues = leagueService.GetAllLeagues().Where(league => league.IsLeaderBoard && (isSeason || !league.IsTopLeague)).ToList();
        // Entries are kept while their number matches the leagues to offer; it changes, and forces
        // a rebuild, when top leagues join or leave the offer.
        if (leagues.Count != currentLeagueViews.Count) await RebuildDropdown(leagues, token);
        // Runs at each opening, since the current league may have changed while the entries were
        // kept.
        foreach (var entry in currentLeagueViews) entry.SetSelected(entry.LeagueId == currentLeague?.Id);
    }

    /// <summary>The time left of the season or, while the top leagues rest, until the next.</summary>
    public void UpdateTimer()
    {
        // Also restarts the second that Tick counts, so a refresh from ApplyLeague puts off the
        // next one.
        lastUpdateTime = clock.Scaled;
        const InGameEventTypeEnum season = InGameEventTypeEnum.TopLeague;
        // Clamped at zero for the time between the passed deadline and the event's own update.
        float left = Math.Max(0, inGameEventsController.GetNextChangeRealTime(season) - (float)clock.Real);
        string time = Helper.GetTimeLocalizedFormat(left, localizationService);
        bool isResting = inGameEventsController.GetEventState(season) == InGameEventStateTypeEnum.Inactive;
        leagueTimerLabel.Value = isResting ? localizationService.Localize("home_trophyroad_next_season_timer", time) : time;
    }

    public void UpdateShadows()
    {
        // NormalizedPosition.Y is 1 at the top and 0 at the end, so below is the hidden height
        // still under the frame. With 1200 of content in a frame of 867, hidden is 333: at the
        // top, below is 333 and only the lower shadow can show; at the end it is 0 and only the
        // upper one can. A rest of up to 14, the list's inset, counts as reached.
        float hidden = scrollContent.Rect.Size.Y - scrollRect.Rect.Size.Y, below = scrollRect.NormalizedPosition.Y * hidden;
        botShadow.Object.Active = scrollSlider.Object.Active && below > listInset;
        topShadow.Object.Active = scrollSlider.Object.Active && hidden - below > listInset;
    }

    public void OnChooseLeagueClick() => ShowLeaguesDropdown(Object.Life).Forget();
    public void OnScrollValueChanged() => UpdateShadows();

    /// <param name="value">0 is the top of the list, 1 its end.</param>
    public void OnScrollValueSliderChanged(float value) => scrollRect.NormalizedPosition = new(0, 1 - value);

    public void OnLeagueClick(string leagueId)
    {
        chooseLeaguesContainer.Object.Active = false;
        onLeagueSelected?.Invoke(leagueId);
    }

    public void OnUserClick(UserProfileModel model) => onUserClick?.Invoke(model);
    public void OnLastTopLeaguePlayerClick(UserProfileModel model) => onUserClick?.Invoke(model);

    public void Tick()
    {
        // Rewrites the label at most once a second of scaled time, and only while the timer shows,
        // which ApplyLeague allows for top leagues.
        if (leagueTimerContainer.Object.Active && clock.Scaled - lastUpdateTime >= 1) UpdateTimer();
    }

    protected override Component Content()
    {
        leagueNameLabel.Align = 0;
        leagueTimerContainer.With(Icon("timer", 34, 0), leagueTimerLabel, Space());
        var league = Row(24,
            leagueIcon.Size(132, 132),
            Column(4, leagueNameLabel, leagueTimerContainer).Grow(),
            chooseLeagueButton.Size(220, 92)).Pad(8, 0, 0, 0);
        var lastBest = Row(17, [.. lastTopLeaguePlayers, lastTopLeagueThrobber.Pin(.5f, .5f)]).Align(0, .5f).Height(92);
        lastTopLeagueContainer.With(Header(Label("rating_last_season", 34)), lastBest);
        var title = TitleBar(Heading("rating_title"));
        return Column(24, title, league, List(), lastTopLeagueContainer, closeButton, Dropdown());
    }

    protected override void Created()
    {
        closeButton.Object.Add(new CloseViewButton());
        chooseLeagueButton.Clicked += OnChooseLeagueClick;
        besideLeagues.Clicked += () => chooseLeaguesContainer.Object.Active = false;
        scrollRect.Changed += OnScrollValueChanged;
        foreach (var row in lastTopLeaguePlayers)
        {
            row.onClick += OnLastTopLeaguePlayerClick;
            // Hidden until ApplyLastTopUsers has a profile for the place.
            row.Object.Active = false;
        }
        Component[] later = [chooseLeaguesContainer, leagueTimerContainer, lastTopLeagueContainer];
        foreach (var part in later) part.Object.Active = false;
        // Puts the empty list into its loading state, with the throbber on, until the first
        // UpdateItems fills it.
        ShowList(isLoading: true);
    }

    /// <summary>Half a row peeps out at the lower edge, to show that the list goes on.</summary>
    Stack List()
    {
        scrollContent.Pad(listInset);
        // These use the same inset and gap as the rows, so that the places line up with the list.
        vacantPlaces.Pad(listInset).Align(.5f, 1).With([.. Enumerable.Range(0, rowsInSight).Select(_ => VacantPlace())]);
        return Layers(
                vacantPlaces.Fill(),
                scrollRect.Fill(),
                topShadow,
                botShadow,
                Row(0, Space(), scrollSlider).Fill(new Edges(0, 0, -34, 0)),
                noItemsContainer.Width(700).Pin(.5f, .5f),
                itemsThrobber.Pin(.5f, .5f))
            .On(Well(20, .45f)).Height((rowsInSight + .5f) * (rowHeight + rowGap));
    }

    static Image VacantPlace() => new Image(RowPlate()) { Alpha = .22f }.Height(rowHeight);

    Stack Dropdown()
    {
        var panel = Column(16, Small("rating_choose_league", Colors.Sentence, 30), chooseLeaguesContent).Pad(18).On(FieldPlate());
        panel.Pin(.5f, 1, 0, -228).Rect.Pivot = new(.5f, 1);
        // The negative fill spreads the button beyond the popup by the stage height, so a tap
        // beside the panel reaches it even outside the popup.
        return chooseLeaguesContainer.With(besideLeagues.On(null).Fill(-Screen.Stage.Y), panel).Fill();
    }

    async Task RebuildDropdown(List<LeagueModel> leagues, CancellationToken token)
    {
        // Locked during the loads, so a second click cannot start another rebuild while
        // currentLeagueViews is empty.
        chooseLeagueButton.IsInteractable = false;
        foreach (var entry in currentLeagueViews) entry.Object.Destroy();
        currentLeagueViews.Clear();
        // WhenAll returns the entries in the order of the leagues, whichever icon loads first.
        currentLeagueViews.AddRange(await Task.WhenAll(leagues.Select(league => leagueViewFactory.Create(league, chooseLeaguesContent.Object, token))));
        foreach (var entry in currentLeagueViews) entry.onLeagueClick += OnLeagueClick;
        chooseLeagueButton.IsInteractable = true;
    }

    /// <summary>
    /// The position comes from the league, not from the row count, so ranks keep their numbers when
    /// a player is skipped.
    /// </summary>
    void AddRow(int position, UserProfileModel profile)
    {
        var row = itemViewPool.Spawn(scrollContent.Object).Named($"place_{position}");
        row.ApplyUser(position, profile, GuildMemberTypeEnum.None);
        row.onClick += () => OnUserClick(profile);
        views.Add(row);
    }

    /// <summary>A short list ends in vacant places.</summary>
    void ShowList(bool isLoading)
    {
        itemsThrobber.Object.Active = isLoading;
        noItemsContainer.Object.Active = !isLoading && views.Count == 0;
        // One to seven rows bring in the vacant places; an empty list shows the message instead,
        // once loading is over.
        vacantPlaces.Object.Active = views.Count is > 0 and < rowsInSight;
        scrollSlider.Object.Active = views.Count > rowsWithoutSlider;
        UpdateShadows();
    }

    void ScrollToRow(int index)
    {
        // The fresh rows need their sizes before the place below is worked out.
        scrollContent.Rect.LayoutNow();
        // Stops a running scroll, which would carry the list away from the row.
        scrollRect.Velocity = default;
        // Roughly the share of the list above the middle of the row. For index 4 of 10 rows, each
        // 92 high in content 1000 high, it is 46 / 1000 + 4 / 10 = 0.446. The first and last rows
        // go straight to the ends, and a single row counts as the first.
        float place = index == 0 ? 0
            : index == views.Count - 1 ? 1
            : views[index].Rect.Size.Y / 2 / scrollContent.Rect.Size.Y + (float)index / views.Count;
        OnScrollValueSliderChanged(place);
        UpdateShadows();
    }
}
