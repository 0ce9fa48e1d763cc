/*
 * Shows a discount in percent above a caption on a red octagon, with text and padding scaled from
 * one size. Fraction sets Percent, which writes the label; until then the number stays empty.
 */
using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>How much cheaper something is.</summary>
public sealed class SaleBadge(float size = 148) : Widget
{
    readonly Text discountLabel = Label("", size * .31f), saleLabel = Label("sale", size * .18f);

    /// <summary>
    /// Takes 25 for "25%" and keeps up to two decimals, whereas Fraction rounds to whole percents
    /// first: .125 becomes 12, as halves go to the even number.
    /// </summary>
    public float Percent { set => discountLabel.Value = $"{value:0.##}%"; }

    /// <summary>As prices have it, 0.25 for 25 percent.</summary>
    public float Fraction { set => Percent = MathF.Round(value * 100); }

    protected override Component Build() =>
        Column(-size * .08f, discountLabel, saleLabel).Pad(size * .13f, 0, size * .13f, 0).On(new Face()).Size(size, size);

    sealed record Face : Sprite
    {
        public override float Margin => 8;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            canvas.Fill(Octagon(area, 0), Colors.Outline);
            canvas.Shade(Octagon(area, area.Width * .054f), area, Colors.Of("#FF7383"), Colors.Of("#D92E48"));
        }

        static SKPath Octagon(SKRect area, float inset)
        {
            float radius = area.Width / 2 - inset;
            SKPoint Corner(int i)
            {
                // The half step puts the first corner at 22.5 degrees, so flat sides face up,
                // down, left and right.
                float angle = (i + .5f) * MathF.Tau / 8;
                return new(area.MidX + radius * MathF.Cos(angle), area.MidY + radius * MathF.Sin(angle));
            }
            return Brush.Polygon(0, [.. Enumerable.Range(0, 8).Select(Corner)]);
        }
    }
}
