using Engine;

namespace Halden.Ui.Main;

/// <summary>Stands on what a <see cref="VerticalMainScroll"/> scrolls.</summary>
public sealed class VerticalMainScrollContent : Component
{
    public event Action? onContentSizeChanged
    {
        add => Rect.Resized += value;
        remove => Rect.Resized -= value;
    }

    public float Height => Rect.Size.Y;
}
