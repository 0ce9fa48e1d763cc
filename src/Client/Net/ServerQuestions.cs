using Engine;
using Quillfen.Stratum.Data;

namespace Halden.Net;

/// <summary>Asks what the server answers with a reply or refuses with an error, so that nobody waits for a reply in vain.</summary>
public sealed class ServerQuestions : IDefaultBindGlobal
{
    [ZInject] readonly CommandErrorHandler errors = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;

    /// <summary>The caller goes on before the next command is read.</summary>
    /// <exception cref="InvalidOperationException">The server has refused.</exception>
    public async Task<T> Ask<T>(IData request, CancellationToken token) where T : class, IData
    {
        string name = request.GetType().Name;
        using var asking = CancellationTokenSource.CreateLinkedTokenSource(token);
        errors.Received += OnError;
        try
        {
            return await commandServer.SendCommandAndWait<T>(request, asking.Token)
                ?? throw new InvalidDataException($"The answer to {name} can't be read");
        }
        catch (OperationCanceledException) when (!token.IsCancellationRequested)
        {
            throw new InvalidOperationException($"The server has refused {name}");
        }
        finally
        {
            errors.Received -= OnError;
        }

        void OnError(OnErrorMessageCommand error)
        {
            if (error.Refuses(request.GetType())) asking.Cancel();
        }
    }
}
