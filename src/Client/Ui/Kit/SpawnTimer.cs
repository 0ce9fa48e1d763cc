/*
 * Stacks two hourglasses of the same shape: a dark one with an outline as the backing, and a cream
 * one without, which is revealed from the bottom. Whoever owns the timer sets the progress through
 * the public Fill.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>A small hourglass over the field that fills from below: how far something is that comes again and again.</summary>
public sealed class SpawnTimer : Widget
{
    public Image Fill { get; } = new Image(new Hourglass(Colors.Cream, Outline: 0)) { CatchesTaps = false, From = Side.Bottom }.Fill();

    protected override Component Build() => new Image(new Hourglass(Colors.Line, Outline: 3)) { CatchesTaps = false }.With(Fill).Size(18, 26);

    sealed record Hourglass(SKColor Color, float Outline) : Sprite
    {
        public override float Margin => 2 * Outline;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            // The outline is a larger shape drawn behind. The waist is placed from the middle and
            // not from the area's edges, so it has to be widened separately.
            if (Outline > 0) canvas.Fill(Shape(area.Grow(Outline), 1.5f + Outline), Colors.Outline);
            canvas.Fill(Shape(area, 1.5f), Color);
        }

        static SKPath Shape(SKRect area, float waist)
        {
            // The top and bottom fifths have straight sides. At a height of 26, the slopes begin
            // 5.2 from either end.
            float upper = area.Top + area.Height * .2f, lower = area.Bottom - area.Height * .2f;
            return Brush.Polygon(1,
                new(area.Left, area.Top), new(area.Right, area.Top), new(area.Right, upper), new(area.MidX + waist, area.MidY),
                new(area.Right, lower), new(area.Right, area.Bottom), new(area.Left, area.Bottom), new(area.Left, lower),
                new(area.MidX - waist, area.MidY), new(area.Left, upper));
        }
    }
}
