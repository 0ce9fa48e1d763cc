namespace Quillfen.Kinlay.WebView;

/// <summary>A page over the game. Its events come on the main thread.</summary>
public interface IWebViewAdapter
{
    void Show(string url);
    void Hide();
    void ClearCookies();

    event Action<string>? OnPageStarted, OnPageFinished;
    /// <summary>With the address, the error's code and its text.</summary>
    event Action<string, int, string>? OnPageErrorReceived;
    event Action? OnClosed;
}

/// <summary>Closes by itself when it comes to one of the addresses, which are set before it is shown.</summary>
public interface ICloseableWebView
{
    string[]? CloseUrls { get; set; }
}
