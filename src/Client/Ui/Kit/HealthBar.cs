using Engine;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>
/// Health over a piece of the field, in its side's colours, with the level in a node at its left end.
/// Hundreds are seen at once, so all its parts are kept images and only shown in part.
/// </summary>
public sealed class HealthBar : Widget
{
    static readonly SKColor healed = Colors.Of("#85FF66");
    readonly float width, height, node;
    readonly Image fill, level = new() { CatchesTaps = false }, flash = new Image { CatchesTaps = false, Alpha = 0 }.Fill();
    readonly Sprite hurtLight, healedLight;

    /// <summary>The level covers the left end, so the fill begins behind it: little health must be seen too.</summary>
    /// <param name="flashStrength">In a fight hits follow each other, and the health must be seen through their light.</param>
    HealthBar(float width, float height, float node, float flashStrength = .5f)
    {
        this.width = width;
        this.height = height;
        this.node = node;
        fill = new Image { CatchesTaps = false }.Fill(new(node / 2 - 2, 0, 0, 0));
        hurtLight = Light(SKColors.White.Fade(flashStrength));
        healedLight = Light(healed.Fade(flashStrength));
    }

    /// <summary>With its level not much wider than a tower: the next one stands right beside it.</summary>
    public static HealthBar Tower() => new(70, 14, 32);
    /// <summary>No wider than the room that a unit has in a crowd.</summary>
    public static HealthBar Unit() => new(40, 9, 28);

    /// <summary>Notched where a point is scored.</summary>
    public static HealthBar Nexus()
    {
        var bar = new HealthBar(300, 26, 50, flashStrength: .14f);
        bar.fill.With(Notch(1 / 3f), Notch(2 / 3f));
        return bar;
    }

    public Image Fill => fill;
    public float Value { set => fill.Amount = value; }

    public void Show(SideTone side, int level)
    {
        fill.Sprite = new FillFace(side.Top, side.Bottom, 5, IsFixed: true);
        this.level.Sprite = new LevelFace(side, level);
    }

    /// <summary>Lights up over its whole length, until Dim has taken the light away.</summary>
    public void Flash(bool isHealed)
    {
        flash.Sprite = isHealed ? healedLight : hurtLight;
        flash.Alpha = 1;
    }

    public void Dim(float by)
    {
        if (flash.Alpha > 0) flash.Alpha -= by;
    }

    protected override Component Build() =>
        new Image(new FillFace(Colors.Of("#4A3F6C"), Colors.Of("#4A3F6C"), 5, Outline: 4, Gloss: 0, IsFixed: true)) { CatchesTaps = false }
            .With(fill, flash, level.Size(node, node).Pin(0, .5f, -4))
            .Size(width, height);

    static FillFace Light(SKColor color) => new(color, color, 5, Gloss: 0, IsFixed: true);
    static Image Notch(float at) => new Image(Strip(1, 0)) { CatchesTaps = false }.Size(6, 34).Pin(at, .5f);

    /// <summary>The number belongs to the picture.</summary>
    sealed record LevelFace(SideTone Side, int Level) : Sprite
    {
        /// <summary>Digits that would fit into a small node can't be read; with their outline they may stand out of it.</summary>
        const float smallestDigits = 26, narrowed = .8f;

        public override float Margin => 8;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            new NodeFace(Side.Top, Side.Bottom, .16f).Draw(canvas, area);
            using var font = new SKFont(Assets.Font("Roboto-Black"), Math.Max(smallestDigits, area.Height * .6f));
            if (Level > 9) font.ScaleX = narrowed;
            using var outline = new SKPaint
            {
                IsAntialias = true,
                Color = Colors.Outline,
                IsStroke = true,
                StrokeWidth = 6,
                StrokeJoin = SKStrokeJoin.Round,
            };
            using var face = new SKPaint { IsAntialias = true, Color = Colors.Cream };
            foreach (var paint in (SKPaint[])[outline, face])
                canvas.DrawText($"{Level}", area.MidX, area.MidY + .355f * font.Size, SKTextAlign.Center, font, paint);
        }
    }
}
