using Engine;

namespace Halden.Ui.Main;

/// <summary>A list on a page: it follows upright drags itself and hands every drag on to the pages around it.</summary>
public sealed class VerticalMainChildScrollRect(Component content) : ScrollView(content)
{
    SnapScroll? Pages => Object.Parent?.GetAbove<SnapScroll>();

    public override void BeginDrag(Pointer pointer)
    {
        pointer.PassOn<IDraggable>(this, static (above, pointer) => above.BeginDrag(pointer));
        if (Pages is not { IsVertical: false }) base.BeginDrag(pointer);
    }

    public override void Drag(Pointer pointer)
    {
        pointer.PassOn<IDraggable>(this, static (above, pointer) => above.Drag(pointer));
        if (Pages is not { IsVertical: false }) base.Drag(pointer);
    }

    public override void EndDrag(Pointer pointer)
    {
        pointer.PassOn<IDraggable>(this, static (above, pointer) => above.EndDrag(pointer));
        base.EndDrag(pointer);
    }
}
