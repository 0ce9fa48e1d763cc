/*
 * Shows a web page through the Android plug-in and raises events for what happens to it. Each Show
 * hands the plug-in a new callback object, which holds the handlers known at that moment and
 * queues their calls on its dispatcher. Handlers and CloseUrls therefore have to be set before
 * Show.
 */
using Quillfen.Kinlay.Common;
using static Quillfen.Kinlay.OAuth.OAuthUtilities;

namespace Quillfen.Kinlay.WebView;

/// <summary>Brings what the plug-in reports to the main thread. A view is heard by those who listened when it was shown.</summary>
public sealed class AndroidWebViewAdapter(IWebViewPlugin plugin) : IWebViewAdapter, ICloseableWebView
{
    public event Action<string>? OnPageStarted, OnPageFinished;
    public event Action<string, int, string>? OnPageErrorReceived;
    public event Action? OnClosed;

    public string[]? CloseUrls { get; set; }

    public void Show(string url)
    {
        // A view that is still open is hidden before the new one is shown.
        if (plugin.isShown())
        {
            Log.Error("Web view is shown already. Closing");
            Hide();
        }
        // Delegates are immutable, so adding or removing a handler later does not alter what this
        // callback calls.
        plugin.show(url, new WebViewEngineCallback(OnPageStarted, OnPageFinished, OnPageErrorReceived, OnClosed), CloseUrls);
    }

    public void Hide() => plugin.hide();
    public void ClearCookies() => plugin.clearCookies();

    sealed class WebViewEngineCallback(Action<string>? started, Action<string>? finished, Action<string, int, string>? failed, Action? closed)
        : IWebViewCallback
    {
        readonly SystemThreadDispatcher dispatcher = new();

        public void onPageStarted(string url) => Post($"onPageStarted ({ForLog(url)})", () => started?.Invoke(url));
        public void onPageFinished(string url) => Post($"onPageFinished ({ForLog(url)})", () => finished?.Invoke(url));
        public void onErrorReceived(string url, int errorCode, string errorText) =>
            Post($"onErrorReceived({ForLog(url)}, {errorCode}, {errorText})", () => failed?.Invoke(url, errorCode, errorText));
        public void onClosed() => Post("onClosed()", () => closed?.Invoke());

        /// <summary>
        /// The trace is written inside the queued action, so the log shows when the event was
        /// handled, not when the plug-in reported it.
        /// </summary>
        void Post(string trace, Action handle) => dispatcher.Enqueue(_ =>
        {
            Log.Trace($"{nameof(WebViewEngineCallback)} : {trace}");
            handle();
        }, null);
    }
}
