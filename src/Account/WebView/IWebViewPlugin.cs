namespace Quillfen.Kinlay.WebView;

/// <summary>A phone's web view, by the plug-in's own names. It reports a close address before it closes.</summary>
public interface IWebViewPlugin
{
    bool isShown();
    void show(string url, IWebViewCallback callback, string[]? closeUrls);
    void hide();
    void clearCookies();
}

/// <summary>May be called on any thread.</summary>
public interface IWebViewCallback
{
    void onPageStarted(string url);
    void onPageFinished(string url);
    void onErrorReceived(string url, int errorCode, string errorText);
    void onClosed();
}
