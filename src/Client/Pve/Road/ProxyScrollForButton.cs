using Engine;
using Quillfen.Stratum.Logging;

namespace Halden.Pve.Road;

/// <summary>
/// Stands on a button that lies over a scroll view, not in it: a drag that begins on the button still scrolls.
/// </summary>
public sealed class ProxyScrollForButton : Component, IDraggable, IWheelable
{
    ScrollView? scrollRect;

    public void BeginDrag(Pointer pointer) => scrollRect?.BeginDrag(pointer);
    public void Drag(Pointer pointer) => scrollRect?.Drag(pointer);
    public void EndDrag(Pointer pointer) => scrollRect?.EndDrag(pointer);
    public void Wheel(Pointer pointer, float steps) => scrollRect?.Wheel(pointer, steps);

    protected override void Started()
    {
        for (var above = Object.Parent; above != null && scrollRect == null; above = above.Parent)
            scrollRect = above.Children.Where(child => child != Object)
                .Select(child => child.Get<ScrollView>()).FirstOrDefault(found => found != null);
        if (scrollRect == null) EngineConsole.LogError("Failed to find a scroll rect from " + Object.Name);
    }
}
