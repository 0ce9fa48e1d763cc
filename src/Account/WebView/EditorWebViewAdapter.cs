using Quillfen.Stratum.MarloTasks;

namespace Quillfen.Kinlay.WebView;

/// <summary>For platforms without a web view: shows nothing, and pretends to be redirected after a second.</summary>
public sealed class EditorWebViewAdapter : IWebViewAdapter
{
    public event Action<string>? OnPageStarted, OnPageFinished;
    public event Action<string, int, string>? OnPageErrorReceived { add { } remove { } }
    public event Action? OnClosed;

    public string? RedirectUrl { get; set; }

    public void Show(string url)
    {
        Load(url);
        if (RedirectUrl is { } redirect) MarloTasksUtilities.Delay(1000).Done(() => Load(redirect));
    }

    public void Hide() => OnClosed?.Invoke();
    public void ClearCookies() { }

    void Load(string url)
    {
        OnPageStarted?.Invoke(url);
        OnPageFinished?.Invoke(url);
    }
}
