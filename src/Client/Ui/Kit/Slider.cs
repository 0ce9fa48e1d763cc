/*
 * Turns a press or a drag into a fraction of the channel's width, and shows it by stretching the
 * line and moving the thumb to the same place. Pointer input goes through Follow, the only place
 * that raises Changed; code that sets Value moves both parts silently.
 */
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A value from 0 to 1 that the player sets by moving a node along a line.</summary>
public sealed class Slider : Widget, IPressable, IDraggable
{
    readonly Image line = new Image(new FillFace(Filling.Gold.Top, Filling.Gold.Bottom, 6)) { CatchesTaps = false }.Fill();
    readonly Image thumb = Node(64, SkiaSharp.SKColors.White, Colors.Sentence, .6f);

    /// <summary>The player has moved it.</summary>
    public event Action<float>? Changed;

    /// <summary>Setting it raises no event.</summary>
    public float Value
    {
        get;
        set
        {
            field = Math.Clamp(value, 0, 1);
            line.Rect.AnchorMax = new(field, 1);
            thumb.Pin(field, .5f);
        }
    }

    protected override Component Build()
    {
        // Runs the setter once, so that line and thumb stand at the stored value even if nobody
        // has set one.
        Value = Value;
        var channel = Layers(line, thumb).On(new FillFace(Colors.Of("#4A3B7C"), Colors.Of("#4A3B7C"), 6, Outline: 4, Gloss: 0)).Height(18);
        return Column(0, channel).Pad(32, 23, 32, 23).On(null);
    }

    void IPressable.Press(Pointer pointer) => Follow(pointer);
    void IPressable.Release(Pointer pointer) { }
    void IDraggable.BeginDrag(Pointer pointer) { }
    void IDraggable.Drag(Pointer pointer) => Follow(pointer);
    void IDraggable.EndDrag(Pointer pointer) { }

    void Follow(Pointer pointer)
    {
        var channel = line.Object.Parent!.Rect;
        // The point is measured from the pivot. With a width of 400 and a pivot of .5, x = 100
        // gives .25 + .5 = .75.
        float value = Math.Clamp(pointer.In(channel).X / channel.Size.X + channel.Pivot.X, 0, 1);
        if (value == Value) return;
        Value = value;
        Changed?.Invoke(value);
    }
}
