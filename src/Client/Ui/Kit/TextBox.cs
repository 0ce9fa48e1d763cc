/*
 * Lays a text input over a well, with the text size derived from the height and an optional icon
 * after the input. The well's face is replaced when focus changes, with the same cut and opacity
 * as at the start.
 */
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A text field on its well, perhaps with an icon at its end.</summary>
public sealed class TextBox(string placeholder = "", string? icon = null, float height = 84) : Widget
{
    const float cut = 18, opacity = .66f;
    readonly Image well = new(Well(cut, opacity));

    public readonly TextField Field =
        new(new("Roboto-Bold", TextSize(height), Colors.Cream), new("Roboto-Medium", TextSize(height), Colors.Quiet), placeholder)
        {
            Accent = Colors.Neutral,
            Inset = 22,
        };

    protected override Component Build()
    {
        var row = Row(0, well.Fill(), Field.Grow());
        Field.Rect.Minimum = new(0, height);
        return icon == null ? row : row.With(Icon(icon, 42)).Pad(0, 0, 22, 0);
    }

    protected override void Created() => Field.FocusChanged += () => well.Sprite = new WellFace(cut, opacity, Field.HasFocus);

    /// <summary>
    /// A height of 60 gives 28.2; the default of 84 would give 39.48 and is held at 36.
    /// </summary>
    static float TextSize(float height) => Math.Min(36, height * .47f);
}
