using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

// The materials: what a window is made of. Each is drawn once for every size.

/// <summary>A flat plate, which informs and can't be tapped.</summary>
sealed record PlateFace(float Opacity = 1, float Cut = 24, string Top = "#3A2C63", string Bottom = "#2C2050") : Sprite
{
    public override float Margin => 38;
    public override float? Ends => Cut + 30;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Cut(area.Lower(8), Cut), Colors.Outline.Fade(.35f), 10);
        canvas.Shade(Brush.Cut(area, Cut), area, Colors.Of(Top, Opacity), Colors.Of(Bottom, Opacity));
        canvas.Shade(Brush.Cut(area.Grow(-1.5f), Cut - 1), area, 3,
            (0, Colors.Of("#8E7CC8", .75f)), (.5f, Colors.Of("#6A5AA0", .25f)), (1, Colors.Of("#6A5AA0", .12f)));
    }
}

/// <summary>Outlined, with a bright upper edge and a facet: what can be tapped as a whole, or what belongs to a side.</summary>
/// <param name="Right">Pieces that meet have no cut where they do.</param>
sealed record RaisedFace(SKColor Top, SKColor Bottom, SKColor Edge, float Left = 28, float Right = 28, float Facet = .07f) : Sprite
{
    public override float Margin => 38;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Cut(area.Lower(8), Left, Right), Colors.Outline.Fade(.45f), 9);
        canvas.Fill(Brush.Cut(area.Grow(4), Grow(Left), Grow(Right)), Colors.Outline);
        using var shape = Brush.Cut(area, Left, Right);
        canvas.Shade(shape, area, Top, Bottom);
        canvas.Facet(shape, area, Facet);
        canvas.Shade(Brush.Cut(area.Grow(-2), Left, Right), area, 4, (0, Edge), (.45f, Edge.Fade(.08f)), (1, Edge.Fade(0)));
    }

    static float Grow(float cut) => cut > 0 ? cut + 2.4f : 0;
}

/// <summary>Sunk into a plate: fields, bars, counters.</summary>
sealed record WellFace(float Cut = 14, float Opacity = .72f, bool HasFocus = false) : Sprite
{
    public override float Margin => 4;
    public override float? Ends => Cut + 18;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        using var shape = Brush.Cut(area, Cut);
        canvas.Fill(shape, Colors.Outline.Fade(Opacity));
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 4);
        using var shade = new SKPaint
        {
            IsAntialias = true,
            Color = Colors.Outline.Fade(.5f),
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 10,
            MaskFilter = blur,
        };
        canvas.DrawPath(Brush.Cut(area.Lower(3), Cut), shade);
        canvas.Restore();
        if (HasFocus) canvas.Shade(Brush.Cut(area.Grow(-1), Cut), area, 4, (0, Colors.Neutral), (1, Colors.Neutral));
        else canvas.Shade(Brush.Cut(area.Grow(-1), Cut), area, 2, (0, SKColors.Black.Fade(.25f)), (1, Colors.Of("#A898DC", .35f)));
    }
}

/// <summary>A row of a list: a player, a property.</summary>
sealed record RowFace(string Top, string Bottom, float Light = .22f, float Cut = 20) : Sprite
{
    public override float? Ends => Cut + 4;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Shade(Brush.Cut(area, Cut), area, Colors.Of(Top), Colors.Of(Bottom));
        if (Light > 0) canvas.Shade(Brush.Cut(area.Grow(-1.5f), Cut - 1), area, 3, (0, SKColors.White.Fade(Light)), (.5f, SKColors.White.Fade(0)));
    }
}

/// <summary>A row with a tip near the top of one of its ends.</summary>
sealed record SpeechFace(RowFace Row, bool TipAtRight) : Sprite
{
    const float length = 18, tipTop = 24, tipBottom = 54;

    public override float Margin => length;
    public override float? Ends => Row.Ends;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float outwards = TipAtRight ? 1 : -1, edge = TipAtRight ? area.Right : area.Left;
        SKPoint upper = new(edge - 4 * outwards, area.Top + tipTop), lower = new(upper.X, area.Top + tipBottom);
        using var tip = Brush.Polygon(2, upper, new(edge + length * outwards, upper.Y), lower);
        Row.Draw(canvas, area);
        canvas.Shade(tip, area, Colors.Of(Row.Top), Colors.Of(Row.Bottom));
    }
}

/// <summary>A plain gradient: darkness behind a popup, shade below the top bar.</summary>
/// <param name="Start">Above this part of the height there is only the upper colour.</param>
sealed record ShadeFace(SKColor Top, SKColor Bottom, float Start = 0) : Sprite
{
    public override bool IsKept => false;
    public override bool IsOpaque => Top.Alpha == 255 && Bottom.Alpha == 255;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        using var paint = new SKPaint { Color = Top };
        float start = area.Top + Start * area.Height;
        if (Top != Bottom) paint.Shader = SKShader.CreateLinearGradient(new(0, start), new(0, area.Bottom), [Top, Bottom], SKShaderTileMode.Clamp);
        canvas.DrawRect(area, paint);
    }
}

/// <summary>What fills a bar or a badge: a cut gradient, perhaps with gloss and an outline.</summary>
/// <param name="IsFixed">It is always as wide, so a whole image is kept: that is painted twice as fast.</param>
sealed record FillFace(SKColor Top, SKColor Bottom, float Cut, float Outline = 0, float Gloss = .32f, bool IsFixed = false) : Sprite
{
    public override float Margin => Outline;
    public override float? Ends => IsFixed ? null : Cut + 2;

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
    public override float Margin => 8;

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Brush.Diamond(area.Middle(), area.Width + 12, area.Height + 12, 4), Colors.Outline);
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
