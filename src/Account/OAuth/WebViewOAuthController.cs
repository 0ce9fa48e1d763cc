using Quillfen.Kinlay.Common;
using Quillfen.Kinlay.WebView;
using static Quillfen.Kinlay.Common.KinlayConstants.ApiRequests;
using static Quillfen.Kinlay.OAuth.OAuthUtilities;

namespace Quillfen.Kinlay.OAuth;

/// <summary>Shows the sign-in page in a web view and watches for the page with the answer. Each login is answered exactly once.</summary>
public sealed class WebViewOAuthController : IOAuthController, IDisposable
{
    const string name = nameof(WebViewOAuthController);

    readonly IOAuthResultParser parser;
    readonly IWebViewAdapter webView;
    OAuthAttempt? attempt;
    Action<Result<OAuthTokenData>>? pending;
    bool isDisposed;

    /// <param name="webView">By default one that shows nothing. The factory hands in that of the platform.</param>
    public WebViewOAuthController(IOAuthResultParser? parser = null, IWebViewAdapter? webView = null)
    {
        this.parser = parser ?? new DefaultOAuthParser();
        this.webView = webView ?? new EditorWebViewAdapter();
        this.webView.OnPageStarted += OnPageStarted;
        this.webView.OnPageErrorReceived += OnErrorReceived;
        this.webView.OnClosed += OnClosed;
    }

    public void Login(OAuthConnectionSettings settings, Action<Result<OAuthTokenData>> callback, CancellationToken token)
    {
        Log.AssertNotNull(settings, "Checking connection settings");
        Log.AssertFalse(isDisposed, $"{name} is disposed!");
        attempt = new(settings);
        Log.Trace($"{name}.Login() request : {ForLog(attempt.Address)}");
        if (webView is ICloseableWebView closeable)
        {
            if (settings.CloseUrls is not { Length: > 0 })
            {
                const string message = $"{name}.Login(Connection settings.CloseUrls is null or empty)";
                Log.Error(message);
                callback(Result<OAuthTokenData>.ErrorResult(message));
                return;
            }
            closeable.CloseUrls = settings.CloseUrls;
        }
        pending = callback;
        webView.Show(attempt.Address);
    }

    public void Logout()
    {
        Log.AssertFalse(isDisposed, $"{name} is disposed!");
        Log.Trace($"{name}.Logout()");
        webView.ClearCookies();
        webView.Hide();
    }

    public void Dispose()
    {
        if (isDisposed) return;
        isDisposed = true;
        webView.OnPageStarted -= OnPageStarted;
        webView.OnPageErrorReceived -= OnErrorReceived;
        webView.OnClosed -= OnClosed;
    }

    void OnPageStarted(string address)
    {
        if (attempt == null) return;
        string? redirectUrl = attempt.Connection.RedirectUrl;
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || !Uri.TryCreate(redirectUrl, UriKind.Absolute, out var redirect))
            Log.Trace($"{name}.OnPageStarted(uri are not well formed : {ForLog(address)}, {ForLog(redirectUrl)})");
        else if (!IsResultPage(page, redirect)) Log.Trace($"{name}.OnPageStarted(skip page: {ForLog(address)})");
        else if (!attempt.IsAnsweredBy(page)) Log.Warning($"{name}. An answer that does not belong to this login is refused");
        else
        {
            var result = parser.GetOAuthResult(address, attempt.Connection.ResponseType);
            Log.Trace($"{name}.OnPageStarted(url for results : {ForLog(address)}). Result received: {result.Success}");
            Answer(result, hidesView: true);
        }
    }

    void OnErrorReceived(string address, int code, string message)
    {
        Log.Trace($"{name}.OnErrorReceived({ForLog(address)}, {code}, {message})");
        Answer(Result<OAuthTokenData>.ErrorResult(message, code), hidesView: true);
    }

    void OnClosed()
    {
        Log.Trace($"{name}.OnClosed()");
        Answer(Result<OAuthTokenData>.CanceledResult(), hidesView: false);
    }

    /// <summary>The callback comes last, for it may begin the next login.</summary>
    void Answer(Result<OAuthTokenData> result, bool hidesView)
    {
        var callback = pending;
        pending = null;
        if (hidesView) webView.Hide();
        callback?.Invoke(result);
    }

    static bool IsResultPage(Uri page, Uri redirect)
    {
        string path = redirect.AbsolutePath == LOGIN_SUCCESS_PROXY_REDIRECT ? LOGIN_SUCCESS_REDIRECT : redirect.AbsolutePath;
        return page.Host == redirect.Host && page.AbsolutePath == path;
    }
}
