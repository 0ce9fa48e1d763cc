using System.Collections.Concurrent;
using System.Diagnostics;
using Server.Host;

namespace Server.Ports;

/// <summary>The one thread of the server's logic. The ports hand it their work.</summary>
sealed class ServerThread : IDisposable
{
    const int stepMilliseconds = 5;

    readonly BlockingCollection<Action> work = [];
    readonly LocalServer server;
    readonly Thread thread;

    public ServerThread(LocalServer server)
    {
        this.server = server;
        thread = new(Run) { Name = "Server" };
        thread.Start();
    }

    public void Post(Action action) => work.Add(action);

    /// <summary>
    /// Ends when the work is done. A caller who waits for that before he posts more never has more than one place in the queue.
    /// </summary>
    public Task Do(Action action)
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        Post(() =>
        {
            Try(action);
            done.SetResult();
        });
        return done.Task;
    }

    public async Task<T> Ask<T>(Func<T> question) where T : notnull
    {
        T? answer = default;
        await Do(() => answer = question());
        return answer ?? throw new InvalidOperationException("The server has failed");
    }

    /// <summary>Ends after the work that it has.</summary>
    public void Dispose()
    {
        work.CompleteAdding();
        thread.Join();
    }

    /// <summary>A step comes when it is due, however much work waits.</summary>
    void Run()
    {
        var sinceStep = Stopwatch.StartNew();
        while (!work.IsCompleted)
        {
            int wait = (int)Math.Max(0, stepMilliseconds - sinceStep.ElapsedMilliseconds);
            if (work.TryTake(out var action, wait)) Try(action);
            if (sinceStep.ElapsedMilliseconds < stepMilliseconds) continue;
            Try(server.Step);
            sinceStep.Restart();
        }
    }

    void Try(Action action)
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
