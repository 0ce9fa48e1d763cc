using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>Outlined and thick: a button.</summary>
sealed record KeyFace(Tone Tone, bool IsDown = false, bool Glows = false, float? Cut = null) : Sprite
{
    public override float Margin => Glows ? 64 : 38;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float height = area.Height, cut = Cut ?? Math.Min(24, height * .2f), side = Math.Max(6, height * .085f), drop = IsDown ? side - 2 : 0;
        if (Glows) canvas.Fill(Brush.Cut(area.Grow(10), cut + 6), Tone.Top.Fade(.55f), 18);
        if (!IsDown && Tone != Tone.Off) canvas.Fill(Brush.Cut(area.Lower(10), cut), Colors.Outline.Fade(.45f), 9);
        canvas.Fill(Brush.Cut((area with { Top = area.Top + drop }).Grow(4), cut + 2.4f), Colors.Outline);
        canvas.Fill(Brush.Cut(area with { Top = area.Top + side }, cut), Tone.Side);
        var face = new SKRect(area.Left, area.Top + drop, area.Right, area.Bottom - side + drop);
        using var shape = Brush.Cut(face, cut);
        canvas.Shade(shape, face, Tone.Top, Tone.Bottom);
        if (Tone != Tone.Off) canvas.Facet(shape, face, .13f);
        canvas.Shade(Brush.Cut(face.Grow(-2), cut - 1), face, 4, (0, Tone.Edge.Fade(Tone == Tone.Off ? .35f : .95f)), (.45f, Tone.Edge.Fade(.12f)), (1, Tone.Edge.Fade(0)));
    }
}

/// <summary>Flat, informs, cannot be tapped.</summary>
sealed record PlateFace(float Opacity = 1, float Cut = 24) : Sprite
{
    public override float Margin => 38;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Cut(area.Lower(8), Cut), Colors.Outline.Fade(.35f), 10);
        canvas.Shade(Brush.Cut(area, Cut), area, Colors.Of("#3A2C63", Opacity), Colors.Of("#2C2050", Opacity));
        canvas.Shade(Brush.Cut(area.Grow(-1.5f), Cut - 1), area, 3, (0, Colors.Of("#8E7CC8", .75f)), (.5f, Colors.Of("#6A5AA0", .25f)), (1, Colors.Of("#6A5AA0", .12f)));
    }
}

/// <summary>Outlined, the whole surface can be tapped: a shop item.</summary>
sealed record TileFace : Sprite
{
    public override float Margin => 34;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Cut(area.Lower(8), 28), Colors.Outline.Fade(.4f), 8);
        canvas.Fill(Brush.Cut(area.Grow(3), 30), Colors.Outline);
        using var shape = Brush.Cut(area, 28);
        canvas.Shade(shape, area, Colors.Of("#6B4F93"), Colors.Of("#43306B"));
        canvas.Facet(shape, area, .07f);
        canvas.Shade(Brush.Cut(area.Grow(-2), 27), area, 4, (0, Colors.Of("#D3C6FF", .7f)), (.4f, Colors.Of("#D3C6FF", .08f)), (1, Colors.Of("#D3C6FF", 0)));
    }
}

/// <summary>Sunk into a plate: fields, bars, counters.</summary>
sealed record WellFace(float Cut = 14, float Opacity = .72f, bool HasFocus = false) : Sprite
{
    public override float Margin => 4;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        using var shape = Brush.Cut(area, Cut);
        canvas.Fill(shape, Colors.Outline.Fade(Opacity));
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        using (var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4))
        using (var shade = new SKPaint { IsAntialias = true, Color = Colors.Outline.Fade(.5f), Style = SKPaintStyle.Stroke, StrokeWidth = 10, MaskFilter = blur })
            canvas.DrawPath(Brush.Cut(area.Lower(3), Cut), shade);
        canvas.Restore();
        if (HasFocus) canvas.Shade(Brush.Cut(area.Grow(-1), Cut), area, 4, (0, Colors.Neutral), (1, Colors.Neutral));
        else canvas.Shade(Brush.Cut(area.Grow(-1), Cut), area, 2, (0, SKColors.Black.Fade(.25f)), (1, Colors.Of("#A898DC", .35f)));
    }
}

/// <summary>A plain gradient: darkness behind a popup, shade below the top bar.</summary>
sealed record ShadeFace(SKColor Top, SKColor Bottom) : Sprite
{
    public override bool IsKept => false;

    public override void Draw(SKCanvas canvas, SKRect area) => canvas.Shade(Brush.Cut(area, 0), area, Top, Bottom);
}

/// <summary>What fills a bar or a badge: a cut gradient with gloss, perhaps with an outline around it.</summary>
sealed record FillFace(SKColor Top, SKColor Bottom, float Cut, float Outline = 0, float Gloss = .32f) : Sprite
{
    public override float Margin => Outline;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Outline > 0) canvas.Fill(Brush.Cut(area.Grow(Outline), Cut + .6f * Outline), Colors.Outline);
        using var shape = Brush.Cut(area, Cut);
        canvas.Shade(shape, area, Top, Bottom);
        if (Gloss == 0) return;
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        using var light = new SKPaint { Color = SKColors.White.Fade(Gloss) };
        canvas.DrawRect(area.Left, area.Top, area.Width, area.Height * .36f, light);
        canvas.Restore();
    }
}

/// <summary>A diamond that marks a level, a step or a page.</summary>
sealed record NodeFace(SKColor Top, SKColor Bottom, float Light = .28f) : Sprite
{
    public override float Margin => 6;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Diamond(area.Middle(), area.Width + 10, area.Height + 10, 4), Colors.Outline);
        canvas.Shade(Brush.Diamond(area.Middle(), area.Width, area.Height, 3), area, Top, Bottom);
        canvas.Fill(Brush.Polygon(2, new(area.MidX, area.Top), new(area.MidX, area.Bottom), new(area.Left, area.MidY)), SKColors.White.Fade(Light));
    }
}

/// <summary>A line that fades away from its node, at the sides of a title.</summary>
sealed record LineFace(bool NodeAtRight) : Sprite
{
    public override float Margin => 9;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float node = NodeAtRight ? area.Right : area.Left, end = NodeAtRight ? area.Left : area.Right;
        var color = Colors.Of("#A996E6");
        using var shader = SKShader.CreateLinearGradient(new(end, 0), new(node, 0), [color.Fade(0), color.Fade(.9f)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(area.Left, area.MidY - 2, area.Width, 4, paint);
        canvas.Fill(Brush.Diamond(new(node, area.MidY), 18, 18, 2), Colors.Of("#C9B9FF"));
    }
}
