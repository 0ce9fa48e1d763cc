/*
 * Plays the introduction of a survival match in two sequences, first the countdown and then the
 * dealing of the hand. ShowDelay runs them one after the other and settles delayUtcs at the end,
 * which is what callers of WaitDelay wait for. Skip may cut in at any moment: it settles the wait,
 * completes the running sequence and puts bars, overlay and cards into their final state. Created
 * has to run first, because it records the resting positions to which the bars return.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Match;
using Halden.Match.Hand;
using Halden.Match.Input;
using Halden.Services.Localization;
using Halden.Ui.Kit;
using Halden.Ui.SafeArea;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Battle;

/// <summary>
/// Fills the start delay of a survival match: the region's name and a countdown, the bars come in, the cards are dealt.
/// </summary>
public sealed class SurvivalGameDelayView(RectTransform topBarRect, RectTransform botBarRect, GameCardsViewController hand) : Widget
{
    const float cameraOrthoSize = 9, hideTime = .2f, cardsShowTime = .3f;
    /// <summary>Shares of the delay: when the bars have arrived, and when the overlay fades.</summary>
    const float barsShare = .25f, overlayShare = .75f;
    /// <summary>Where a camera with perspective begins, from its place in the match.</summary>
    static readonly Vector3 cameraOffset = new(0, 10.66f, -4.15f);

    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly PveService pveService = null!;
    [ZInject] readonly UISafeAreaController safeAreaController = null!;
    [ZInject] readonly World world = null!;

    readonly Stack container = Layers();
    readonly Text regionLabel = Title("", 92), mapLabel = Outlined("", 48, Colors.Sentence), timerLabel = Display("", 220);

    (RectTransform Rect, Vector2 Position)[] movedParts = [];
    /// <summary>
    /// The sequence that runs now, countdown or dealing, so that Skip can complete either.
    /// </summary>
    Sequence? sequence;
    /// <summary>
    /// Null until the first introduction. Each ShowDelay makes a new one, which ends by result
    /// (finished or skipped) or by cancellation.
    /// </summary>
    TaskCompletionSource? delayUtcs;

    RectTransform NextCardRect => hand.nextCard.Rect;

    public async Task ShowDelay(float totalDelay, CancellationToken token)
    {
        // Whoever still waits for an earlier introduction is released with a cancellation and not
        // left hanging.
        delayUtcs?.TrySetCanceled();
        // Kept in a local as well: the field may belong to a later introduction by the time this
        // one goes on, and each may settle only its own wait.
        var ending = new TaskCompletionSource();
        delayUtcs = ending;
        using var cancelling = token.Register(() => ending.TrySetCanceled(token));
        Prepare(totalDelay);
        sequence = CountDown(totalDelay);
        await sequence.ToFrameTask(token);
        timerLabel.Value = "";
        if (ending.Task.IsCompleted) return; // The introduction was skipped.
        sequence = Deal();
        await sequence.ToFrameTask(token);
        container.Object.Active = false;
        ending.TrySetResult();
    }

    /// <summary>Waits until the introduction has ended; without one it completes at once.</summary>
    public Task WaitDelay(CancellationToken token) => delayUtcs?.Task.WaitAsync(token) ?? Task.CompletedTask;

    public void Skip()
    {
        // The running introduction goes on inside Complete, and has to find its wait ended there.
        delayUtcs?.TrySetResult();
        sequence?.Complete();
        // Set outright, for a skip during the dealing finds no bar movement left in the sequence
        // to complete.
        foreach (var (rect, position) in movedParts) rect.AnchoredPosition = position;
        container.Object.Active = false;
        foreach (var card in hand.Cards)
        {
            card.Show(true);
            card.ForceCompleteAnimations();
        }
        if (gameService.IsValidGame) ShowNextCard(hand.Cards.Count);
    }

    protected override Component Build()
    {
        var names = Column(12, mapLabel, regionLabel).Width(1000).Pin(.5f, .74f);
        return Layers(container.With(new Image(Dark(.4f)).Fill(), names, timerLabel.Pin(.5f, .32f)).Fill());
    }

    protected override void Created()
    {
        RectTransform[] parts = [topBarRect, botBarRect, NextCardRect];
        // Taken before anything is moved. Prepare and CountDown reckon from these positions and
        // not from the current ones, so repeated introductions do not add up their shifts.
        movedParts = [.. parts.Select(rect => (rect, rect.AnchoredPosition))];
        container.Object.Active = false;
    }

    void Prepare(float totalDelay)
    {
        var game = gameService.CurrentGame!;
        container.Object.Active = true;
        container.Object.GetOrAddComponent<Group>().Alpha = 1;
        regionLabel.Value = localizationService.LocalizedOrKey(game.GetRegionName());
        mapLabel.Value = localizationService.Localize("survival_level_title", pveService.GetRegion(game.RegionId)?.Number);
        ShowTime(totalDelay);
        // The sizes read below must be up to date, and a later layout could undo the shifts.
        Rect.LayoutNow();
        foreach (var (rect, position) in movedParts)
        {
            // The top bar leaves upwards by its height plus the safe area; the bottom bar and the
            // next card leave downwards by their own height.
            float away = rect == topBarRect ? rect.Size.Y + safeAreaController.GetSafeArea(revert: true).Height : -rect.Size.Y;
            rect.AnchoredPosition = position + new Vector2(0, away);
        }
    }

    Sequence CountDown(float totalDelay)
    {
        // With a delay of 4 seconds the bars arrive after 1, the overlay fades from 3 to 3.2, and
        // the number and the camera move for all 4.
        var countdown = new Sequence(Object)
            .Insert(0, HideHand)
            .Insert(0, new Tween(Object, totalDelay, () => part => ShowTime(totalDelay * (1 - part))))
            .Insert(0, DrawCameraBack(totalDelay))
            .Insert(overlayShare * totalDelay, container.Object.Get<Group>()!.FadeTo(0, hideTime).Ease(Ease.Linear));
        foreach (var (rect, position) in movedParts) countdown.Insert(0, rect.MoveTo(position, barsShare * totalDelay));
        return countdown;
    }

    Tween DrawCameraBack(float seconds)
    {
        var lens = world.MainCamera!;
        var camera = lens.Object.Get<CombatCamera>()!;
        var place = lens.Object.Pose.Position;
        // The zoom at which the picture starts, from which it runs to 1. With a zoom of 1 and a
        // lens size of 12 it is 1 * 9 / 12 = .75. A perspective camera is moved instead, from the
        // offset back to the place it had when the tween was made.
        float closeUp = camera.Zoom * cameraOrthoSize / lens.Size;
        return new Tween(Object, seconds, () => Show).Ease(Ease.InOutSine);

        void Show(float part)
        {
            if (lens.IsOrthographic) camera.Zoom = float.Lerp(closeUp, 1, part);
            else lens.Object.Pose.Position = place + cameraOffset * (1 - part);
        }
    }

    Sequence Deal()
    {
        var dealing = new Sequence(Object);
        // Cards follow each other by .3 seconds: slot 0 at once, slot 1 at .3, slot 2 at .6. Each
        // step first moves the preview on to slot + 1, so the card being dealt is not shown twice.
        foreach (var (slot, card) in hand.Cards.Index())
            dealing.Insert(cardsShowTime * slot, () =>
            {
                ShowNextCard(slot + 1);
                card.Show(true);
                card.DoApplyAnimation();
            });
        dealing.Follow(Timing.Unscaled); // A lesson may stop the match at this very moment.
        return dealing;
    }

    /// <summary>
    /// Runs at the start of the countdown; the preview then holds slot 0, the first card that Deal
    /// will bring.
    /// </summary>
    void HideHand()
    {
        ShowNextCard(0);
        foreach (var card in hand.Cards) card.Show(false);
    }

    /// <summary>
    /// Rounded up, so 2.1 seconds read as 3 and 0 appears only when no time is left; ShowDelay then
    /// clears the label.
    /// </summary>
    void ShowTime(float seconds) => timerLabel.Value = $"{MathF.Ceiling(seconds)}";

    /// <summary>Shows beside the hand the card that is dealt next. After the last one it shows the first card of the pile.</summary>
    void ShowNextCard(int slot)
    {
        var player = gameService.PlayerId;
        hand.nextCard.ApplyCard(
            gameDeckController.PeekFromHand(player, available: false, slot) ?? gameDeckController.PeekFromDeck(player, 0), -1);
    }
}
