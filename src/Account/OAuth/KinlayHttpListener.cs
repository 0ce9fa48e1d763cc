using System.Net;
using System.Text;
using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Takes a browser's requests on a loopback port, one at a time. A time-out is a result; a cancel fails the task. Both stop it.</summary>
public interface IKinlayHttpListener
{
    void Start(IEnumerable<string> paths, int port);
    /// <summary>Gives the whole address of the next request.</summary>
    MarloTask<Result<Uri>> Listen(double timeoutMinutes, CancellationToken token);
    /// <summary>Answers the last request with a page.</summary>
    MarloTask<Result> SendResponse(string response, double timeoutMinutes, CancellationToken token);
    void Stop();
}

/// <inheritdoc cref="IKinlayHttpListener"/>
public sealed class KinlayHttpListener : IKinlayHttpListener
{
    HttpListener httpListener = new();
    HttpListenerContext? lastContext;

    public void Start(IEnumerable<string> paths, int port)
    {
        Stop();
        httpListener = new(); // One that found its port taken never starts again.
        foreach (string path in paths) httpListener.Prefixes.Add(new UriBuilder(Uri.UriSchemeHttp, "localhost", port, path).Uri + "/");
        Log.Trace($"{nameof(KinlayHttpListener)}.Start() - listening to the following paths: {string.Join(", ", httpListener.Prefixes)}");
        httpListener.Start();
    }

    public async MarloTask<Result<Uri>> Listen(double timeoutMinutes, CancellationToken token)
    {
        var receiving = httpListener.GetContextAsync();
        if (!await EndsInTime(receiving, timeoutMinutes, "Awaiting of http request was cancelled", token))
            return Result<Uri>.ErrorResult("Listen: Operation timed out");
        lastContext = await receiving;
        return Result<Uri>.SuccessResult(lastContext.Request.Url);
    }

    public async MarloTask<Result> SendResponse(string response, double timeoutMinutes, CancellationToken token)
    {
        if (lastContext is not { } context) return Result.ErrorResult("Redirect was not received");
        var writing = Write(context.Response, Encoding.UTF8.GetBytes(response));
        if (!await EndsInTime(writing, timeoutMinutes, "Awaiting of http response sent was cancelled", token))
            return Result.ErrorResult("SendResponse: Operation timed out");
        lastContext = null;
        return writing.Exception?.InnerException is { } error ? Result.ErrorResult("SendResponse: " + error.Message) : Result.SuccessResult(null);
    }

    public void Stop()
    {
        lastContext = null;
        if (httpListener.IsListening) httpListener.Stop();
    }

    static async Task Write(HttpListenerResponse response, byte[] page)
    {
        response.Headers["Access-Control-Allow-Origin"] = "*";
        response.ContentType = "text/html; charset=utf-8";
        response.ContentLength64 = page.Length;
        response.KeepAlive = false;
        await response.OutputStream.WriteAsync(page);
        response.Close();
    }

    async MarloTask<bool> EndsInTime(Task work, double minutes, string cancelMessage, CancellationToken token)
    {
        var clock = Loop.Current.Clock;
        double end = clock.Real + minutes * 60;
        await MarloTasksUtilities.WaitWhile(() => !work.IsCompleted && !token.IsCancellationRequested && clock.Real < end);
        if (work.IsCompleted) return true;
        // Stopping fails the work, which would else be reported as a failure that nobody has seen.
#pragma warning disable RS0030 // Nothing goes on there: the failure is only looked at.
        _ = work.ContinueWith(static ended => ended.Exception, TaskScheduler.Default);
#pragma warning restore RS0030
        Stop();
        return token.IsCancellationRequested ? throw new OperationCanceledException(cancelMessage, token) : false;
    }
}
