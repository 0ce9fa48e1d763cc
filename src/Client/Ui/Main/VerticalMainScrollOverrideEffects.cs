using Engine;
using Halden.Ui.Kit;

namespace Halden.Ui.Main;

/// <summary>Stands on a page of the main window that scrolls by its own means, and tells how far and how high, for the shadows at the window's edges.</summary>
public sealed class VerticalMainScrollOverrideEffects : Component
{
    Func<float> overridePosition = static () => 0, overrideHeight = static () => 0;
    /// <summary>Less on a page whose title stands still, so that the shadow ends above it, or with only scenery behind the top bar.</summary>
    public float topShadowHeight = Pieces.EdgeShadowHeight;

    public event Action? onScrollUpdated;

    public Func<float> GetOverridePosition() => overridePosition;
    public void SetOverridePosition(Func<float> position) => overridePosition = position;
    public Func<float> GetOverrideHeight() => overrideHeight;
    public void SetOverrideHeight(Func<float> height) => overrideHeight = height;
    public void UpdateScroll() => onScrollUpdated?.Invoke();
}
