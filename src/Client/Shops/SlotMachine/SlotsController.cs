using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Net;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.SlotMachine;

/// <summary>The jackpot has changed; without a winner nobody has won it yet.</summary>
public sealed record OnUpdateJackpotValue(long CurrentJackpotValue, long LastWinJackpotValue, UserProfileModel? LastWinnerUserInfo);

/// <summary>Somebody has just won the jackpot.</summary>
public sealed record OnJackpotHeroChanged(bool IsSelfJackpot, long Value);

/// <summary>Asks the server for spins, and knows what it says of the jackpot.</summary>
public sealed class SlotsController : IInitializable, IDisposable, IDefaultBindGlobal
{
    /// <summary>Stands for the last winner's prize while nobody has won yet. The window shows a dash instead.</summary>
    const long stubValue = 483567;
    const double replyTimeout = 15;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly SlotsService slotsService = null!;
    [ZInject] readonly UserController userController = null!;
    readonly CancellationTokenSource cts = new();
    /// <summary>Replies come in the order of the spins. One that was given up stays here, and so takes its own late reply.</summary>
    readonly Queue<TaskCompletionSource<string>> unansweredSpins = [];
    PlayerId lastJackpotWinnerId;

    public long CurrentJackpotValue { get; set; }
    public long LastWinJackpotValue { get; set; }
    public UserProfileModel? LastWinnerUserInfo { get; set; }

    public void Initialize()
    {
        commandServer.RegisterHandler<OnSlotSpinCommand>(OnSlotSpinCommand);
        commandServer.RegisterHandler<OnSlotsAdAvailableCommand>(OnSlotsAdAvailableCommand);
        commandServer.RegisterHandler<OnJackpotValueCommand>(OnJackpotValueCommand);
        commandServer.RegisterHandler<OnJackpotWinnerCommand>(OnJackpotWinnerCommand);
        eventDispatcher.Subscribe<OnRestart>(unansweredSpins.Clear);
    }

    public void Dispose()
    {
        cts.Cancel();
        commandServer.UnregisterHandler<OnSlotSpinCommand>(OnSlotSpinCommand);
        commandServer.UnregisterHandler<OnSlotsAdAvailableCommand>(OnSlotsAdAvailableCommand);
        commandServer.UnregisterHandler<OnJackpotValueCommand>(OnJackpotValueCommand);
        commandServer.UnregisterHandler<OnJackpotWinnerCommand>(OnJackpotWinnerCommand);
        eventDispatcher.Unsubscribe<OnRestart>(unansweredSpins.Clear);
    }

    /// <summary>Gives the pattern that the reels must show, empty for a loss. It is cancelled when no reply comes in time.</summary>
    /// <param name="onNotSent">The server never heard of the spin and has taken no price.</param>
    public async Task<string> WaitSpinEnded(bool isDebugJackpot, CancellationToken cancellationToken, Action? onNotSent = null)
    {
        EngineConsole.Log("Wait spin result...");
        IData command = isDebugJackpot ? new SlotsDebugJackpotCommand() : new SlotsSpinCommand();
        if (!await commandServer.SendCommandAndForget(command, cancellationToken))
        {
            EngineConsole.Log("Spin failed!");
            onNotSent?.Invoke();
            return "";
        }
        var reply = new TaskCompletionSource<string>();
        unansweredSpins.Enqueue(reply);
        double deadline = clock.Real + replyTimeout;
        // The reply is awaited itself, so that the caller hears of it before the new jackpot that follows it.
        await Task.WhenAny(reply.Task, Wait.Until(() => reply.Task.IsCompleted || clock.Real >= deadline, cancellationToken));
        if (!reply.Task.IsCompleted) throw new OperationCanceledException();
        EngineConsole.Log("Spin success!");
        return await reply.Task;
    }

    public void SendJackpotUpdate() =>
        eventDispatcher.Trigger(new OnUpdateJackpotValue(CurrentJackpotValue, LastWinJackpotValue, LastWinnerUserInfo));

    public void OnSlotsAdAvailableCommand(OnSlotsAdAvailableCommand ev) => slotsService.SetAdAvailable(ev.isAvailable);

    public void OnJackpotWinnerCommand(OnJackpotWinnerCommand ev) =>
        eventDispatcher.Trigger(new OnJackpotHeroChanged(ev.winner == userController.UserId, ev.jackpotValue));

    public void OnJackpotValueCommand(OnJackpotValueCommand ev)
    {
        CurrentJackpotValue = ev.value;
        LastWinJackpotValue = ev.lastWinnerValue;
        if (ev.lastWinner == Constants.noPlayer)
        {
            EngineConsole.Log("Jackpot winner can't be found. Will showed stub");
            LastWinJackpotValue = stubValue;
        }
        else if (ev.lastWinner != lastJackpotWinnerId)
        {
            lastJackpotWinnerId = ev.lastWinner;
            UpdateUserInfoCommand(cts.Token).Forget();
            return;
        }
        SendJackpotUpdate();
    }

    public async Task UpdateUserInfoCommand(CancellationToken token)
    {
        LastWinnerUserInfo = await userController.GetUserInfo(lastJackpotWinnerId, token);
        SendJackpotUpdate();
    }

    void OnSlotSpinCommand(OnSlotSpinCommand ev)
    {
        if (unansweredSpins.TryDequeue(out var spin)) spin.SetResult(ev.patternId);
    }
}
