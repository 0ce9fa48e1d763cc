using Quillfen.Kinlay.Common;

namespace Quillfen.Kinlay.Providers;

/// <summary>The page that hosts the game. A program of its own has none, so nothing happens here.</summary>
public interface ILayoutController
{
    event Action? BlurHandler, FocusHandler;
    event Action<LayoutDimesions>? ViewportResizeHandler;
    void SetSize(int width, int height);
    void SetAutoSize(int[] minSize, int[] maxSize, int extraHeight);
    void ScrollTo(int position, bool relative);
}

/// <inheritdoc cref="ILayoutController"/>
public class LayoutController(ISocialProviderInner provider) : ProviderController(provider), ILayoutController
{
    public virtual event Action? BlurHandler { add { } remove { } }
    public virtual event Action? FocusHandler { add { } remove { } }
    public virtual event Action<LayoutDimesions>? ViewportResizeHandler { add { } remove { } }

    public override void UnInit() { }
    public virtual void SetSize(int width, int height) { }
    public virtual void SetAutoSize(int[] minSize, int[] maxSize, int extraHeight) { }
    public virtual void ScrollTo(int position, bool relative) { }
    public void Hide() { }
    public void Show() { }
}
