using System.Numerics;
using Engine;
using Halden.Combat.Biomes;
using Halden.Match.Hand;
using Halden.Match.Input;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>
/// Introduces a match while the server's countdown runs: the place, the players, then the cards are dealt.
/// At the end it takes the clock and the hand away again.
/// </summary>
/// <param name="locker">Keeps the player from acting meanwhile.</param>
/// <param name="delayHideElements">Appear when all is over.</param>
public sealed class GameDelayAnimationView(RectTransform timer, HandPanel hand, SceneObject locker, params SceneObject[] delayHideElements) : Widget
{
    /// <summary>These times let the last card arrive at the moment when the server begins to accept cards.</summary>
    const float biomePanelShowTime = 2.4f, biomePanelHideTime = .5f;
    const float opponentPanelShowTime = .5f, opponentPanelDelayTime = 2;
    const float cardsShowTime = .3f, cameraWaitAnimationTime = 2;
    const float bannerScale = 2;
    /// <summary>The camera shows no more than this: beyond it the forest around the field ends.</summary>
    const float cameraAnimationZoom = 1.22f;
    const float panelWidth = 860;
    /// <summary>Where the opponent's panel stands, from the middle of the window; the player's own stands opposite.</summary>
    static readonly Vector2 above = new(0, 190);

    [ZInject] readonly BiomeService biomeService = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly World world = null!;

    readonly Stack root = Layers(), rootBiome = Column(16), rootNickName = Layers();
    readonly Text mapName = Title("", 110), biomeName = Heading("", 48), rootToBattle = Title("game_begins", 84);
    readonly Image backImage = new(Dark(.55f)) { CatchesTaps = false }, versus = Icon("battle", 190, 10);
    readonly PlayerPanel opponent = new(SideTone.Enemy), player = new(SideTone.Player);

    Group biomeCanvasGroup = null!;
    Vector2 timerStart, handStart;
    Tween? closingIn;
    Sequence? intro;
    TaskCompletionSource? delayUtcs;
    bool isSkipped;

    /// <summary>Seconds; the camera alone takes twice as long, if nothing stops it.</summary>
    public static float GetCameraDuration() =>
        2 * opponentPanelShowTime + opponentPanelDelayTime + biomePanelShowTime + biomePanelHideTime + cameraWaitAnimationTime;

    public void PlayAnimation(CancellationToken token)
    {
        delayUtcs?.TrySetCanceled();
        if (isSkipped) return;
        delayUtcs = new();
        var ending = delayUtcs;
        Prepare();
        intro = new(Object);
        ShowPlayers(intro);
        BeginBattle(intro);
        intro.Completed += () =>
        {
            Show(false);
            ending.TrySetResult();
        };
        var cancelling = token.Register(intro.Kill);
        intro.Killed += () =>
        {
            cancelling.Dispose();
            ending.TrySetCanceled();
        };
        intro.Follow(Timing.Unscaled);
    }

    /// <summary>Waits for the introduction's end; completes at once when none is played, and is cancelled when it is skipped.</summary>
    public Task WaitDelay(CancellationToken token) => delayUtcs?.Task.WaitAsync(token) ?? Task.CompletedTask;

    /// <summary>Ends the introduction at once, or keeps it from being played later.</summary>
    public void Skip()
    {
        isSkipped = true;
        delayUtcs?.TrySetCanceled();
        intro?.Complete();
        foreach (var card in hand.cards.Cards) card.ForceCompleteAnimations();
    }

    /// <summary>The end of a match: the field moves away.</summary>
    public Task DoMoveOutCamera(CancellationToken token) => ZoomTo(cameraAnimationZoom, 2 * GetCameraDuration()).ToFrameTask(token);

    public async Task HideUI(CancellationToken token)
    {
        await new Sequence(Object)
            .Append(timer.MoveTo(AboveWindow, opponentPanelShowTime))
            .Join(hand.Rect.MoveTo(BelowWindow, opponentPanelShowTime))
            .Follow(Timing.Unscaled)
            .ToFrameTask(token);
        hand.Object.Active = false;
        timer.Object.Active = false;
        timer.AnchoredPosition = timerStart;
        hand.Rect.AnchoredPosition = handStart;
    }

    protected override void Created()
    {
        timerStart = timer.AnchoredPosition;
        handStart = hand.Rect.AnchoredPosition;
        locker.Active = false;
        root.Object.Active = false;
    }

    protected override Component Build()
    {
        biomeCanvasGroup = rootBiome.Object.Add(new Group());
        return Layers(root.With(
            backImage.Fill(),
            rootBiome.With(mapName, biomeName).Pin(.5f, .5f),
            rootNickName.With(versus.Pin(.5f, .5f), opponent.Width(panelWidth).Pin(.5f, .5f), player.Width(panelWidth).Pin(.5f, .5f)).Fill(),
            rootToBattle.Pin(.5f, .5f)).Fill());
    }

    CombatCamera Camera => world.MainCamera!.Object.Get<CombatCamera>()!;
    Vector2 AboveWindow => timerStart with { Y = timer.Size.Y };
    Vector2 BelowWindow => handStart with { Y = -hand.Rect.Size.Y };
    /// <summary>How far beside its place a panel is out of sight.</summary>
    Vector2 Aside => new((Rect.Size.X + panelWidth) / 2, 0);

    void Show(bool isPlaying)
    {
        locker.Active = isPlaying;
        root.Object.Active = isPlaying;
        foreach (var element in delayHideElements) element.Active = !isPlaying;
    }

    void Prepare()
    {
        Show(true);
        Rect.LayoutNow();
        rootBiome.Object.Active = true;
        rootNickName.Object.Active = false;
        rootToBattle.Object.Active = false;
        mapName.Value = localizationService.LocalizedOrKey(gameService.CurrentGame!.GetMapName());
        var activeBiome = biomeService.GetActiveBiome(gameService.GameMode)!;
        biomeName.Value = localizationService.LocalizedOrKey(activeBiome.GetLocalizationKey());
        opponent.Show(gameService.GetEnemy());
        player.Show(gameService.GetPlayer());
        opponent.Rect.AnchoredPosition = above - Aside;
        player.Rect.AnchoredPosition = Aside - above;
        timer.AnchoredPosition = AboveWindow;
        hand.Rect.AnchoredPosition = BelowWindow;
        Camera.Zoom = cameraAnimationZoom;
        closingIn = ZoomTo(1, 2 * GetCameraDuration());
    }

    void ShowPlayers(Sequence sequence) => sequence
        .Pause(biomePanelShowTime)
        .Append(biomeCanvasGroup.FadeTo(0, biomePanelHideTime))
        .Append(() =>
        {
            rootBiome.Object.Active = false;
            rootNickName.Object.Active = true;
        })
        .Append(opponent.Rect.MoveTo(above, opponentPanelShowTime).Ease(Ease.OutExpo))
        .Join(player.Rect.MoveTo(-above, opponentPanelShowTime).Ease(Ease.OutExpo))
        .Pause(opponentPanelDelayTime);

    /// <summary>All at once: the players leave, clock and hand come, and while a banner grows the cards are dealt.</summary>
    void BeginBattle(Sequence sequence)
    {
        const float start = biomePanelShowTime + biomePanelHideTime + opponentPanelShowTime + opponentPanelDelayTime, dealing = start + opponentPanelShowTime;
        int count = hand.cards.Cards.Count;
        sequence
            .Append(() =>
            {
                closingIn?.Kill();
                versus.Object.Active = false;
                rootToBattle.Object.Active = true;
                foreach (var card in hand.cards.Cards) card.Show(false);
                ShowNextCard(0);
            })
            .Append(opponent.Rect.MoveTo(above + Aside, opponentPanelShowTime).Ease(Ease.InExpo))
            .Join(player.Rect.MoveTo(-above - Aside, opponentPanelShowTime).Ease(Ease.InExpo))
            .Join(backImage.FadeTo(0, opponentPanelShowTime))
            .Join(timer.MoveTo(timerStart, opponentPanelShowTime))
            .Join(hand.Rect.MoveTo(handStart, opponentPanelShowTime))
            .Join(ZoomTo(1, opponentPanelShowTime))
            .Join(rootToBattle.Rect.ScaleTo(bannerScale, 2 * opponentPanelShowTime + 2 * cardsShowTime));
        for (int i = 0; i < count; i++)
        {
            int slot = i;
            sequence.Insert(dealing + cardsShowTime * slot, () => Deal(slot));
        }
    }

    void Deal(int slot)
    {
        ShowNextCard(slot + 1);
        var card = hand.cards.Cards[slot];
        card.Show(true);
        card.DoApplyAnimation();
    }

    /// <summary>Shows beside the hand the card that is dealt next. After the last one it shows the first card of the pile.</summary>
    void ShowNextCard(int slot) => hand.cards.nextCard.ApplyCard(
        gameDeckController.PeekFromHand(gameService.PlayerId, available: false, slot) ?? gameDeckController.PeekFromDeck(gameService.PlayerId, 0), -1);

    Tween ZoomTo(float zoom, float seconds)
    {
        var camera = Camera;
        return Motions.Change(camera.Object, seconds, () => camera.Zoom, value => camera.Zoom = value, zoom, float.Lerp).Follow(Timing.Unscaled);
    }
}
