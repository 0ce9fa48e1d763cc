/*
 * Draws the road by pairing each point of the SurvivalPreview with the region at the same index
 * and hanging a flag over it. ApplyLevels and ResetCurrentLevel only store state and set isDirty;
 * Tick then calls UpdatePreview, which destroys and rebuilds the flags before it refreshes
 * numbers, energy lines and the expiry panel. ShowOpenEffects works on points which that rebuild
 * collects, so while one is due it only sets needUnfog, and UpdatePreview starts it at the end.
 * Tick also watches two deadlines, of the match in progress and of the region about to open.
 * Choices and claims leave through events.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Pve.Results;
using Halden.Services.Localization;
using Halden.Services.Previews;
using Halden.Ui;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Road;

/// <summary>The page of the survival road: the picture of its scene, and flags and signs that stay over its points.</summary>
[Template("survival")]
public sealed partial class SurvivalView : BaseView, ITickable
{
    const string sceneName = "PvELevelMap";
    const float openEffectDelay = .33f;
    /// <summary>So many numbers are seen, counted from the last region that is reached.</summary>
    const int numbersAhead = 3;

    /// <summary>The foliage reaches beyond the page, where no shade lies over it.</summary>
    static readonly SKColor lockedFoliage = Colors.Of("#B0ACB8");

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly GameSurvivalResultsPresenter resultsPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    [ZInject] readonly PreviewController previewController = null!;
    [ZInject] readonly Scenes scenes = null!;

    readonly Stack road = Layers(), flagsRoot = Layers(), lockedContainer = Layers(), expireContainer = Layers();
    readonly Stack tooltipRect = Layers(), openingTooltipRect = Layers();
    readonly Image lockedShade = new(Dark(.35f)) { CatchesTaps = false };
    readonly Text openingTimeLeftLabel = Label("", 34, Colors.Growth);
    readonly Text rewardsLeftLabel = Sentence("survival_time_is_up_desc", 38), nothingLeftLabel = Sentence("survival_time_is_up_end_desc", 38);
    readonly KitButton claimRewardWithResultsButton = new(Tone.Lime, "general_btn_take", 56) { Glows = true };
    readonly KitButton claimRewardNoResultsButton = new(Tone.Yellow, "general_btn_continue", 56);
    readonly RoadEnergy energy = new();
    /// <summary>
    /// Entry i belongs to point i of the preview and, as far as there are regions, to levels[i];
    /// ShowOpenEffects and the Update methods rely on that order.
    /// </summary>
    readonly List<(SurvivalPreviewItem Point, SurvivalFlagView View)> flags = [];
    /// <summary>
    /// Points that are reached but still under their clouds. A rebuild keeps the list, ForgetPoints
    /// empties it.
    /// </summary>
    readonly List<SurvivalPreviewItem> waitOpenFogItems = [];

    PveRegionModel[] levels = [];
    string[] openedFogLevels = [];
    string? currentLevelId, currentOpeningLevelId;
    /// <summary>
    /// Deadlines on clock.Real, not durations: 30 seconds left at Real 100 is stored as 130, so
    /// nothing has to be counted down per frame.
    /// </summary>
    double currentLevelResetRealTime, currentOpeningLevelRealTime;
    SurvivalPreview? survivalPreview;
    SurvivalPreviewItem? currentActiveLevel, currentOpeningLevel, lastOpenedLevel;
    /// <summary>
    /// isDirty asks the next Tick for a rebuild; needUnfog asks that rebuild to start the
    /// dissolving once it is done.
    /// </summary>
    bool needUnfog, isDirty;

    public event Action<PveRegionModel>? onLevelChosen;
    public event Action? onClaimReward, onOpenTimerEnd;

    bool IsMatchExpired => currentLevelResetRealTime <= clock.Real;
    float OpeningTimeLeft => (float)Math.Max(0, currentOpeningLevelRealTime - clock.Real);

    /// <summary>Times are seconds from now. The road follows in the next frame.</summary>
    /// <param name="openedFogLevels">The regions whose clouds the player has seen dissolve.</param>
    public void ApplyLevels(
        IEnumerable<PveRegionModel> playerLevels, string? inProgressLevelId, float resetCurrentLevelTimeLeft,
        string? openingLevelId, float openingLevelTimeLeft, string[] openedFogLevels)
    {
        // Also drops a needUnfog set by ShowOpenEffects, so that has to be called after this
        // method, not before.
        ForgetPoints();
        levels = [.. playerLevels];
        currentLevelId = inProgressLevelId;
        currentLevelResetRealTime = clock.Real + resetCurrentLevelTimeLeft;
        currentOpeningLevelId = openingLevelId;
        currentOpeningLevelRealTime = clock.Real + openingLevelTimeLeft;
        this.openedFogLevels = openedFogLevels;
        // An empty list counts as locked too.
        bool isLocked = !levels.Any(level => level.IsOpened);
        lockedContainer.Object.Active = isLocked;
        lockedShade.Object.Active = isLocked;
        foreach (var image in scrollBackgroundImages) image.Color = isLocked ? lockedFoliage : SKColors.White;
        isDirty = true;
    }

    /// <summary>
    /// A rebuild that is still due is called off; the flags stay in place, emptied.
    /// </summary>
    public void ClearLevels()
    {
        ForgetPoints();
        levels = [];
        currentLevelId = null;
        isDirty = false;
        foreach (var (_, flag) in flags) flag.ClearLevel();
    }

    /// <summary>
    /// Without the id UpdateExpire sees no expired match, so the rebuild brings the road back in
    /// place of the expiry panel.
    /// </summary>
    public void ResetCurrentLevel()
    {
        currentLevelId = null;
        isDirty = true;
    }

    /// <summary>Dissolves the clouds over the regions that were reached since the player last looked.</summary>
    public async Task ShowOpenEffects(CancellationToken cancellationToken)
    {
        // While a rebuild is due the list of waiting points may be out of date, so only the wish
        // is noted. UpdatePreview clears isDirty before it calls back, and then the effect runs.
        needUnfog = isDirty;
        if (isDirty || waitOpenFogItems.Count == 0) return;
        SurvivalPreviewItem[] items = [.. waitOpenFogItems];
        // The points leave the list and their regions count as opened before the first await, so a
        // rebuild or a second call during the delay does not queue them again.
        waitOpenFogItems.Clear();
        var cleared = levels.Where((_, i) => i < flags.Count && items.Contains(flags[i].Point));
        openedFogLevels = [.. openedFogLevels, .. cleared.Select(level => level.RegionId)];
        var token = this.GetTokenWithDestroy(cancellationToken);
        await Wait.Seconds(openEffectDelay, Timing.Scaled, token);
        await Task.WhenAll(items.Select(item => item.ShowOpenEffect(token)));
    }

    public void Tick()
    {
        if (isDirty) UpdatePreview();
        if (currentOpeningLevel != null) UpdateOpeningTime();
        // The match ran out while its sign was showing: the rebuild no longer takes it as the
        // active level, and UpdateExpire can swap the panel in.
        if (tooltipRect.Object.Active && IsMatchExpired) UpdatePreview();
        UpdatePicture();
    }

    protected override Component Build()
    {
        tooltipRect.With(Sign(Icon("pause", 36), Label("survival_in_progress", 32)));
        openingTooltipRect.With(Sign(Icon("timer", 38), Small("survival_opening", Colors.Sentence, 28), openingTimeLeftLabel));
        var signs = Layers(tooltipRect.Pin(.5f, .5f), openingTooltipRect.Pin(.5f, .5f));
        road.With(mainImage.Fill(), lockedShade.Fill()).With(BuildFoliage()).With(scrollRect.Fill(), flagsRoot.Fill(), signs.Fill());

        var notice = Column(24, Icon("lock", 130, 6), Title("tab_survival"), Sentence("survival_locked", 38));
        lockedContainer.With(notice.Pad(48).On(Plate(.94f, 36)).Width(800).Pin(.5f, .62f));

        var claim = Layers(claimRewardWithResultsButton.Fill(), claimRewardNoResultsButton.Fill()).Size(600, 150);
        expireContainer.With(
            Shine(480).Pin(.5f, .62f),
            Icon("timer", 260, 10).Pin(.5f, .62f),
            Column(40, Title("survival_time_is_up", 72), rewardsLeftLabel, nothingLeftLabel, claim).Width(640).Pin(.5f, .36f));
        return Layers(road.Fill(), lockedContainer.Fill(), expireContainer.Fill(), energy.Fill());
    }

    protected override void Created()
    {
        Component[] hidden = [tooltipRect, openingTooltipRect, lockedContainer, lockedShade, expireContainer];
        foreach (var part in hidden) part.Object.Active = false;
        claimRewardWithResultsButton.Clicked += OnClaimRewardClick;
        claimRewardNoResultsButton.Clicked += OnClaimRewardClick;
        scenes.Loaded += OnSceneLoaded;
        SetUpScrolling();
    }

    /// <summary>
    /// The event would otherwise keep the destroyed page reachable and go on calling it.
    /// </summary>
    protected override void Destroyed() => scenes.Loaded -= OnSceneLoaded;

    /// <summary>Hangs below a point of the road.</summary>
    static Stack Sign(params ReadOnlySpan<Component> parts)
    {
        var face = new Image(FieldPlate(18)) { CatchesTaps = false };
        return Row(10, face.Fill()).With(parts).Pad(22, 0, 24, 0).Height(68).Pin(.5f, .5f, 0, -290);
    }

    void ForgetPoints()
    {
        currentActiveLevel = null;
        currentOpeningLevel = null;
        needUnfog = false;
        waitOpenFogItems.Clear();
    }

    void UpdatePreview()
    {
        // Cleared first, or ShowOpenEffects below would only postpone itself again. It also means
        // that a preview which is not found is not searched for in each frame; OnSceneLoaded asks
        // for the next try.
        isDirty = false;
        foreach (var (_, flag) in flags) flag.Object.Destroy();
        flags.Clear();
        currentActiveLevel = null;
        currentOpeningLevel = null;
        survivalPreview = scenes.Lasting.GetBelow<SurvivalPreview>(inactive: true).FirstOrDefault();
        if (survivalPreview == null)
        {
            EngineConsole.LogWarning("Survival preview not found");
            // Left active, the sign would make Tick come back here in every frame once the match
            // has expired.
            tooltipRect.Object.Active = false;
            return;
        }
        foreach (var (i, point) in survivalPreview.Items.Index()) AddFlag(point, i);
        // Needs the finished loop, because AddFlag is what finds currentOpeningLevel.
        UpdateHighlightAndNumbers();
        UpdateEnergyLines();
        UpdateContentArea();
        UpdateExpire();
        ScrollToLastOpenedOrCurrentLevel();
        OnScrollChanged();
        if (needUnfog) ShowOpenEffects(default).Forget();
    }

    void AddFlag(SurvivalPreviewItem point, int index)
    {
        var flag = new SurvivalFlagView(isLeft: point.Position.X < RoadCamera.Origin.X).Named($"flag_{index}");
        flagsRoot.With(flag.Pin(.5f, .5f));
        flag.onClick += OnFlagClick;
        flags.Add((point, flag));
        // There may be more points than regions; a point without one gets an empty flag and stays
        // closed.
        if (levels.ElementAtOrDefault(index) is not { } level)
        {
            flag.ClearLevel();
            point.ToggleOpened(false);
            return;
        }
        flag.ApplyLevel(level);
        bool isOpening = level.RegionId == currentOpeningLevelId;
        // A running match wins when its region is also the opening one. An expired match is not
        // taken, which leaves currentActiveLevel null.
        if (level.RegionId == currentLevelId && !IsMatchExpired) currentActiveLevel = point;
        else if (isOpening) currentOpeningLevel = point;
        // Overwritten as the index rises, so the last opened region in road order remains.
        if (level.IsOpened) lastOpenedLevel = point;
        // Still waiting since an earlier rebuild: its clouds stay as they are and it is not listed
        // twice.
        if (waitOpenFogItems.Contains(point)) return;
        bool wasSeen = openedFogLevels.Contains(level.RegionId);
        point.ToggleOpened(wasSeen);
        // Reached but not yet seen: the point was just set to closed, and ShowOpenEffects will
        // dissolve its clouds.
        if (!wasSeen && (level.IsOpened || isOpening)) waitOpenFogItems.Add(point);
    }

    void UpdateHighlightAndNumbers()
    {
        int lastReached = -1;
        foreach (var (i, (point, _)) in flags.Index())
        {
            var level = levels.ElementAtOrDefault(i);
            bool isOpening = point == currentOpeningLevel, isReached = isOpening || level is { IsOpened: true };
            if (isReached) lastReached = i;
            point.SetNumber(i + 1);
            point.ToggleHighlight(level is { IsOpened: true, Stars: 0 });
            point.ToggleActiveObjects(isReached);
            point.ToggleOpening(isOpening);
            // With indexes 0 and 1 reached, lastReached is 1, so indexes 2 and 3 still show their
            // numbers and 4 does not (4 - 1 = 3). With none reached it is -1, and only the numbers
            // 1 and 2 show.
            point.SetLabelAlpha(level != null && i - lastReached < numbersAhead ? 1 : 0);
        }
    }

    void UpdateEnergyLines()
    {
        // Zip ends with the shorter list, so points without a region drop out.
        var reached = flags.Zip(levels)
            .Where(pair => pair.Second.IsOpened || pair.Second.RegionId == currentOpeningLevelId).ToList();
        // Counts within reached, not within levels: with region 0 open, 1 closed and 2 opening it
        // is 1. It is -1 when none is opening.
        int opening = reached.FindIndex(pair => pair.Second.RegionId == currentOpeningLevelId);
        energy.Show([.. reached.Select(pair => pair.First.Point.Position)], opening);
    }

    void UpdateExpire()
    {
        // The id is needed besides the deadline, which also reads as passed when no match is
        // running and 0 seconds were given.
        bool isExpired = !string.IsNullOrEmpty(currentLevelId) && IsMatchExpired, hasRewards = resultsPresenter.IsNeedShow();
        expireContainer.Object.Active = isExpired;
        road.Object.Active = !isExpired;
        // Both buttons fill the same place, so hasRewards shows one of them with its text and
        // hides the other pair.
        claimRewardWithResultsButton.Object.Active = hasRewards;
        rewardsLeftLabel.Object.Active = hasRewards;
        claimRewardNoResultsButton.Object.Active = !hasRewards;
        nothingLeftLabel.Object.Active = !hasRewards;
    }

    void UpdateOpeningTime()
    {
        openingTimeLeftLabel.Value = Helper.GetTimeLocalizedFormat(OpeningTimeLeft, localizationService);
        if (OpeningTimeLeft > 0) return;
        // Keeps Tick from calling this again, so the event is not raised in each frame while the
        // time left stays at 0.
        currentOpeningLevel = null;
        UpdateFlagsAndTooltipPosition();
        onOpenTimerEnd?.Invoke();
    }

    void OnClaimRewardClick() => onClaimReward?.Invoke();

    /// <summary>
    /// The or-assignment keeps a rebuild that is already due when some other scene loads.
    /// </summary>
    void OnSceneLoaded(SceneObject scene) => isDirty |= scene.Name == sceneName;

    /// <summary>
    /// Dragging across a flag must not choose its region. A flag without a region passes null,
    /// which is only logged.
    /// </summary>
    void OnFlagClick(PveRegionModel? model)
    {
        if (mainPresenter.IsDragging) EngineConsole.Log("Failed to choose level: Dragging");
        else if (model == null) EngineConsole.LogWarning("Failed to choose a level: Flag no level data");
        else onLevelChosen?.Invoke(model);
    }
}
