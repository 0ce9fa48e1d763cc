/*
 * Lays a text input and a search icon over a well that fills the widget, and swaps the well's face
 * as focus comes and goes.
 */
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A text field on its well, with an icon at its end.</summary>
public sealed class SearchField(string placeholder) : Widget
{
    readonly Image well = new(Well(18, .66f));

    public readonly TextField Field = new(new("Roboto-Bold", 36, Colors.Cream), new("Roboto-Medium", 36, Colors.Quiet), placeholder) { Accent = Colors.Neutral };

    protected override Component Build() =>
        Layers(well.Fill(), Row(12, Field.Grow(), Icon("search", 42)).Pad(22, 8, 22, 8).Fill());

    /// <summary>
    /// Focus is a constructor value of the face, so each change needs a new one.
    /// </summary>
    protected override void Created() => Field.FocusChanged += () => well.Sprite = new WellFace(18, .66f, Field.HasFocus);
}
