using Engine;

namespace Halden.Ui.Main;

/// <summary>Stands on a page of the main window that scrolls by its own means, and tells how far and how high, for the shadows at the window's edges.</summary>
public sealed class VerticalMainScrollOverrideEffects : Component
{
    public Func<float> overridePosition = static () => 0, overrideHeight = static () => 0;

    public event Action? onScrollUpdated;

    public void UpdateScroll() => onScrollUpdated?.Invoke();
}
