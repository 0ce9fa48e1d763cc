/*
 * Shows the jackpot pool with its last winner, and celebrates the player's own jackpot. News from
 * the event dispatcher lands in targetJackpot, and UpdateJackpot brings the labels up to it,
 * counting from currentJackpot. Spin sets lockJackpotUpdate when a jackpot is won; news is then
 * stored but not shown until CelebrateJackpot has closed its popup and lifted the lock.
 */
using System.Numerics;
using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Progression.Profile;
using Halden.Ui;
using Halden.Ui.Animations;
using Halden.Ui.Kit;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Shops.SlotMachine;

// The jackpot: what lies in it, who won it last, and the popup for the player's own.
public sealed partial class SlotsView
{
    /// <summary>
    /// A null winner means that nobody has won yet; the labels then show a dash and a text instead
    /// of the last win.
    /// </summary>
    public sealed record JackpotInfo(long CurrentJackpotValue, long LastWinJackpotValue, UserProfileModel? LastWinnerUserInfo);

    const float jackpotLabelAnimationUpYOffset = 10, countTime = 1;

    [ZInject] readonly ProfilePresenter profilePresenter = null!;
    readonly Text jackpotLabel = Display("", 92), jackpotPopupValue = Display("", 140);
    readonly Text lastJackpotValue = Label("", 36, Colors.Soft), lastJackpotWinner = Label("", 34);
    readonly DefaultButton showLastWinnerProfile = new();
    readonly Stack jackpotPopupRoot = Layers();
    readonly KitButton jackpotPopupButton = new(Tone.Yellow, "general_btn_take", 64) { Glows = true };
    readonly Sparks jackpotSparks = new(60) { IsEndless = true };
    readonly PopupAnimation popupAnimation = new();
    /// <summary>
    /// The first is what the label shows or is counting towards, the second the latest news. They
    /// differ while updates are locked.
    /// </summary>
    JackpotInfo currentJackpot = new(0, 0, null), targetJackpot = new(0, 0, null);
    Vector2 jackpotLabelDefaultPosition;
    /// <summary>From a jackpot's reply to the end of its popup: the emptied pool would give the win away.</summary>
    bool lockJackpotUpdate;
    /// <summary>
    /// Completed by the popup's button; CelebrateJackpot waits on it.
    /// </summary>
    TaskCompletionSource? jackpotPopupUtcs;

    public void UpdateJackpot(bool immediate)
    {
        if (lockJackpotUpdate) return;
        var winner = targetJackpot.LastWinnerUserInfo;
        lastJackpotValue.Value = winner == null ? "–" : GuiHelpers.ToNumberString(targetJackpot.LastWinJackpotValue);
        lastJackpotWinner.Value = winner == null ? localizationService.LocalizedOrKey("slots_no_winner") : Markup.Plain(winner.Nickname);
        long from = currentJackpot.CurrentJackpotValue, to = targetJackpot.CurrentJackpotValue;
        // Moved on before the count ends, so a count that is cut short is followed by one from its
        // goal, not from the number on screen: if 100 to 200 is interrupted by 300, the next runs
        // from 200 to 300.
        currentJackpot = targetJackpot;
        // An older count still running would go on writing its own numbers into the label.
        jackpotLabel.Object.KillTweens();
        if (immediate || from == to) ShowJackpot(to, isRaised: false);
        else CountJackpot(from, to);
    }

    public void OnUpdateJackpotValue(OnUpdateJackpotValue ev)
    {
        // Stored even while locked, so that the update after the popup shows the newest pool.
        targetJackpot = new(ev.CurrentJackpotValue, ev.LastWinJackpotValue, ev.LastWinnerUserInfo);
        UpdateJackpot(immediate: false);
    }

    public void OnJackpotWinnerCommand(OnJackpotHeroChanged ev)
    {
        // Another player's win must not replace the amount of one that is about to be shown.
        if (!lockJackpotUpdate) jackpotPopupValue.Value = GuiHelpers.ToNumberString(ev.Value);
    }

    /// <summary>
    /// A second click does nothing, because TrySetResult ignores a task that is already completed.
    /// </summary>
    public void OnJackpotPopupButtonClick() => jackpotPopupUtcs?.TrySetResult();

    public void OnShowLastJackpotWinner()
    {
        if (slotsController.LastWinnerUserInfo is { } winner) profilePresenter.LoadAndShowWindow(winner, Object.Life).Forget();
    }

    JackpotAnimationWidget BuildMarquee()
    {
        var amount = Layers(Icon("soft", 72).Pin(0, .5f, 56, 0), jackpotLabel.Size(400, 110).Pin(.5f, .5f, 30, 0));
        return new(Layers(Heading("slots_jackpot", 38).Pin(.5f, 1, 0, -30), amount.Fill(new Edges(0, 50, 0, 0))));
    }

    DefaultButton BuildLastWinner()
    {
        var name = Column(0, Small("slots_last_winner"), lastJackpotWinner);
        var row = Row(16, Icon("crown", 56), name.Grow(), lastJackpotValue).Pad(24, 0, 28, 0).On(Well(20, .85f));
        return showLastWinnerProfile.With(row.Fill());
    }

    Stack BuildJackpotPopup() => jackpotPopupRoot.On(Dark(.9f)).With(
        Shine(900).Pin(.5f, .5f, 0, 120),
        Title("slots_jackpot_won", 84).Pin(.5f, .5f, 0, 560),
        Illustration("art/soft_m", 520).Pin(.5f, .5f, 0, 170),
        jackpotSparks.Size(700, 700).Pin(.5f, .5f, 0, 170),
        jackpotPopupValue.Pin(.5f, .5f, 0, -190),
        jackpotPopupButton.Size(700, 172).Pin(.5f, .5f, 0, -560));

    /// <summary>
    /// Runs after the reels have stopped, and returns only when the player has pressed the popup's
    /// button. The amount in the popup is the one OnJackpotWinnerCommand last wrote.
    /// </summary>
    async Task CelebrateJackpot(CancellationToken token)
    {
        // Otherwise ShowRewardsAndReset would start the next spin once the popup is closed.
        ForceDisableAutoSpin();
        spinButton.IsInteractable = false;
        audioController.PlaySound(AudioConstant.largeWin);
        await Wait.Seconds(.5, Timing.Scaled, token);
        jackpotPopupRoot.Object.Active = true;
        popupAnimation.Animate(jackpotPopupRoot.Object, ignoreTimeScale: false);
        jackpotSparks.Play();
        // Releases anyone still waiting on an earlier popup, whose source is about to be replaced
        // and could no longer be completed.
        jackpotPopupUtcs?.TrySetCanceled();
        jackpotPopupUtcs = new();
        await jackpotPopupUtcs.Task.WaitAsync(token);

        jackpotPopupRoot.Object.Active = false;
        spinButton.IsInteractable = true;
        // Must come before UpdateJackpot, which returns at once while the lock is set.
        lockJackpotUpdate = false;
        UpdateJackpot(immediate: false);
        victory = SlotsSpinStateEnum.None;
    }

    /// <summary>The label hops with each new number.</summary>
    void CountJackpot(long from, long to)
    {
        long shown = from;
        bool isRaised = false;
        // The last step may leave the label raised, so the end puts it down on the exact goal.
        new Tween(jackpotLabel.Object, countTime, () => Step).Then(() => ShowJackpot(to, isRaised: false));

        void Step(float part)
        {
            long value = Helper.Lerp(from, to, part);
            // Frames that bring no new number are skipped, so the hops follow the number and not
            // the frame rate.
            if (value == shown) return;
            shown = value;
            isRaised = !isRaised;
            ShowJackpot(value, isRaised);
        }
    }

    void ShowJackpot(long value, bool isRaised)
    {
        jackpotLabel.Value = GuiHelpers.ToNumberString(value);
        // Reckoned from the resting position, not the present one, so that hops cannot add up.
        jackpotLabel.Rect.AnchoredPosition = jackpotLabelDefaultPosition + new Vector2(0, isRaised ? jackpotLabelAnimationUpYOffset : 0);
    }
}
