using Engine;
using Quillfen.Kinlay.Common;
using Quillfen.Stratum.MarloTasks;
using static Quillfen.Kinlay.OAuth.OAuthUtilities;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Brings the game's window back after the browser.</summary>
public interface IActiveWindowSelector
{
    nint GetActiveWindow();
    void BringWindowToFront(nint handle);
}

/// <summary>
/// Opens the sign-in page in the player's browser and hears its answer on a loopback port. That takes two requests:
/// a browser never sends a fragment, so the first gets a page that sends the answer again as a query.
/// </summary>
public sealed class LocalhostOAuthController(
    LocalhostOAuthSettings settings, IOAuthResultParser? parser = null, IKinlayHttpListener? listener = null,
    IUrlOpener? urlOpener = null, IActiveWindowSelector? windowSelector = null) : IOAuthController
{
    public const string DEFAULT_REDIRECT_DATA = """
        <html><head></head><body><script>
        if (!location.pathname.includes("/parse")) {{
          const address = location.href, hasAnchor = address.includes("#"), start = address.indexOf(hasAnchor ? "#" : "?");
          location.replace("/local_oauth/parse?" + (start < 0 ? "" : address.slice(start + 1)) + (hasAnchor ? "&__use_anchor__=1" : ""));
        }} else {{
          document.body.innerText = "Please return to the app.";
          location.replace("{0}");
        }}
        </script></body></html>
        """;
    const string name = nameof(LocalhostOAuthController), parsePath = LocalPath + "/parse";
    const string refusal = "<html><body>This answer does not belong to the sign-in that the game is waiting for.</body></html>";
    const double listenMinutes = 5, answerMinutes = 1;

    readonly IOAuthResultParser parser = parser ?? new DefaultOAuthParser();
    readonly IKinlayHttpListener listener = listener ?? new KinlayHttpListener();
    readonly IUrlOpener urlOpener = urlOpener ?? new UrlOpener(new SystemEvents());
    nint window;

    public void Login(OAuthConnectionSettings connection, Action<Result<OAuthTokenData>> callback, CancellationToken token) =>
        LoginAsync(connection, token).Done(callback).Fail(error => callback(error is OperationCanceledException
            ? new() { Cancelled = true, ErrorMessage = "Operation was canceled with token" }
            : Result<OAuthTokenData>.ExceptionResult(error)));

    public async MarloTask<Result<OAuthTokenData>> LoginAsync(OAuthConnectionSettings connection, CancellationToken token)
    {
        var attempt = new OAuthAttempt(connection);
        window = windowSelector?.GetActiveWindow() ?? 0;
        try
        {
            listener.Start([LocalPath, parsePath], settings.Port);
            Log.Trace($"{name}. Opening URL: {ForLog(attempt.Address)}");
            urlOpener.OpenUrl(attempt.Address);
            return await AwaitAnswer(attempt, token);
        }
        finally
        {
            StopHttpListener();
        }
    }

    public void Logout() => listener.Stop();

    public string GetLocalResponse() =>
        settings.TestReturnData ?? string.Format(DEFAULT_REDIRECT_DATA, GetOAuthRedirectUri(settings.IsDev, sandbox: null, isUsingPostFormProxy: false));

    /// <summary>Anybody on this machine and any web page can call the port: what they send does not end the wait.</summary>
    async MarloTask<Result<OAuthTokenData>> AwaitAnswer(OAuthAttempt attempt, CancellationToken token)
    {
        while (true)
        {
            var request = await listener.Listen(listenMinutes, token);
            if (!request.Success) return Failed(request);
            var address = request.Data!;
            if (!address.AbsolutePath.StartsWith(parsePath, StringComparison.Ordinal))
            {
                Log.Trace($"{name}. Got request to {ForLog(address.AbsoluteUri)}. Seding Response...");
                var sent = await listener.SendResponse(GetLocalResponse(), answerMinutes, token);
                if (!sent.Success) return Failed(sent);
            }
            else if (attempt.IsAnsweredBy(address)) return await Accept(address, attempt.Connection.ResponseType, token);
            else
            {
                Log.Warning($"{name}. An answer that does not belong to this login is refused");
                await listener.SendResponse(refusal, answerMinutes, token);
            }
        }
    }

    async MarloTask<Result<OAuthTokenData>> Accept(Uri answer, OAuthResponseType responseType, CancellationToken token)
    {
        Log.Trace($"{name}. Redirected to second url: {ForLog(answer.AbsoluteUri)}");
        var sent = await listener.SendResponse(GetLocalResponse(), answerMinutes, token);
        Log.Assert(sent.Success, "Sending result to the final OAuth page ended with error: " + sent.ErrorMessage);
        return parser.GetOAuthResult(answer.AbsoluteUri, responseType);
    }

    void StopHttpListener()
    {
        listener.Stop();
        windowSelector?.BringWindowToFront(window);
    }

    static Result<OAuthTokenData> Failed<T>(Result<T> step) =>
        step.Cancelled ? Result<OAuthTokenData>.CanceledResult() : Result<OAuthTokenData>.ErrorResult(step.ErrorMessage);
}
