using Engine;
using Halden.App;

namespace Halden.Ui.Main;

/// <summary>Stands on a page of the main window whose content may be higher than the window; the pages then scroll it.</summary>
public sealed class VerticalMainScroll(Component scrolled) : Component
{
    readonly VerticalMainScrollContent content = scrolled.Object.GetOrAddComponent<VerticalMainScrollContent>();
    float lastHeight = -1;

    public event Action<float>? onContentHeightChanged;

    /// <summary>That of the content alone: the page is given this height, and could never shrink if its own counted.</summary>
    public float GetHeight() => content.Height;

    protected override void Enabled()
    {
        content.onContentSizeChanged += CheckHeight;
        CheckHeight();
    }

    protected override void Disabled() => content.onContentSizeChanged -= CheckHeight;

    void CheckHeight()
    {
        if (GetHeight() == lastHeight) return;
        lastHeight = GetHeight();
        onContentHeightChanged?.Invoke(lastHeight);
    }
}
