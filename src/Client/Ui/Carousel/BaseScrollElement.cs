using Engine;
using Halden.Ui.Dialogs;
using Quillfen.Stratum.Utils;

namespace Halden.Ui.Carousel;

/// <summary>An element of a carousel: it stands where it is told to, and tells its view how long it is.</summary>
public class BaseScrollElement : GUIView, IScrollElement, ILateTickable
{
    ICarouselView? containerView;
    float size;

    public int index { get; private set; }
    /// <summary>For an owner with several pools.</summary>
    public string? poolId { get; private set; }
    public Group? gridCellCanvasGroup { get; private set; }

    public virtual float Position
    {
        get;
        set
        {
            field = value;
            UpdatePosition(); // Another element may move it after its own late tick.
        }
    }

    public void SetIndex(int index) => this.index = index;
    public void SetPoolId(string poolId) => this.poolId = poolId;
    public void AddSelfCanvasGroupReference(Group canvasGroup) => gridCellCanvasGroup = canvasGroup;

    public void OnCreate(ICarouselView containerView, int index)
    {
        this.containerView = containerView;
        this.index = index;
        containerView.AnchorAtStart(Rect);
    }

    public virtual void OnDispose()
    {
        containerView = null;
        index = 0;
        size = 0;
    }

    /// <summary>For elements that hold what their owner may want to free.</summary>
    public virtual void ClearResources() { }

    public virtual void LateTick()
    {
        UpdateSize();
        UpdatePosition();
    }

    public void UpdateSize()
    {
        if (containerView is not { } view) return;
        Rect.LayoutNow(); // The element may have been filled in this very frame.
        float length = view.IsHorizontal ? Rect.Size.X : Rect.Size.Y;
        if (length.Approximately(size)) return;
        size = length;
        view.OnElementSizeChanged(index, length);
    }

    public void UpdatePosition()
    {
        if (containerView is not { } view) return;
        float offset = Position * view.DirectionValue;
        Rect.AnchoredPosition = view.IsHorizontal ? Rect.AnchoredPosition with { X = offset } : Rect.AnchoredPosition with { Y = -offset };
    }
}
