using Engine;
using Halden.Common;
using Halden.Data.Profile;
using Halden.Net;
using Quillfen.Stratum.Events;
using Quillfen.Stratum.Logging;

namespace Halden.Shops.SlotMachine;

/// <summary>The jackpot has changed; without a winner nobody has won it yet.</summary>
public sealed record OnUpdateJackpotValue(long CurrentJackpotValue, long LastWinJackpotValue, UserProfileModel? LastWinnerUserInfo);

/// <summary>Knows what the server says of the jackpot.</summary>
public sealed class SlotsController : IInitializable, IDisposable, IDefaultBindGlobal
{
    /// <summary>What the last winner won, as long as there is none.</summary>
    const long stubValue = 483567;

    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly UserController userController = null!;
    readonly CancellationTokenSource cts = new();
    PlayerId lastJackpotWinnerId;

    public long CurrentJackpotValue { get; private set; }
    public long LastWinJackpotValue { get; private set; }
    public UserProfileModel? LastWinnerUserInfo { get; private set; }

    public void Initialize() => commandServer.RegisterHandler<OnJackpotValueCommand>(OnJackpotValueCommand);

    public void Dispose()
    {
        cts.Cancel();
        commandServer.UnregisterHandler<OnJackpotValueCommand>(OnJackpotValueCommand);
    }

    public void SendJackpotUpdate() => eventDispatcher.Trigger(new OnUpdateJackpotValue(CurrentJackpotValue, LastWinJackpotValue, LastWinnerUserInfo));

    void OnJackpotValueCommand(OnJackpotValueCommand ev)
    {
        (CurrentJackpotValue, LastWinJackpotValue) = (ev.value, ev.lastWinnerValue);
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

    async Task UpdateUserInfoCommand(CancellationToken token)
    {
        LastWinnerUserInfo = await userController.GetUserInfo(lastJackpotWinnerId, token);
        SendJackpotUpdate();
    }
}
