/*
 * Draws a loading bar whose fill glides to each new progress while stripes run along it.
 * SetProgress tweens the Value of the inner Stripes, which paints the fill from it and repaints in
 * each tick while it is above 0. Disabling stops the tween and empties the bar.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Widgets;

/// <summary>The bar of the splash and of the loading screen: stripes run along it, so that it lives also while nothing moves on.</summary>
public sealed class LoadProgressBar : Widget
{
    readonly Stripes progressBar = new();
    Tween? lastTween;

    /// <param name="speedOrTime">Seconds for the way, or shares of the bar in a second.</param>
    public void SetProgress(float progress, float speedOrTime, bool useSpeed)
    {
        progress = Math.Clamp(progress, 0, 1);
        // A tween still running would write Value against the new one.
        lastTween?.Kill();
        // By speed, going from .2 to .7 at .5 takes 1 second. The new tween starts from the value
        // now shown, so there is no jump.
        float seconds = useSpeed ? Math.Abs(progress - progressBar.Value) / speedOrTime : speedOrTime;
        lastTween = Motions
            .Change(Object, seconds, () => progressBar.Value, value => progressBar.Value = value, progress, float.Lerp)
            .Ease(Ease.Linear).Follow(Timing.Unscaled);
    }

    protected override Component Build() => Layers(progressBar.Fill()).On(Well(16, .8f)).Height(52);

    protected override void Enabled() => progressBar.Value = 0;

    protected override void Disabled()
    {
        // Killed before the reset, or it could fill the bar again.
        lastTween?.Kill();
        progressBar.Value = 0;
    }

    sealed class Stripes : Graphic, ITickable
    {
        const float inset = 5, cut = 12, step = 100;
        static readonly SKPaint light = new() { Color = SKColors.White.Fade(.22f), IsAntialias = true };
        /// <summary>
        /// A slanted stripe, 50 wide in a step of 100; its height of 42 is the bar's 52 less both
        /// insets.
        /// </summary>
        static readonly SKPath stripe = Brush.Polygon(0, new(0, 0), new(step / 2, 0), new(step / 2 - 30, 42), new(-30, 42));

        public float Value { get; set => Set(ref field, value); }

        public void Tick()
        {
            if (Value > 0) Repaint();
        }

        protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
        {
            float width = (size.Width - 2 * inset) * Value, height = size.Height - 2 * inset;
            if (width <= 0) return;
            canvas.Translate(inset, inset);
            // A tiny value still gets a fill slightly wider than high: at least 44.1 for a height
            // of 42.
            var area = new SKSize(Math.Max(width, height * 1.05f), height);
            pictures.Draw(canvas, new FillFace(Filling.Gold.Top, Filling.Gold.Bottom, cut), area);
            canvas.ClipRect(new(cut / 2, 0, area.Width - cut / 2, height));
            // Runs from -100 to 0 in each second: .25 gives -75. The jump back is unseen because
            // the pattern repeats every 100.
            float start = (float)(Loop.Current.Clock.Unscaled % 1) * step - step;
            canvas.Translate(start, 0);
            // Here x mirrors the canvas offset. The extra step covers the right end, where stripes
            // lean 30 to the left.
            for (float x = start; x < area.Width + step; x += step)
            {
                canvas.DrawPath(stripe, light);
                canvas.Translate(step, 0);
            }
        }
    }
}
