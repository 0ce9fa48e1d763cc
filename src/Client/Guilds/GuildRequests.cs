using Engine;
using Halden.Data;
using Halden.Guilds.Commands;
using Halden.Net;
using Halden.Services.Localization;
using Halden.Ui.Hint;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Guilds;

/// <summary>Takes questions and wishes to the guilds' server, and tells the player why a wish was refused.</summary>
public sealed class GuildRequests : IInitializable, IDisposable, IDefaultBindGlobal
{
    const string noReason = "guild_refused";

    [ZInject] readonly CommandErrorHandler errors = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly LocalizationService localizationService = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly ServerQuestions questions = null!;

    CancellationTokenSource cts = new();
    Task lastQuestion = Task.CompletedTask;
    OnErrorMessageCommand? lastError;

    /// <summary>Ends with the connection: nobody answers what was asked on an earlier one.</summary>
    public CancellationToken Connection => cts.Token;

    public void Initialize() => errors.Received += OnError;

    public void Dispose()
    {
        errors.Received -= OnError;
        cts.Cancel();
    }

    public void BeginConnection()
    {
        cts.Cancel();
        cts = new();
    }

    /// <summary>A reply does not say which question it answers, so each question waits until the one before has its reply.</summary>
    public Task<TReply> Ask<TReply>(IData question, CancellationToken token) where TReply : class, IData
    {
        var answer = new TaskCompletionSource<TReply>();
        lastQuestion = AskAfter(lastQuestion, Connection);
        return answer.Task;

        async Task AskAfter(Task earlier, CancellationToken connection)
        {
            // The caller may give up. The reply still comes, and must not be taken for that of the next question.
            using var givingUp = token.Register(() => answer.TrySetCanceled(token));
            await earlier;
            if (answer.Task.IsCompleted) return;
            try
            {
                answer.TrySetResult(await questions.Ask<TReply>(question, connection));
            }
            catch (OperationCanceledException)
            {
                answer.TrySetCanceled(connection);
            }
            catch (Exception error)
            {
                answer.TrySetException(error);
            }
        }
    }

    /// <summary>Whether the server has committed the wish.</summary>
    /// <param name="failure">For the log, when it has not.</param>
    public async Task<bool> Commit(IData wish, string failure, CancellationToken token)
    {
        lastError = null;
        if (await commandServer.SendCommandWithTransaction(wish, token)) return true;
        EngineConsole.LogError(failure);
        Explain(lastError?.Refuses(wish.GetType()) == true ? lastError : null);
        return false;
    }

    void OnError(OnErrorMessageCommand error)
    {
        lastError = error;
        if (error.Refuses(typeof(SendToGuildChatCommand))) Explain(error);
    }

    void Explain(OnErrorMessageCommand? error)
    {
        if (!localizationService.TryLocalize(error?.local_key ?? noReason, out string reason))
            reason = localizationService.LocalizedOrKey(noReason);
        hintPresenter.SafeLoadAndShowWindow(reason, HintTypeEnum.Bad).Forget();
    }
}
