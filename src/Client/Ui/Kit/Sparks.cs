/*
 * Paints a burst of turning rectangles whose places follow from their index and the time since
 * Play alone, so no state is kept per bit. Tick asks for repaints while a burst is fresh and, when
 * endless, starts the next one; Paint draws nothing once the burst has outlived its life.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>Bright bits that fly out of the middle and fall: something was won.</summary>
public sealed class Sparks(int count = 40) : Graphic, ITickable
{
    const float life = 1.4f, gravity = 900;
    /// <summary>
    /// In radians, about 137.5 degrees, which spreads successive bits around the circle.
    /// </summary>
    const double goldenAngle = 2.4;
    static readonly SKColor[] colors = [Colors.Soft, Colors.Mana, Colors.Growth, Colors.Hard, Colors.Token];
    readonly SKPaint paint = new() { IsAntialias = true };
    /// <summary>
    /// Makes Age infinite, so nothing is drawn before the first Play.
    /// </summary>
    double start = double.NegativeInfinity;

    /// <summary>New bits follow the old ones until it is switched off.</summary>
    public bool IsEndless { get; set; }

    protected override float Margin => Math.Max(Rect.Size.X, Rect.Size.Y);

    public void Play() => start = Loop.Current.Clock.Unscaled;

    public void Tick()
    {
        // The extra second leaves time for a repaint that draws nothing and so clears the last
        // bits. After it, IsEndless alone restarts nothing; Play must be called.
        if (Age > life + 1) return;
        if (IsEndless && Age > life) Play();
        Repaint();
    }

    protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        float age = (float)Age;
        if (age > life) return;
        canvas.Translate(size.Width / 2, size.Height / 2);
        float left = 1 - age / life;
        for (int i = 0; i < count; i++)
        {
            // Each bit has its own angle and speed, which never repeat.
            double angle = i * goldenAngle;
            float speed = (.5f + Brush.Chance(i, 7)) * size.Width, bit = (14 + 18 * Brush.Chance(i, 3)) * MathF.Sqrt(left);
            // Y grows downwards: the height term lifts all bits at first, until gravity, growing
            // with the square of the age, pulls them down.
            float x = (float)Math.Cos(angle) * speed * age, y = (float)Math.Sin(angle) * speed * age - .4f * size.Height * age + gravity * age * age / 2;
            paint.Color = colors[i % colors.Length];
            canvas.Save();
            canvas.Translate(x, y);
            canvas.RotateDegrees(age * 400 * (i % 2 == 0 ? 1 : -1) + i * 40);
            canvas.DrawRect(-bit / 2, -bit / 4, bit, bit / 2, paint);
            canvas.Restore();
        }
    }

    double Age => Loop.Current.Clock.Unscaled - start;
}
