using System.Numerics;
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Tooltips;

/// <summary>A small box that points at what it explains. It goes with the player's next touch, or with what it explains.</summary>
public abstract class BaseTooltip : Widget, ITickable
{
    const float offset = 14, safeZone = 48, arrowLength = 26;

    [ZInject] protected readonly GuiController guiController = null!;
    [ZInject] readonly Pointers pointers = null!;
    readonly Image face = new Image { CatchesTaps = false }.Fill();
    readonly Stack messageContainer = Column(6).Named(nameof(messageContainer));
    TooltipLayoutElement? layoutElement;
    bool clickStart;

    public delegate void OnCloseEvent(BaseTooltip tooltip);

    /// <summary>Raised once for each time it is shown; then nobody listens any more.</summary>
    public event OnCloseEvent? OnClose;

    /// <summary>What it explains.</summary>
    public RectTransform? Parent { get; private set; }

    public void Close()
    {
        var listeners = OnClose;
        clickStart = false;
        OnClose = null;
        listeners?.Invoke(this);
    }

    public void Tick()
    {
        if (Parent is { Object.IsLive: false }) Close();
    }

    /// <summary>The lines of the box.</summary>
    protected abstract Component[] Content();

    /// <summary>Names the line that wraps when it is long.</summary>
    protected Text LimitWidth(Text label)
    {
        layoutElement = label.Object.Add(new TooltipLayoutElement(label));
        return label;
    }

    protected sealed override Component Build() =>
        Layers(messageContainer.With([face, .. Content()]).Pad(30, 20, 30, 20).Align(0, .5f).Pin(.5f, .5f));

    protected override void Enabled()
    {
        clickStart = false;
        pointers.Pressed += OnPressed;
        pointers.Moved += OnMoved;
        pointers.Released += OnReleased;
    }

    protected override void Disabled()
    {
        pointers.Pressed -= OnPressed;
        pointers.Moved -= OnMoved;
        pointers.Released -= OnReleased;
    }

    /// <summary>Puts the box beside what it explains, within the window; its arrow stays over the middle.</summary>
    /// <param name="direction">The side of the anchor; without one it stands above, or below where there is no room.</param>
    protected void RecalculatePosition(RectTransform anchor, Vector2? direction)
    {
        Parent = anchor;
        var canvas = guiController.GetRoot();
        canvas.LayoutNow();
        Vector2 low = Rect.ToLocal(anchor.Corner(0)), high = Rect.ToLocal(anchor.Corner(2)), middle = (low + high) / 2;
        if (layoutElement != null)
        {
            // Beside its anchor the box has only the room from there to the edge of the stage.
            float taken = Screen.Stage.X / 2 + (direction?.X > 0 ? high.X : -low.X);
            layoutElement.AdditionalPadding = direction is { X: not 0 } ? arrowLength + taken : 0;
            layoutElement.Apply();
            canvas.LayoutNow();
        }

        var container = messageContainer.Rect;
        Vector2 room = canvas.Size, box = container.Size;
        var side = direction ?? new(0, high.Y + arrowLength + box.Y + offset + safeZone < room.Y / 2 ? 1 : -1);
        var wanted = middle + side * (new Vector2(arrowLength + offset) + (box + high - low) / 2);
        var limit = Vector2.Max(room / 2 - box / 2 - new Vector2(safeZone), Vector2.Zero);
        container.AnchoredPosition = Vector2.Clamp(wanted, -limit, limit);

        var toMiddle = middle - container.AnchoredPosition + box / 2;
        face.Sprite = side.Y != 0
            ? new Bubble(side.Y > 0 ? Side.Bottom : Side.Top, toMiddle.X)
            : new Bubble(side.X > 0 ? Side.Left : Side.Right, box.Y - toMiddle.Y);
    }

    void OnPressed(Pointer pointer) => clickStart = true;

    void OnMoved(Pointer pointer)
    {
        bool isDrag = pointer.IsDown && Vector2.Distance(pointer.Position, pointer.PressPosition) >= pointers.DragThreshold;
        if (isDrag && (clickStart || pointer.IsTouch)) Close();
    }

    /// <summary>Only a press made while it is shown closes it, not the end of the click that opened it.</summary>
    void OnReleased(Pointer pointer)
    {
        if (clickStart) Close();
    }
}
