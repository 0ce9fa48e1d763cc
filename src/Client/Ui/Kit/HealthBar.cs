using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>Health over a piece of the field, in its side's colours, with the level in a node at its left end.</summary>
public sealed class HealthBar : Widget
{
    readonly float width, height, node;
    readonly Image fill = new Image { CatchesTaps = false }.Fill(), level = new() { CatchesTaps = false };

    HealthBar(float width, float height, float node) => (this.width, this.height, this.node) = (width, height, node);

    public static HealthBar Tower() => new(112, 18, 40);
    public static HealthBar Unit() => new(84, 15, 34);
    public static HealthBar Nexus() => new(250, 22, 50);

    public RectTransform Fill => fill.Rect;

    public float Value { set => fill.Rect.AnchorMax = new(Math.Clamp(value, 0, 1), 1); }

    public void Show(SideTone side, int level)
    {
        fill.Sprite = new FillFace(side.Top, side.Bottom, 5);
        this.level.Sprite = new LevelFace(side, level);
    }

    protected override Component Build() =>
        Layers(fill, level.Size(node, node).Pin(0, .5f, -4)).On(new FillFace(Colors.Of("#4A3F6C"), Colors.Of("#4A3F6C"), 5, Outline: 4, Gloss: 0)).Size(width, height);

    /// <summary>The number belongs to the picture: hundreds of them are seen at once.</summary>
    sealed record LevelFace(SideTone Side, int Level) : Sprite
    {
        public override float Margin => 8;

        public override void Draw(SkiaSharp.SKCanvas canvas, SkiaSharp.SKRect area)
        {
            new NodeFace(Side.Top, Side.Bottom, .16f).Draw(canvas, area);
            using var font = new SkiaSharp.SKFont(Assets.Font("Roboto-Black"), area.Height * .56f);
            using var paint = new SkiaSharp.SKPaint { IsAntialias = true, Color = Colors.Cream };
            canvas.DrawText($"{Level}", area.MidX, area.MidY + .355f * font.Size, SkiaSharp.SKTextAlign.Center, font, paint);
        }
    }
}
