/*
 * Lays out the battle window and ties its parts to the course of a match. GamePresenter sets
 * IsShowPreview before the window is shown; when OnGameStarted arrives, that flag decides whether
 * delayAnimationView plays the introduction or skips it. The clock, the hand and the input locker
 * belong to this view but are handed to delayAnimationView, which moves and switches them. At the
 * end the presenter starts DoMoveOutCamera, awaits Hide and only then closes the window.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Common;
using Halden.Data;
using Halden.Match.Bubbles;
using Halden.Match.Hand;
using Halden.Match.Hud;
using Halden.Scenarios;
using Halden.Services.Audio;
using Halden.Services.Localization;
using Quillfen.Stratum.Logging;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>The window of every match but those of the survival mode.</summary>
[Template("game")]
public sealed class DefaultGameView : GameView
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly LocalizationService localizationService = null!;

    /// <summary>
    /// The order matters: Created and Build take index 0 as the player's flags and index 1 as the
    /// enemy's.
    /// </summary>
    readonly ScoreFlagsView[] scoreFlagsViews = [new(FactionEnum.Player), new(FactionEnum.Enemy)];
    readonly HandPanel hand = new();
    readonly Image gameModeIcon = Icon("battle", 44), secretPixel = new(Dark()) { CatchesTaps = false }, uiLocker = new();
    readonly Text modeLabel = Outlined("", 24);
    readonly Stack mode = Layers();
    readonly GameDelayAnimationView delayAnimationView;

    /// <summary>
    /// Built in the constructor because a field initializer can't read other instance fields. The
    /// mode plate is passed as an element that stays hidden until the introduction is over.
    /// </summary>
    public DefaultGameView() => delayAnimationView = new(timerContainer.Rect, hand, uiLocker.Object, mode.Object);

    /// <summary>The match begins with its introduction.</summary>
    public bool IsShowPreview { get; set; }

    /// <summary>
    /// The zoom lasts twice GetCameraDuration, 2 * 7.9 = 15.8 seconds, so it far outlasts the half
    /// second in which HideUI slides clock and hand away. GamePresenter doesn't await it.
    /// </summary>
    public Task DoMoveOutCamera(CancellationToken token) => delayAnimationView.DoMoveOutCamera(token);

    /// <summary>Takes the clock and the hand away. It waits until the last flag of the score has been shown.</summary>
    public Task Hide(CancellationToken token)
    {
        uiLocker.Object.Active = true;
        // Both kinds of waiting run side by side, so the slowest one sets the length.
        return Task.WhenAll([delayAnimationView.HideUI(token), .. scoreFlagsViews.Select(flags => flags.WaitUntilAnimation(token))]);
    }

    protected override void Created()
    {
        // The base call hides the connection sign and subscribes to latency updates; without it
        // neither happens.
        base.Created();
        secretPixel.Object.Active = false;
        scoreFlagsViews[0].Object.Add(new TutorialUILocator("flags"));
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnNexusStateChanged>(OnNexusStateChanged);
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnNexusStateChanged>(OnNexusStateChanged);
    }

    /// <summary>
    /// Clock and hand get their places here, and delayAnimationView later returns them to the
    /// positions it recorded in its own Created.
    /// </summary>
    protected override Component Build() =>
        Layers(
            Layers(
                scoreFlagsViews[0].Pin(.5f, 1, -217, -76),
                scoreFlagsViews[1].Pin(.5f, 1, 217, -76),
                timerContainer.Pin(.5f, 1, 0, -76),
                mode.With(Column(2, Row(0, gameModeIcon), modeLabel).Pin(.5f, .5f)).Pin(0, 1, 92, -76),
                BadPing(),
                secretPixel.Size(2, 2).Pin(1, 1, -2, -2),
                hand).OnStage(),
            delayAnimationView.Fill(),
            uiLocker.Fill());

    void OnGameStarted()
    {
        // Visible only against a bot; until the match starts Created keeps it hidden.
        secretPixel.Object.Active = gameService.EnemyIsBot();
        audioController.PlaySound(AudioConstant.battleStartKey);
        ShowMode(gameService.GameMode);
        // Object.Life ends the introduction along with the window. Skip also sets a flag that
        // turns a later PlayAnimation into a no-op.
        if (IsShowPreview) delayAnimationView.PlayAnimation(Object.Life);
        else delayAnimationView.Skip();
    }

    void ShowMode(GameModeEnum mode)
    {
        gameModeIcon.Sprite = new VectorIcon(mode == GameModeEnum.Practice ? "target" : "battle", null, 3);
        // The mission test comes first and wins over the mode: a mission in Practice mode is
        // labelled "game_mode_lesson", yet keeps the "target" icon chosen above.
        modeLabel.Value = localizationService.LocalizedOrKey(mode switch
        {
            _ when gameService.IsMission => "game_mode_lesson",
            GameModeEnum.Practice => "menu_practice",
            GameModeEnum.Guild => "game_mode_friendly",
            _ => "game_mode_duel",
        });
        // Only logs: by now these modes have the "battle" icon and, outside missions, the
        // "game_mode_duel" label.
        if (mode is GameModeEnum.Unknown or GameModeEnum.PvE) EngineConsole.LogError($"Failed to set game mode icon: Unknown mode {mode}");
    }

    void OnNexusStateChanged(OnNexusStateChanged ev)
    {
        // A state above maxNexusStates brings no score effect.
        if (ev.NexusState <= Constants.maxNexusStates) bubbleFactory.CreatePlayerScoreEffect(ev.Entity).Forget();
    }
}
