using Engine;

namespace Halden.Ui.Main;

/// <summary>Stands on a page of the main window whose content may be higher than the window; the pages then scroll it.</summary>
public sealed class VerticalMainScroll(Component content) : Component
{
    public event Action? onContentHeightChanged;

    public float GetHeight() => content.Rect.Size.Y;

    protected override void Created() => content.Rect.Resized += () => onContentHeightChanged?.Invoke();
}
