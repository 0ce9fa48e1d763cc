using Engine;
using Halden.Ui.Kit;

namespace Halden.Ui.Main;

/// <summary>Stands on a page of the main window that scrolls by its own means, and tells how far and how high, for the shadows at the window's edges.</summary>
public sealed class VerticalMainScrollOverrideEffects : Component
{
    public Func<float> overridePosition = static () => 0, overrideHeight = static () => 0;
    /// <summary>Less on a page whose title stands still, so that the shadow ends above it.</summary>
    public float topShadowHeight = Pieces.EdgeShadowHeight;

    public event Action? onScrollUpdated;

    public void UpdateScroll() => onScrollUpdated?.Invoke();
}
