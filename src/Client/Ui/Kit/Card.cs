using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

public sealed class Card(string picture, Rarity rarity, int level, int mana, float width = 208) : Widget
{
    readonly float unit = width / 200;

    protected override Component Build() =>
        Layers(
            Label($"Level {level}", 25 * unit).Pin(.5f, 0, 0, 26 * unit),
            new ManaDrop(mana, 66 * unit).Pin(1, 1, -20 * unit, -22 * unit))
        .On(new CardFace(picture, rarity)).Size(width, 1.2f * width);
}

/// <summary>The price of a card in mana.</summary>
public sealed class ManaDrop(int mana, float size) : Widget
{
    readonly Text number = new($"{mana}", new("Roboto-Black", size * .52f, Colors.Cream, Colors.Of("#5A2405"), Outline: size * .055f));

    protected override Component Build() => Layers(number.Pin(.5f, .5f, 0, -size * .1f)).On(new DropFace()).Size(size, size);

    sealed record DropFace : Sprite
    {
        public override float Margin => 12;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            float s = area.Width;
            SKPoint At(float x, float y) => new(area.MidX + x * s, area.MidY + y * s);
            using var shape = Brush.Polygon(s * .06f, At(0, -.53f), At(.36f, -.04f), At(.36f, .2f), At(.18f, .47f), At(-.18f, .47f), At(-.36f, .2f), At(-.36f, -.04f));
            using var paint = new SKPaint { IsAntialias = true, Color = Colors.Outline, Style = SKPaintStyle.StrokeAndFill, StrokeWidth = s * .07f, StrokeJoin = SKStrokeJoin.Round };
            canvas.DrawPath(shape, paint);
            new VectorIcon("mana_drop").Draw(canvas, area);
        }
    }
}
