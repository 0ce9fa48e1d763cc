using System.Numerics;
using Engine;
using Halden.Ui.Kit;

namespace Halden.Ui.Tooltips;

/// <summary>A small box that points at what it explains and goes with the player's next touch.</summary>
public abstract class BaseTooltip : Widget, ITickable
{
    const float offset = 14, safeZone = 48, arrowLength = 26;
    [ZInject] protected readonly GuiController guiController = null!;
    [ZInject] readonly Pointers pointers = null!;
    bool wasDown, clickStart;

    /// <summary>Raised once for each time it is shown; then nobody listens any more.</summary>
    public event Action<BaseTooltip>? OnClose;

    /// <summary>What it explains.</summary>
    protected abstract RectTransform? Parent { get; }

    public void Close()
    {
        var listeners = OnClose;
        clickStart = false;
        OnClose = null;
        listeners?.Invoke(this);
    }

    /// <summary>Only a press made while it is shown closes it, not the end of the click that opened it.</summary>
    public void Tick()
    {
        var pointer = pointers.Pressing;
        bool isDown = pointer != null;
        if (isDown && !wasDown) clickStart = true;
        wasDown = isDown;
        if (clickStart && (!isDown || pointer!.IsDragging)) Close();
    }

    protected override void Enabled()
    {
        wasDown = pointers.Pressing != null;
        clickStart = false;
    }

    /// <summary>Puts the box beside what it explains, within the window; its arrow stays over the middle.</summary>
    /// <param name="direction">The side of the anchor; without one it stands above, or below where there is no room.</param>
    protected void RecalculatePosition(RectTransform container, Image face, Vector2? direction)
    {
        var canvas = guiController.GetRoot();
        canvas.LayoutNow();
        Vector2 room = canvas.Size, box = container.Size;
        Vector2 low = Rect.ToLocal(Parent!.Corner(0)), high = Rect.ToLocal(Parent.Corner(2)), middle = (low + high) / 2, anchor = high - low;
        var side = direction ?? new(0, high.Y + arrowLength + box.Y + offset + safeZone < room.Y / 2 ? 1 : -1);
        var wanted = middle + side * (new Vector2(arrowLength + offset) + (box + anchor) / 2);
        var limit = Vector2.Max(room / 2 - box / 2 - new Vector2(safeZone), Vector2.Zero);
        container.AnchoredPosition = Vector2.Clamp(wanted, -limit, limit);
        var toMiddle = middle - container.AnchoredPosition + box / 2;
        face.Sprite = side.Y != 0
            ? new Bubble(side.Y > 0 ? Side.Bottom : Side.Top, toMiddle.X)
            : new Bubble(side.X > 0 ? Side.Left : Side.Right, box.Y - toMiddle.Y);
    }
}
