using Engine;
using Halden.App.States;
using Halden.Net;
using Halden.Statistics;
using Quillfen.Stratum.Logging;

namespace Halden.Ui.Oops;

/// <summary>Something went wrong for good: the player can only begin anew. It comes once, however many failures follow.</summary>
public sealed class OopsPresenter : BasePresenter<OopsView>, IDefaultBindGlobal
{
    [ZInject] readonly GlobalStateController globalStateController = null!;
    [ZInject] readonly QvServerFacade metaServer = null!;
    [ZInject] readonly StatisticController statisticController = null!;
    [ZInject] readonly PlayerFolder folder = null!;
    bool restricted;
    BlockedFileException? obstacle;
    OopsReasonEnum currentReason;

    /// <summary>What keeps a server of the program's own from saving; null when nothing does.</summary>
    public Func<BlockedFileException?> FindObstacle { get; set; } = static () => null;

    public override UILayerEnum Layer => UILayerEnum.Oops;
    public override UIFlags Flags => UIFlags.CloseAlready | UIFlags.Animation;
    protected override string Key => settings.oops;

    /// <summary>Reports the failure in any case; false when the window does not open.</summary>
    public Task<bool> TryShowWindow(OopsReasonEnum reason, string message, string type, string area, CancellationToken token) =>
        TryShowWindow(reason, message, type, area, null, token);

    async Task<bool> TryShowWindow(
        OopsReasonEnum reason, string message, string type, string area, BlockedFileException? blocked, CancellationToken token)
    {
        Loop.Current.Try(_ => statisticController.SendClientError(message, type, area), this);
        EngineConsole.Log("Oops TryShowWindow");
        if (Refusal is { } refusal)
        {
            EngineConsole.Log($"Failed to show oops: {refusal}");
            return false;
        }
        currentReason = reason;
        obstacle = blocked ?? folder.FindObstacle() ?? FindObstacle();
        if (!await LoadWindow(token)) return false;
        ShowWindow();
        return true;
    }

    /// <summary>For a flow that has failed and that the player waits for.</summary>
    public Task ShowFailure(Exception error, string area)
    {
        EngineConsole.LogException(error);
        SetRestrict(false);
        return TryShowWindow(OopsReasonEnum.Default, error.Message, "init", area, BlockedFileException.In(error), default);
    }

    /// <summary>While a connection is tried, only its final result may open the window.</summary>
    public void SetRestrict(bool restricted)
    {
        EngineConsole.Log($"OopsPresenter: set restricted {restricted}");
        this.restricted = restricted;
    }

    protected override void OnShow()
    {
        view!.onRestart += globalStateController.Restart;
        try
        {
            view.ApplyReason(currentReason, obstacle);
            metaServer.DisconnectFromMain();
            eventDispatcher.Trigger<OnOopsShown>();
        }
        catch (Exception error)
        {
            EngineConsole.LogException(error);
        }
    }

    protected override void OnHide() => view!.onRestart -= globalStateController.Restart;

    string? Refusal => view != null ? "Already window" : IsLoading ? "Already window (loading)" : restricted ? "Restricted" : null;
}
