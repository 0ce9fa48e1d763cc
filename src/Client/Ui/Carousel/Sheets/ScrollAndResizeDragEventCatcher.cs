using Engine;

namespace Halden.Ui.Carousel.Sheets;

/// <summary>Makes its object a handle of a sheet, as its header is.</summary>
public sealed class ScrollAndResizeDragEventCatcher : Component, IDraggable
{
    public event Action<Pointer>? onDrag, onEndDrag;

    void IDraggable.BeginDrag(Pointer pointer) { }
    void IDraggable.Drag(Pointer pointer) => onDrag?.Invoke(pointer);
    void IDraggable.EndDrag(Pointer pointer) => onEndDrag?.Invoke(pointer);
}
