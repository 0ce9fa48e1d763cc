using System.Numerics;
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>
/// Sleeping tiles that drift over a page, with light from the upper left; the same for every hue.
/// Whatever moves behind a window has all of it painted anew: so they move in small steps, and rest without a graphics card.
/// </summary>
sealed class MainBackground : Graphic, ITickable
{
    const float width = 216, height = 120;
    const int columns = 10, rows = 32, stepsPerSecond = 10;
    static readonly SKSize pattern = new(columns * width, rows * height / 2);
    /// <summary>In stage units a second, along the edges of the tiles.</summary>
    static readonly Vector2 patternMoveSpeed = new(9, 5);
    static readonly SKPaint patternMaterial = new() { Shader = DrawPattern() };

    [ZInject] readonly Screen screen = null!;
    [ZInject] readonly Clock clock = null!;
    long step;

    public void Tick()
    {
        if (screen.HasGraphicsCard) Set(ref step, (long)(clock.Unscaled * stepsPerSecond));
    }

    protected override void Paint(SKCanvas canvas, SKSize size, Pictures pictures)
    {
        double time = (double)step / stepsPerSecond;
        if (time > 0) DrawAll(canvas, SKRect.Create(size), new((float)(time * patternMoveSpeed.X % pattern.Width), (float)(time * patternMoveSpeed.Y % pattern.Height)));
        else pictures.Draw(canvas, new Resting(), size);
    }

    static void DrawAll(SKCanvas canvas, SKRect area, Vector2 offset)
    {
        canvas.Save();
        canvas.Translate(offset.X, offset.Y);
        canvas.DrawRect(area.Left - offset.X, area.Top - offset.Y, area.Width, area.Height, patternMaterial);
        canvas.Restore();
        using (var shader = SKShader.CreateRadialGradient(new(area.Width * .3f, area.Height * .08f), area.Height * .6f, [SKColors.White.Fade(.16f), SKColors.White.Fade(0)], SKShaderTileMode.Clamp))
        using (var light = new SKPaint { Shader = shader })
            canvas.DrawRect(area, light);
        canvas.Shade(Brush.Cut(area, 0), area, 0, (0, Colors.Of("#0C0718", .5f)), (.08f, Colors.Of("#0C0718", 0)), (.72f, SKColors.Black.Fade(0)), (1, SKColors.Black.Fade(.35f)));
    }

    /// <summary>A part of the lattice that can be laid side by side: what crosses an edge goes on at the opposite one.</summary>
    static SKShader DrawPattern()
    {
        var area = SKRect.Create(pattern);
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(area);
        for (int row = 0; row <= rows; row++)
            for (int column = 0; column <= columns; column++) DrawTile(canvas, row, column);
        return recorder.EndRecording().ToShader(SKShaderTileMode.Repeat, SKShaderTileMode.Repeat, SKFilterMode.Linear, SKMatrix.Identity, area);
    }

    static void DrawTile(SKCanvas canvas, int row, int column)
    {
        float chance = Brush.Chance(column % columns, row % rows);
        if (chance <= .58f) return;
        var middle = new SKPoint(column * width - (row % 2 != 0 ? width / 2 : 0), row * height / 2);
        canvas.Fill(Brush.Diamond(middle, width - 14, height - 8), chance > .8f ? SKColors.White.Fade((chance - .78f) * .22f) : SKColors.Black.Fade((chance - .55f) * .42f));
    }

    sealed record Resting : Sprite
    {
        public override bool IsScenery => true;
        public override void Draw(SKCanvas canvas, SKRect area) => DrawAll(canvas, area, Vector2.Zero);
    }
}
