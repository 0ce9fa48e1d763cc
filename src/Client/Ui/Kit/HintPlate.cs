/*
 * Shows a short message on a plate whose colours and sign follow its mood. Show sets text, width,
 * plate and icon together, and Build lays the icon and the text in a row over the plate. Until
 * Show is called, the plate and the icon have no sprite and the text is empty.
 */
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

public enum HintMood { Neutral, Bad, Good }

/// <summary>A line or two that tell the player something in passing.</summary>
public sealed class HintPlate : Widget
{
    /// <summary>Where the text breaks, so that the plate fits on the stage.</summary>
    const float widest = 860;

    readonly Image back = new() { CatchesTaps = false }, icon = new() { CatchesTaps = false };
    readonly Text text = Label("", 36);

    public HintPlate() => text.Wraps = true;

    public void Show(string message, HintMood mood)
    {
        text.Value = message;
        // The value must be set first, since the width is measured from it. A message that
        // measures 500 gets 500, and one of 1200 is held at 860 and wraps.
        text.Width(Math.Min(widest, text.Measure(0)));
        var (top, bottom, letters, sign) = mood switch
        {
            HintMood.Bad => ("#A22E48", "#6E1B34", "#FFE4E7", "warning"),
            HintMood.Good => ("#5B8F2E", "#376218", "#F8FFDF", "check"),
            _ => ("#5B4A95", "#352861", "#FFF8EA", "info"),
        };
        back.Sprite = new Face(Colors.Of(top), Colors.Of(bottom));
        icon.Sprite = new VectorIcon(sign, Colors.Cream, 2);
        text.Color = Colors.Of(letters);
    }

    protected override Component Build() => Row(18, back.Fill(), icon.Size(44, 44), text).Pad(30, 16, 36, 16);

    sealed record Face(SKColor Top, SKColor Bottom) : Sprite
    {
        public override float Margin => 36;
        public override float? Ends => 50;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            canvas.Fill(Brush.Cut(area.Lower(8), 22), SKColors.Black.Fade(.4f), 8);
            new FillFace(Top, Bottom, 22, Outline: 3, Gloss: 0).Draw(canvas, area);
        }
    }
}
