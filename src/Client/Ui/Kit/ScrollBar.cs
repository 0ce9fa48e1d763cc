using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>Shows which part of a list is seen, and moves it. Gone while all of the list is seen.</summary>
public class ScrollBar(ScrollView list) : Widget, IPressable, IDraggable
{
    /// <summary>The least length of the thumb, as a part of the bar, so that it can be seen and taken even in a very long list.</summary>
    const float smallestThumb = .05f;

    protected readonly Image thumb =
        new Image(new FillFace(Colors.Of("#8A76CE"), Colors.Of("#6A57AC"), 6, Gloss: 0)) { CatchesTaps = false }.Fill();
    float grip;

    // It can be taken a little beside the line that is seen.
    protected override Component Build() => Layers(Layers(thumb).On(Well(7, .5f)).Fill(new Edges(9, 0, 9, 0))).On(null).Width(34);

    protected override void Enabled()
    {
        list.Changed += Show;
        Show();
    }

    protected override void Disabled() => list.Changed -= Show;

    /// <summary>The player has taken the bar, or lets it go.</summary>
    protected virtual void OnHeld(bool isHeld) { }

    void IPressable.Press(Pointer pointer)
    {
        OnHeld(true);
        // The point of the thumb that was taken stays under the pointer; beside the thumb its middle comes there.
        float place = Place(pointer), low = thumb.Rect.AnchorMin.Y, high = thumb.Rect.AnchorMax.Y;
        grip = place >= low && place <= high ? place - low : (high - low) / 2;
        Follow(pointer);
    }

    void IPressable.Release(Pointer pointer) => OnHeld(false);
    void IDraggable.BeginDrag(Pointer pointer) => OnHeld(true);
    void IDraggable.Drag(Pointer pointer) => Follow(pointer);
    void IDraggable.EndDrag(Pointer pointer) => OnHeld(false);

    void Show()
    {
        float seen = Math.Max(smallestThumb, list.Rect.Size.Y / Math.Max(1, list.Content.Size.Y));
        float low = Math.Clamp(list.NormalizedPosition.Y, 0, 1) * (1 - seen);
        Rect.Scale = new(seen < 1 ? 1 : 0);
        thumb.Rect.AnchorMin = new(0, low);
        thumb.Rect.AnchorMax = new(1, low + seen);
    }

    void Follow(Pointer pointer)
    {
        float free = 1 - (thumb.Rect.AnchorMax.Y - thumb.Rect.AnchorMin.Y);
        if (free > 0) list.NormalizedPosition = list.NormalizedPosition with { Y = Math.Clamp((Place(pointer) - grip) / free, 0, 1) };
        Show();
    }

    float Place(Pointer pointer) => pointer.In(Rect).Y / Rect.Size.Y + Rect.Pivot.Y;
}
