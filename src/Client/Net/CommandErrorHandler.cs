using Engine;
using Halden.Ui.Oops;
using Quillfen.Stratum.Logging;

namespace Halden.Net;

/// <summary>Logs what the server complains about. A fatal error that no caller waits for ends the session.</summary>
public sealed class CommandErrorHandler : IInitializable, IDisposable, IDefaultBindGlobal
{
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly OopsPresenter oopsPresenter = null!;
    readonly CancellationTokenSource cts = new();

    /// <summary>Raised for each error. Whoever sends a command without a transaction learns only here that it was refused.</summary>
    public event Action<OnErrorMessageCommand>? Received;

    public void Initialize() => commandServer.RegisterHandler<OnErrorMessageCommand>(OnErrorMessageCommand);

    public void Dispose()
    {
        cts.Cancel();
        commandServer.UnregisterHandler<OnErrorMessageCommand>(OnErrorMessageCommand);
    }

    void OnErrorMessageCommand(OnErrorMessageCommand error)
    {
        EngineConsole.LogError($"Error message received {error.message}\n{error.type} ErrorCode:{error.error_code}");
        Received?.Invoke(error);
        if (error.transactionId != 0 || !error.fatal) return;
        oopsPresenter.SetRestrict(false);
        oopsPresenter.TryShowWindow(OopsReasonEnum.Default, error.message ?? "", error.type ?? "", "message", cts.Token).Forget();
    }
}
