using Engine;

namespace Halden.Ui.Kit;

/// <summary>The face of a small square key with a number. Whoever shows it is the button.</summary>
public sealed class NumberKey(int number, float size, Tone tone) : Widget
{
    readonly Image face = new();
    readonly Text label = Pieces.Label($"{number}");

    public Tone Tone
    {
        set
        {
            face.Sprite = new ButtonFace(value, Cut: 14);
            label.Style = Pieces.Label(value, "", size * .5f).Style;
        }
    }

    /// <summary>A copy takes the number over from the label.</summary>
    protected override Component MakeAnother() => new NumberKey(0, size, tone);

    protected override Component Build()
    {
        Tone = tone;
        return face.With(label.Pin(.5f, .54f)).Size(size, size);
    }
}
