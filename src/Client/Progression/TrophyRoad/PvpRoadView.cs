/*
 * Builds the scrolling page of leagues and keeps its bar, pointer and top league panel in line
 * with them. ApplyLeagues is the way in: it hides the page, drops and creates league views, orders
 * them, rebuilds the bar, starts the fade-in and scrolls to a waiting prize or to the pointer. The
 * stored ratings and season flag let Tick rebuild the bar later, when the content changes size.
 * Scrolling leads to OnScrollChanged, which turns the arrow, moves the panel and blends the
 * background.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Data;
using Halden.InGameEvents;
using Halden.Progression.Leagues;
using Halden.Scenarios;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.TopBar;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Progression.TrophyRoad;

/// <summary>All leagues one above the other, with the rating bar beside them.</summary>
[Template("pvp_road")]
public sealed class PvpRoadView : BaseView, IUILocator, ITickable
{
    /// <summary>
    /// topLeagueBotOffset is the least height of the panel's centre above the window's lower edge.
    /// The panel is 150 high, so 105 - 75 = 30 stay free below it.
    /// </summary>
    const float headerHeight = 150, footerHeight = 164, barX = -384, topLeagueBotOffset = 105;
    // The leagues stand in the middle of the room that the bar leaves.
    const float barRoom = 200;

    [ZInject] readonly LeagueService leagueService = null!;
    [ZInject] readonly PvpRoadFactory factory = null!;
    [ZInject] readonly ScenarioService scenarioService = null!;
    readonly PageBackground background = new(Hue.Home);
    readonly Stack viewport = Layers(), content = Column(0), topLeaguePlaceholder = Layers();
    readonly Stack inactiveTopLeaguesShadow = Layers(), globalThrobber = Layers();
    readonly ScrollView scrollRect;
    readonly RatingBar bar = new();
    readonly TopLeaguePanel topLeaguePanel = new();
    readonly BusySign throbber = new();
    readonly Image scrollToTopArrowImage = Icon("arrow_up", 44);
    readonly KitButton scrollToTopButton, backButton = new(Tone.Slate, Icon("back", 44), Label(Tone.Slate, "general_btn_back"));
    readonly WalletWidget soft = new(CurrencyTypeEnum.Soft), hard = new(CurrencyTypeEnum.Hard), otherCurrencies = new();
    /// <summary>
    /// Keyed by league id and kept from one ApplyLeagues to the next, so a league that stays open
    /// is filled again instead of created again.
    /// </summary>
    readonly OrderedDictionary<string, PvpRoadLeagueView> leagueViews = [];
    int reachedExp, currentExp, runningClaims;
    bool isTopLeaguesActive;
    Vector2 lastContentSize;

    public PvpRoadView()
    {
        scrollRect = new(content);
        scrollToTopButton = new(Tone.Blue, Icon("trophy", 48), scrollToTopArrowImage);
    }

    public string LocatorId => "pvp_road";
    public override Button? EscapeButton => backButton;

    /// <param name="exp">The player's rating.</param>
    /// <param name="reachedExp">His best rating.</param>
    /// <param name="realTime">When the season ends or, while it rests, begins.</param>
    public async Task ApplyLeagues(
        int exp, int reachedExp, InGameEventStateTypeEnum topLeagueState, float realTime,
        IEnumerable<PvpRoadLeagueInfoModel> leagues, CancellationToken cancellationToken)
    {
        var token = this.GetTokenWithDestroy(cancellationToken);
        var fade = ClearLeagues();
        this.reachedExp = reachedExp;
        currentExp = exp;
        isTopLeaguesActive = topLeagueState == InGameEventStateTypeEnum.Active;
        inactiveTopLeaguesShadow.Object.Active = !isTopLeaguesActive;
        topLeaguePanel.Show(exp, isTopLeaguesActive, realTime);

        // While the season rests, top leagues are left out and the shadow stands in for them. The
        // ids must then be known to LeagueService, because the flag is read from its answer.
        var open = leagues.Where(league => isTopLeaguesActive || !leagueService.GetLeague(league.LeagueId)!.IsTopLeague).ToList();
        RemoveLeaguesOtherThan(open);
        // The views load side by side, yet WhenAll returns them in the order of the list and not
        // of completion. Arrange depends on that order.
        Arrange(await Task.WhenAll(open.Select(league => CreateLeagueView(league, token))));
        // Must follow Arrange, since the bar reads where the ordered views stand. The scroll at
        // the end needs the pointer that is placed here.
        RebuildBar();
        throbber.Object.Active = false;
        fade.DoFadeWithDestroy(1, .3f).Follow(Timing.Unscaled);
        ScrollToTopOrUnclaimedReward();
    }

    /// <summary>The busy sign stays until every claim that has set it has ended.</summary>
    public void SetThrobber(bool isActive)
    {
        // Calls must come in pairs. With two claims running the count is 2, and the first to end
        // leaves 1, so the sign stays.
        runningClaims += isActive ? 1 : -1;
        globalThrobber.Object.Active = runningClaims > 0;
    }

    /// <summary>
    /// Null while the league has no view, as for a top league between seasons.
    /// </summary>
    public RectTransform? GetUITarget(string leagueId, string stepId) => leagueViews.GetValueOrDefault(leagueId)?.GetTarget(stepId);
    public void JumpTo(string id) => throw new NotImplementedException("Jump not supported");

    public void ScrollToTopOrUnclaimedReward()
    {
        foreach (var league in leagueViews.Values)
        {
            if (!league.HasUnclaimedReward(out var place)) continue;
            ScrollToWorldPos(place, immediate: true);
            return;
        }
        ScrollToTop(immediate: true);
    }

    /// <summary>Scrolls to the pointer, which marks the player's rating.</summary>
    public void ScrollToTop(bool immediate) => ScrollToWorldPos(bar.pointer.Rect.Position, immediate);

    public void ScrollToWorldPos(Vector2 worldPos, bool immediate) => ScrollToLocalPoint(content.Rect.ToLocal(worldPos), immediate);

    /// <summary>Brings a point of the content, counted from its lower end, into the middle.</summary>
    public void ScrollToLocalPoint(Vector2 localPoint, bool immediate)
    {
        // An earlier tween or a swipe still rolling would pull against the new target, so both are
        // stopped first.
        scrollRect.Object.KillTweens();
        scrollRect.Velocity = Vector2.Zero;
        var scroll = scrollRect.DOVerticalAnchorPosY(localPoint.Y, .1f, .5f);
        if (immediate) scroll.Complete();
        // Brings the arrow, panel and background up to date at once, without relying on the scroll
        // view to report the move.
        OnScrollChanged();
    }

    public void Tick()
    {
        // A league that grows or shrinks shifts the anchors of the others, and the bar's heights
        // would no longer meet them.
        if (content.Rect.SizeDelta != lastContentSize) RebuildBar();
    }

    protected override Component Build()
    {
        // With the pivot at the lower end, local heights count upward from there, which is what
        // ScrollToLocalPoint and OnScrollChanged expect.
        content.Rect.Pivot = new(.5f, 0);
        content.Pad(barRoom, 0, 0, 40).With(
            inactiveTopLeaguesShadow.With(SleepingTopLeagues()).Height(480),
            topLeaguePlaceholder.Height(230),
            bar.Pin(.5f, 0, barX));
        // The panel hangs on the scroll view and not on its content, so it doesn't scroll by
        // itself. UpdateTopLeaguePanelPositionAndBackground moves it, which lets it stop at the
        // lower edge.
        viewport.With(scrollRect.With(topLeaguePanel.Pin(.5f, .5f)).Fill()).Fill(new Edges(0, headerHeight, 0, footerHeight));
        return Layers(
            background.Fill(),
            viewport,
            EdgePlate(1, headerHeight, Row(24, Heading("trophyroad_title", 46), Space(), soft, hard)),
            EdgePlate(0, footerHeight, Row(28, backButton.Height(112).Grow(), scrollToTopButton.Size(220, 112))),
            otherCurrencies.Pin(.5f, 1, 0, headerHeight),
            throbber.Pin(.5f, .5f),
            globalThrobber.With(new BusySign().Pin(.5f, .5f)).On(null).Fill());
    }

    protected override void Created()
    {
        // The top bar is away while the road is shown, so prizes fly into the road's own counters.
        Object.Add(new WalletWidgetAnimator([soft, hard, otherCurrencies]));
        backButton.Object.Add(new CloseViewButton());
        scrollToTopButton.Clicked += OnScrollToTopClick;
        scrollRect.Changed += OnScrollChanged;
        globalThrobber.Object.Active = false;
    }

    protected override void Enabled() => scenarioService.RegisterLocator(this);
    protected override void Disabled() => scenarioService.UnregisterLocator(LocatorId);

    /// <summary>Hides the road until it is whole.</summary>
    /// <returns>What fades it in.</returns>
    Group ClearLeagues()
    {
        throbber.Object.Active = true;
        // Tweens on the viewport are ended before the alpha is set, or a fade-in from an earlier
        // call could show the road half built. The old league views are kept, only unseen.
        viewport.Object.KillTweens();
        var fade = viewport.Object.GetOrAddComponent<Group>();
        fade.Alpha = 0;
        return fade;
    }

    void RemoveLeaguesOtherThan(List<PvpRoadLeagueInfoModel> open)
    {
        // The ids are copied to an array first, because the loop removes from the dictionary that
        // they are read from.
        foreach (string id in leagueViews.Keys.Except(open.Select(league => league.LeagueId)).ToArray())
        {
            leagueViews[id].Object.Destroy();
            leagueViews.Remove(id);
        }
    }

    async Task<PvpRoadLeagueView> CreateLeagueView(PvpRoadLeagueInfoModel info, CancellationToken token)
    {
        if (!leagueViews.TryGetValue(info.LeagueId, out var view))
        {
            view = await factory.CreateLeagueView(content.Object, token);
            leagueViews.Add(info.LeagueId, view.Width(Screen.Stage.X - barRoom));
        }
        // Runs for kept views too, so that they take on the new best rating and claims.
        await view.ApplyLeague(reachedExp, info, token);
        return view;
    }

    /// <summary>The first league lowest, and the place of the panel below the first top league.</summary>
    void Arrange(PvpRoadLeagueView[] leagues)
    {
        // Takes everything from the first top league upward, so the leagues must come in ascending
        // order. It is empty when none is open.
        var topLeagues = leagues.SkipWhile(league => !league.IsTopLeague).ToArray();
        Component[] fromBelow = [.. leagues.Except(topLeagues), topLeaguePlaceholder, .. topLeagues, inactiveTopLeaguesShadow];
        // Each part goes to the front and pushes the earlier ones down. A, B, placeholder, T,
        // shadow thus end from the top as shadow, T, placeholder, B, A.
        foreach (var part in fromBelow) part.Object.Index = 0;
        // Needs at least one open league. The lines go where a league has no neighbour: at both
        // ends, and above the panel's place.
        leagues[0].DisableBottomLine();
        leagues[^1].DisableTopLine();
        topLeagues.FirstOrDefault()?.DisableBottomLine();
    }

    void RebuildBar()
    {
        // The layout is forced now, since the anchors read below would otherwise still have their
        // old places. The size is noted afterwards, so Tick rebuilds only on a further change.
        content.Rect.LayoutNow();
        lastContentSize = content.Rect.SizeDelta;
        var entries = leagueViews.Values.SelectMany(league => league.GetRewards()).ToList();
        // The bar reads its first and last entry, so it can't be rebuilt from none.
        if (entries.Count == 0) return;
        var placeholder = topLeaguePlaceholder.Rect;
        // In season the track ends at the last reward; otherwise it runs on to the panel's place,
        // the gate to what is still shut.
        bar.Rebuild(entries, isTopLeaguesActive ? entries[^1].Anchor : placeholder, currentExp, reachedExp);
        // The panel shows the rating too, and the pointer would lie half below it.
        var pointer = bar.pointer.Rect;
        // Hidden when the two overlap in height. The place is 230 high and the pointer 64, so it
        // shows only from a distance above (230 + 64) / 2 = 147.
        pointer.Object.Active = Math.Abs(placeholder.ToLocal(pointer.Position).Y) > (placeholder.Size.Y + pointer.Size.Y) / 2;
    }

    void OnScrollToTopClick() => ScrollToTop(immediate: false);

    void OnScrollChanged()
    {
        // The pointer is held against a line that moves through the content with the scroll. At
        // position .25 of a content 4000 high the line lies at 1000, so a pointer at 900 turns the
        // arrow down.
        bool isPointerBelow = content.Rect.ToLocal(bar.pointer.Rect.Position).Y < scrollRect.NormalizedPosition.Y * content.Rect.Size.Y;
        scrollToTopArrowImage.Rect.Rotation = isPointerBelow ? 180 : 0;
        UpdateTopLeaguePanelPositionAndBackground();
    }

    /// <summary>The panel follows its place, and rests at the lower edge while the top leagues are in sight.</summary>
    void UpdateTopLeaguePanelPositionAndBackground()
    {
        // Heights are measured from the window's middle. With half = 700 the panel can't sink
        // below 105 - 700 = -595: a place at -200 is followed, one at -900 leaves it at -595.
        float y = scrollRect.Rect.ToLocal(topLeaguePlaceholder.Rect.Position).Y, half = scrollRect.Rect.Size.Y / 2;
        // The hue turns from home to top league as the place sinks from the upper edge to the
        // middle; at y = 350 of 700 the share is .5. A window without height yet would divide by
        // zero, hence the check.
        background.Hue = Hue.Blend(Hue.TopLeague, Hue.Home, half > 0 ? Math.Clamp(y / half, 0, 1) : 0);
        topLeaguePanel.Rect.AnchoredPosition = new(0, Math.Max(y, topLeagueBotOffset - half));
    }

    static Component SleepingTopLeagues()
    {
        // The content starts barRoom further right than the page, so the sign goes half of that
        // back to stand in the middle, and the darkness reaches all of it back to cover the bar's
        // side.
        var sign = Column(20, Icon("lock", 150, 5), Heading("top_league_waiting_title", 50)).Pin(.5f, .5f, -barRoom / 2, -30);
        var darkness = EndShadow(atTop: true, 700);
        darkness.Rect.OffsetMin = darkness.Rect.OffsetMin with { X = -barRoom };
        return Layers(darkness, sign).Fill();
    }

    /// <summary>A plate along the upper (1) or lower (0) edge of the window, with its parts on the stage.</summary>
    static Stack EdgePlate(float edge, float height, Stack parts)
    {
        var plate = Layers(parts.Pad(32, 0, 32, 0).OnStage()).On(Plate(1, 0)).Fill();
        // Fill has spread the plate over its parent; this narrows it to a strip. Equal anchor and
        // pivot heights keep it on its edge and let it grow inward.
        plate.Rect.AnchorMin = new(0, edge);
        plate.Rect.AnchorMax = new(1, edge);
        plate.Rect.Pivot = new(.5f, edge);
        plate.Rect.SizeDelta = new(0, height);
        return plate;
    }
}
