using System.Collections.Concurrent;
using Server.Host;

namespace Server.Ports;

/// <summary>The one thread of the server's logic. The ports hand it their work.</summary>
sealed class ServerThread : IDisposable
{
    const int stepMilliseconds = 5;

    readonly BlockingCollection<Action> work = [];
    readonly Thread thread;

    public ServerThread(LocalServer server)
    {
        thread = new(() => Run(server)) { Name = "Server" };
        thread.Start();
    }

    public void Post(Action action) => work.Add(action);

    public Task<T> Ask<T>(Func<T> question)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        Post(() => answer.SetResult(question()));
        return answer.Task;
    }

    /// <summary>Ends after the work that it has.</summary>
    public void Dispose()
    {
        work.CompleteAdding();
        thread.Join();
    }

    void Run(LocalServer server)
    {
        while (!work.IsCompleted)
        {
            for (int wait = stepMilliseconds; work.TryTake(out var action, wait); wait = 0) Try(server, action);
            Try(server, server.Step);
        }
    }

    static void Try(LocalServer server, Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            server.Failed(error);
        }
    }
}
