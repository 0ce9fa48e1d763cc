namespace Halden.Ui.Dialogs;

/// <summary>A part of the interface that comes and goes without a presenter.</summary>
public interface IGUIView
{
    event Action<IGUIView>? onReady, onReadyOnce, onClosed;
    string name { get; set; }
    bool isHighPriority { get; set; }
    bool IsReady { get; }
    bool isShowed { get; }
    bool isActive { get; }
    void Show();
    void Hide();
    void Close();
    T? GetComponent<T>() where T : class;
}
