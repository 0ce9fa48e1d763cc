/*
 * Lays out the screen of a survival match and ties its parts to the events of the match. When the
 * game starts it plays a sound and lets survivalGameDelayView run the introduction, which moves
 * the same two bar containers that are built here. A click on the pause button only raises
 * onPauseButton; the presenter opens or closes the pause, and the icon changes when
 * OnGameTimerPause arrives. Subscriptions last from Created to Destroyed, not just while the
 * window is shown.
 */
using Engine;
using Halden.Common;
using Halden.Match;
using Halden.Match.Battle;
using Halden.Match.Hand;
using Halden.Match.Hud;
using Halden.Pve.Hud;
using Halden.Scenarios;
using Halden.Services.Audio;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Battle;

/// <summary>
/// The window of a survival match: the waves above, the hand below, and at the edges what happens out of sight.
/// </summary>
[Template("survival_game")]
public sealed class SurvivalGameView : GameView
{
    const float topHeight = 240, bottomHeight = 640;
    /// <summary>Signs that point at something outside of the picture stay within these edges, clear of the two bars.</summary>
    static readonly Edges pointerRoom = new(84, 320, 84, 470);

    [ZInject] readonly AudioController audioController = null!;

    readonly Stack topBarContainer = Layers(), botBarContainer = Layers();
    readonly Stack pauseObjects = Layers(), waveTutorialMessageContainer = Layers();
    /// <summary>
    /// Held in a field because OnGameTimerPause swaps its sprite while the button stays the same.
    /// </summary>
    readonly Image pauseImage = Icon("pause", 44);
    readonly KitButton pauseButton;
    readonly WaveTimeline timeline = new();
    readonly WaveProgressBar waveProgressBar = new();
    readonly MobCapacityLabel mobCapacity = new();
    readonly BonusCardView bonusCard = new();
    readonly HandPanel hand = new();
    readonly SurvivalGameDelayView survivalGameDelayView;

    public SurvivalGameView()
    {
        pauseButton = new(Tone.Slate, pauseImage);
        // The introduction gets the very containers that Build fills later, so they must not be
        // replaced by new ones.
        survivalGameDelayView = new(topBarContainer.Rect, botBarContainer.Rect, hand.cards);
    }

    public event Action? onPauseButton;

    /// <summary>
    /// Escape and the button share one path, so escape also closes an open pause.
    /// </summary>
    public override Button? EscapeButton => pauseButton;

    public void ShowWaveMessage(float time)
    {
        // The message is destroyed after its first showing; later calls in the same match end
        // here.
        if (!waveTutorialMessageContainer.Exists()) return;
        var message = waveTutorialMessageContainer.Object;
        message.Active = true;
        new Sequence(message).Pause(time).Then(message.Destroy);
    }

    public void SetTopBarVisible(bool visible) => topBarContainer.Object.Active = visible;
    /// <summary>
    /// Without a DrawOrder of its own the bar falls back to its place among the layers; if there is
    /// none, nothing happens.
    /// </summary>
    public void ResetTopBarLayer() => topBarContainer.Object.Get<DrawOrder>()?.Remove();

    public void SetTopBarLayer(int layer)
    {
        // Removes the earlier order first, so the bar carries at most one and the latest layer
        // counts.
        ResetTopBarLayer();
        topBarContainer.Object.Add(new DrawOrder(layer));
    }

    protected override Component Build()
    {
        timeline.Object.Add(new TutorialUILocator("survival_waves"));
        bonusCard.Object.Add(new TutorialUILocator("bonus_card"));
        topBarContainer.With(
            pauseButton.Size(96, 96).Pin(0, 1, 76, -76),
            timeline.Width(668).Pin(0, 1, 486, -76),
            timerContainer.Pin(1, 1, -126, -76),
            waveProgressBar.Width(420).Pin(0, 1, 496, -150),
            mobCapacity.Pin(1, 1, -126, -166),
            BadPing().Pin(0, 1, 76, -180),
            pauseObjects.With(Chip("pause", "survival_pause_title", 52)).Pin(0, 1, 486, -206));
        botBarContainer.With(hand, bonusCard.Pin(1, 0, -112, 520));
        waveTutorialMessageContainer.With(Row(16, Icon("wave", 60), Label("survival_wave_message", 48)))
            .Pad(36, 22, 40, 22).On(SidePlate(SideTone.Enemy)).Pin(.5f, 1, 0, -400);
        // Later layers lie over earlier ones: the dark overlay of the introduction covers the
        // hand, while the top bar with the pause button stays above it. Each bar is pinned by its
        // middle, hence the half heights: the bottom one fills 0 to 640 from the lower edge.
        return Layers(
            new DamageNotificationsView().Fill(pointerRoom),
            new WavePointers().Fill(pointerRoom),
            botBarContainer.Size(Screen.Stage.X, bottomHeight).Pin(.5f, 0, 0, bottomHeight / 2),
            waveTutorialMessageContainer,
            survivalGameDelayView.Fill(),
            topBarContainer.Size(Screen.Stage.X, topHeight).Pin(.5f, 1, 0, -topHeight / 2));
    }

    protected override void Created()
    {
        waveTutorialMessageContainer.Object.Active = false;
        pauseObjects.Object.Active = false;
        pauseButton.Clicked += () => onPauseButton?.Invoke();
        eventDispatcher.Subscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Subscribe<OnGameTimerPause>(OnGameTimerPause);
        base.Created();
    }

    protected override void Destroyed()
    {
        eventDispatcher.Unsubscribe<OnGameStarted>(OnGameStarted);
        eventDispatcher.Unsubscribe<OnGameTimerPause>(OnGameTimerPause);
        base.Destroyed();
    }

    void OnGameStarted()
    {
        Object.Add(new TutorialUILocator("survival_screen")); // Lessons take it as the sign that the match has begun.
        audioController.PlaySound(AudioConstant.battleStartKey);
        // Not awaited, so the handler returns at once; the introduction is bound to the life of
        // this object. CurrentGame must already be set when the event comes.
        survivalGameDelayView.ShowDelay(gameService.CurrentGame!.StartMatchDelay, Object.Life).Forget();
    }

    void OnGameTimerPause(OnGameTimerPause ev)
    {
        pauseImage.Sprite = new VectorIcon(ev.Pause ? "play" : "pause", null, 3);
        pauseObjects.Object.Active = ev.Pause;
        pauseButton.Renew();
    }
}
