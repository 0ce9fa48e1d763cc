/*
 * Runs a spin from payment to prize. Spin takes the price, starts the reels, asks the server for a
 * pattern and hands it to StopSpin, which picks the symbols and sets victory. The reels then
 * report to OnSpinReady one by one; the last one sets SpinComplete and starts ShowRewardsAndReset,
 * which empties the reward queue and, with auto-spin on, calls Spin again. SpinComplete guards the
 * cycle: while it is false no second spin starts and the window can't be closed.
 */
using Engine;
using Halden.Cards.Rewards;
using Halden.Cards.RewardWindow;
using Halden.Common;
using Halden.Data;
using Halden.Data.Inventory;
using Halden.Services.Audio;
using Halden.Ui.Hint;
using Halden.Ui.TopBar;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.SlotMachine;

// A spin: the price, the server's pattern, the stop, the prize. The prize waits in the queue until the last reel rests.
public sealed partial class SlotsView
{
    const float timeToStop = 1, timeToReward = 1, autoSpinDelay = 1;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly RewardsController rewardsController = null!;
    [ZInject] readonly RewardsPresenter rewardsPresenter = null!;
    [ZInject] readonly SlotsController slotsController = null!;
    [ZInject] readonly UserInventoryController userInventoryController = null!;
    /// <summary>
    /// The outcome of the latest spin, set in StopSpin and read when the reels have come to rest.
    /// </summary>
    SlotsSpinStateEnum victory;
    bool autoSpin;
    /// <summary>
    /// How many reels have come to rest in this spin.
    /// </summary>
    int spinReady;

    /// <summary>
    /// The initial true goes straight into the backing field without running the setter, so no
    /// button is touched during construction.
    /// </summary>
    public bool SpinComplete
    {
        get;
        private set
        {
            field = value;
            flagCloseButton.IsInteractable = value;
            // The film's window shows whatever waits in the queue, a prize too.
            filmGate.IsInteractable = value && !autoSpin;
        }
    } = true;

    /// <summary>A prize is being shown, and next whatever comes meanwhile. A second showing would share the reward window and close it.</summary>
    public bool IsShowingPrize { get; private set; }

    /// <summary>
    /// With a delay of 0 a spin is never called off for want of auto-spin.
    /// </summary>
    public void OnSpinClick() => Spin(0, timeToStop, Object.Life, isDebugJackpot: false).Forget();
    public void StartJackpot() => Spin(0, timeToStop, Object.Life, isDebugJackpot: true).Forget();

    public void OnAutoSpinClick(bool active)
    {
        // Only the change from off to on starts a spin. If one is already turning, Spin turns the
        // call away, and auto-spin takes over when that one ends.
        bool begins = active && !autoSpin;
        autoSpin = active;
        // The setter of SpinComplete does not run when only autoSpin changes, so the gate is set
        // here too.
        filmGate.IsInteractable = SpinComplete && !autoSpin;
        if (begins) OnSpinClick();
        // Switched off while a prize is shown: no spin will end and free the button.
        else if (!active && SpinComplete) spinButton.IsSpinActive = false;
    }

    /// <summary>
    /// A spin already turning still runs to its end, but no other follows; one still in its delay
    /// is called off before it is paid.
    /// </summary>
    public void ForceDisableAutoSpin()
    {
        autoSpin = false;
        spinButton.ResetState();
    }

    /// <param name="delay">Seconds between two spins of auto-spin, in which the player can still end it.</param>
    /// <param name="time">How long the reels turn at full speed after the server's reply.</param>
    public async Task Spin(float delay, float time, CancellationToken token, bool isDebugJackpot)
    {
        // A spin is under way, so this call starts none. The button is reset only if auto-spin is
        // off.
        if (!SpinComplete)
        {
            await Wait.Seconds(.02, Timing.Scaled, token);
            if (autoSpin) return;
            spinButton.ResetState();
            EngineConsole.Log("Reset state");
            return;
        }
        // Set before the first wait, so that a second click during the delay is turned away above.
        SpinComplete = false;
        spinReady = 0;
        await Wait.Seconds(delay, Timing.Scaled, token);
        // Auto-spin passes a delay of 1 second; if it is switched off within that second, the spin
        // ends here. TryPay is then not reached, and nothing is charged.
        bool isCalledOff = delay > 0 && !autoSpin;
        if (isCalledOff || !TryPay())
        {
            SpinComplete = true;
            await Wait.Seconds(.5, Timing.Scaled, token);
            spinButton.ResetState();
            return;
        }
        foreach (var reel in reels) reel.StartSpin();
        machine.Run();
        string? pattern = await AskForPattern(isDebugJackpot, token);
        // Locked as soon as the reply is known, since the reels go on turning for a while and the
        // pool must not change meanwhile.
        if (slotsService.IsJackpotPattern(pattern)) lockJackpotUpdate = true;
        await Wait.Seconds(time, Timing.Scaled, token);
        StopSpin(pattern);
    }

    public void StopSpin(string? pattern)
    {
        // GetLine throws on an unknown id, which would leave the reels turning; such a reply is
        // shown as a loss instead.
        if (pattern is { Length: > 0 } && !slotsService.GetAllPatternIds().Contains(pattern))
        {
            EngineConsole.LogError($"Unknown pattern id <{pattern}>");
            pattern = null;
        }
        // A loss has no line, so three different symbols are drawn, which can't look like three of
        // a kind.
        string[] line = slotsService.GetLine(pattern, out victory) ?? [.. symbols.Keys.Shuffle().Take(3)];
        EngineConsole.Log($"Spin {victory}, line {string.Join("##", line)}");
        // A pattern shorter than the reels is filled up with symbols other than its first: after
        // two cherries the third reel shows anything but a cherry.
        foreach (var (i, reel) in reels.Index())
            reel.StopSpin(i < line.Length ? line[i] : GetRandomSymbol(line.FirstOrDefault()), victory != SlotsSpinStateEnum.None);
    }

    public string GetRandomSymbol(string? except) => symbols.Keys.Where(id => id != except).Shuffle().First();

    public void OnSpinReady(Reel reel)
    {
        audioController.PlaySound(AudioConstant.reelStop);
        spinReady++;
        if (spinReady < reels.Length) return;
        machine.Stop(hasWon: victory != SlotsSpinStateEnum.None);
        // Must precede ShowRewardsAndReset, whose loop pulls rewards only while no spin is
        // turning.
        SpinComplete = true;
        ShowRewardsAndReset(Object.Life).Forget();
    }

    public async Task ShowRewardsAndReset(CancellationToken token)
    {
        if (!autoSpin) spinButton.ResetState();
        IsShowingPrize = true;
        try
        {
            if (victory == SlotsSpinStateEnum.Jackpot) await CelebrateJackpot(token);
            else if (victory == SlotsSpinStateEnum.Victory) audioController.PlaySound(AudioConstant.smallWin);
            // The next spin may begin meanwhile; what is in the queue then is its prize.
            while (SpinComplete && rewardsController.PullRewards(out var batch, out string? chestId))
                await ShowBatch(batch, chestId, token);
        }
        finally
        {
            // Cleared on cancellation too; while it is set, the presenter does not show newly
            // received rewards.
            IsShowingPrize = false;
        }
        // Reached only if the showing was not cancelled. If the player has begun a spin meanwhile,
        // Spin turns this call away.
        if (autoSpin) Spin(autoSpinDelay, timeToStop, token, isDebugJackpot: false).Forget();
    }

    /// <summary>
    /// Takes the price at once, before the server is asked; AskForPattern gives it back if the
    /// request was not sent.
    /// </summary>
    bool TryPay()
    {
        var price = slotsService.GetSpinPrice();
        bool canPay = userInventoryController.CanSpendPrice(price);
        if (canPay) userInventoryController.SpendPrice(price);
        else hintPresenter.Say("hint_not_enough_chips", HintTypeEnum.Bad);
        return canPay;
    }

    /// <summary>None when the server has not answered in time.</summary>
    async Task<string?> AskForPattern(bool isDebugJackpot, CancellationToken token)
    {
        try
        {
            return await slotsController.WaitSpinEnded(isDebugJackpot, token,
                onNotSent: () => userInventoryController.AddItems(slotsService.GetSpinPrice().GetItems()));
        }
        catch (OperationCanceledException)
        {
            EngineConsole.LogError("Spin cancelled!");
            return null;
        }
    }

    /// <summary>The whole batch is added to what the player owns, also when its showing is cancelled halfway.</summary>
    async Task ShowBatch(ItemData[] batch, string? chestId, CancellationToken token)
    {
        bool isChest = !string.IsNullOrEmpty(chestId);
        // A chest stays one group, while other rewards are split by type: two currencies and a
        // card make two groups, the money shown on the machine and the card in the reward window.
        Queue<ItemData[]> groups = new(isChest ? [batch] : batch.GroupBy(item => item.type).Select(group => group.ToArray()));
        try
        {
            while (groups.TryDequeue(out var group))
            {
                if (!isChest && group[0].type == RewardTypeEnum.Currency) await ShowMoney(group, token);
                else await ShowInRewardWindow(group, chestId, token);
            }
        }
        finally
        {
            // Holds only the groups whose showing has not begun, since a group leaves the queue
            // first and is then added by its own method. After a full showing it is empty.
            userInventoryController.AddKeptItems(groups.SelectMany(group => group));
        }
    }

    async Task ShowMoney(ItemData[] money, CancellationToken token)
    {
        rewardBack.Object.Active = true;
        // Added before the wait, so that a cancelled showing does not lose the money.
        userInventoryController.AddItems(money);
        OnTopBarFloatIcon.Raise(eventDispatcher, rewardPosition.Rect.Position, money);
        await Wait.Seconds(timeToReward, Timing.Scaled, token);
        rewardBack.Object.Active = false;
    }

    async Task ShowInRewardWindow(ItemData[] rewards, string? chestId, CancellationToken token)
    {
        try
        {
            // The window is told not to apply the rewards, because the finally block adds them;
            // otherwise they would count twice.
            await rewardsPresenter.LoadOrShowWindow(
                hasFloatIcons: true, autoSpin, applyRewards: false, rewardPosition.Rect.Position, title: "", chestId, rewards, token);
        }
        finally
        {
            userInventoryController.AddKeptItems(rewards);
            if (rewardsPresenter.IsShown) rewardsPresenter.CloseWindow();
        }
    }
}
