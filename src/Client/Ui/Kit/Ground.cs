using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The background of a page: two tones of its hue under a lattice of sleeping tiles, with light from the upper left.</summary>
public sealed class Ground(Hue hue) : Widget
{
    readonly Image color = new();

    /// <summary>May change in every frame while pages turn.</summary>
    public Hue Hue
    {
        get;
        set
        {
            field = value;
            color.Sprite = new ShadeFace(value.Top, value.Bottom);
        }
    } = hue;

    protected override Component Build()
    {
        Hue = Hue;
        return Pieces.Layers(color.Fill(), new Image(new Lattice()).Fill());
    }

    /// <summary>The same for every hue, so that it is drawn once.</summary>
    sealed record Lattice : Sprite
    {
        const float width = 216, height = 120;

        public override bool IsScenery => true;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            for (int row = -1; row < area.Height / height * 2 + 1; row++)
                for (int column = -1; column < area.Width / width + 1; column++) DrawTile(canvas, row, column);
            using (var shader = SKShader.CreateRadialGradient(new(area.Width * .3f, area.Height * .08f), area.Height * .6f, [SKColors.White.Fade(.16f), SKColors.White.Fade(0)], SKShaderTileMode.Clamp))
            using (var light = new SKPaint { Shader = shader })
                canvas.DrawRect(area, light);
            canvas.Shade(Brush.Cut(area, 0), area, 0, (0, Colors.Of("#0C0718", .5f)), (.08f, Colors.Of("#0C0718", 0)), (.72f, SKColors.Black.Fade(0)), (1, SKColors.Black.Fade(.35f)));
        }

        static void DrawTile(SKCanvas canvas, int row, int column)
        {
            float chance = Brush.Chance(column, row);
            if (chance <= .58f) return;
            var middle = new SKPoint(column * width + (row % 2 != 0 ? width / 2 : 0), row * height / 2);
            canvas.Fill(Brush.Diamond(middle, width - 14, height - 8), chance > .8f ? SKColors.White.Fade((chance - .78f) * .22f) : SKColors.Black.Fade((chance - .55f) * .42f));
        }
    }
}
