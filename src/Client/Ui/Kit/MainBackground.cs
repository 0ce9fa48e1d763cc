using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>
/// Sleeping tiles that drift over a page, with light from the upper left; the same for every hue. When something moves
/// behind a window, all of the window is painted anew. So the tiles move in small steps, and rest without a graphics card.
/// </summary>
sealed class MainBackground : Graphic, ITickable
{
    const float width = 216, height = 120;
    const int stepsPerSecond = 10;
    /// <summary>In stage units a second, along the edges of the tiles.</summary>
    static readonly (double X, double Y) patternMoveSpeed = (9, 5);
    static readonly SKPath tile = Brush.Diamond(default, width - 14, height - 8);

    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly Clock clock = null!;
    long step;

    public void Tick()
    {
        if (screen.HasGraphicsCard) Set(ref step, (long)(clock.Unscaled * stepsPerSecond));
    }

    protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        if (step > 0) Draw(canvas, size, (double)step / stepsPerSecond);
        else pictures.Draw(canvas, new Resting(), size);
    }

    static void Draw(SKCanvas canvas, SKSize size, double time)
    {
        DrawTiles(canvas, size, time * patternMoveSpeed.X, time * patternMoveSpeed.Y);
        var area = SKRect.Create(size);
        var lamp = new SKPoint(size.Width * .3f, size.Height * .08f);
        SKColor[] glow = [SKColors.White.Fade(.16f), SKColors.White.Fade(0)];
        using (var shader = SKShader.CreateRadialGradient(lamp, size.Height * .6f, glow, SKShaderTileMode.Clamp))
        using (var light = new SKPaint { Shader = shader })
            canvas.DrawRect(area, light);
        canvas.Shade(Brush.Cut(area, 0), area, 0,
            (0, Colors.Of("#0C0718", .5f)), (.08f, Colors.Of("#0C0718", 0)),
            (.72f, SKColors.Black.Fade(0)), (1, SKColors.Black.Fade(.35f)));
    }

    /// <summary>Those tiles of the endless lattice that can be seen when it has moved so far.</summary>
    static void DrawTiles(SKCanvas canvas, SKSize size, double x, double y)
    {
        using var paint = new SKPaint { IsAntialias = true };
        for (int row = (int)Math.Floor(-y / height * 2); row * height / 2 + y < size.Height + height / 2; row++)
            for (int column = (int)Math.Floor(-x / width) - 1; column * width + x < size.Width + width / 2; column++)
            {
                float chance = Brush.Chance(column, row);
                if (chance <= .58f) continue;
                paint.Color = chance > .8f ? SKColors.White.Fade((chance - .78f) * .22f) : SKColors.Black.Fade((chance - .55f) * .42f);
                float left = (float)(column * width + x + (row % 2 != 0 ? width / 2 : 0)), top = (float)(row * height / 2 + y);
                canvas.Translate(left, top);
                canvas.DrawPath(tile, paint);
                canvas.Translate(-left, -top);
            }
    }

    sealed record Resting : Sprite
    {
        public override bool IsScenery => true;
        public override void Draw(SKCanvas canvas, SKRect area) => MainBackground.Draw(canvas, area.Size, 0);
    }
}
