/*
 * Builds the paths from which faces are drawn, and paints them. Cut and Diamond only choose corner
 * points and pass them to Polygon, which rounds the corners with the help of Towards. Fill then
 * paints a path in one colour, Shade with a gradient that runs down a given area, and Facet adds a
 * slanted light patch inside a path. No state is kept here, and a returned path belongs to the
 * caller.
 */
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>The few strokes from which every face is made.</summary>
static class Brush
{
    /// <summary>A rectangle with corners cut at 45 degrees, every vertex softened by 0.4 of the cut.</summary>
    public static SKPath Cut(SKRect r, float cut) => Cut(r, cut, cut);

    /// <summary>Where two pieces meet, their inner corners are not cut.</summary>
    public static SKPath Cut(SKRect r, float left, float right) => Polygon(Math.Max(left, right) * .4f,
        new(r.Left, r.Top + left), new(r.Left + left, r.Top), new(r.Right - right, r.Top), new(r.Right, r.Top + right),
        new(r.Right, r.Bottom - right), new(r.Right - right, r.Bottom), new(r.Left + left, r.Bottom), new(r.Left, r.Bottom - left));

    public static SKPath Diamond(SKPoint middle, float width, float height, float soft = 0) => Polygon(soft,
        new(middle.X, middle.Y - height / 2), new(middle.X + width / 2, middle.Y), new(middle.X, middle.Y + height / 2), new(middle.X - width / 2, middle.Y));

    /// <summary>
    /// The points go round the shape in order, and Close joins the last to the first. Each corner
    /// becomes a curve that leaves its side "soft" units before the corner and reaches the next
    /// side as far behind it. With 0 the corners stay sharp.
    /// </summary>
    public static SKPath Polygon(float soft, params ReadOnlySpan<SKPoint> points)
    {
        using var path = new SKPathBuilder();
        for (int i = 0; i < points.Length; i++)
        {
            // The indices wrap round: for the first of 8 points the one before is (0 + 7) % 8 = 7.
            SKPoint before = points[(i + points.Length - 1) % points.Length], corner = points[i], after = points[(i + 1) % points.Length];
            if (i == 0) path.MoveTo(Towards(corner, before, soft)); else path.LineTo(Towards(corner, before, soft));
            path.QuadTo(corner, Towards(corner, after, soft));
        }
        path.Close();
        return path.Detach();
    }

    public static void Fill(this SKCanvas canvas, SKPath shape, SKColor color, float blur = 0)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        // The blur spreads past the edge of the shape, so a sprite that uses it needs a margin.
        if (blur > 0) paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        canvas.DrawPath(shape, paint);
    }

    /// <summary>A gradient from top to bottom, as a fill or as a stroke.</summary>
    public static void Shade(this SKCanvas canvas, SKPath shape, SKRect area, float stroke, params (float At, SKColor Color)[] stops)
    {
        SKColor[] colors = [.. stops.Select(stop => stop.Color)];
        float[] places = [.. stops.Select(stop => stop.At)];
        // The gradient is measured on the area, not on the shape. What a shape or stroke has
        // outside the area takes the colour of the nearest end.
        using var shader = SKShader.CreateLinearGradient(
            new(0, area.Top), new(0, area.Bottom), colors, places, SKShaderTileMode.Clamp);
        // A stroke of 0 means a fill.
        var style = stroke > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill;
        using var paint = new SKPaint { IsAntialias = true, Shader = shader, Style = style, StrokeWidth = stroke };
        canvas.DrawPath(shape, paint);
    }

    public static void Shade(this SKCanvas canvas, SKPath shape, SKRect area, SKColor top, SKColor bottom) =>
        canvas.Shade(shape, area, 0, (0, top), (1, bottom));

    /// <summary>The lighter left part of a face that can be tapped.</summary>
    public static void Facet(this SKCanvas canvas, SKPath face, SKRect r, float alpha)
    {
        // The patch ends in a slanted line. In a face of 200 by 100, x is 72, so the line runs
        // from 102 at the top to 44 at the bottom.
        float x = r.Left + r.Width * .36f;
        // The clip must not outlast this call, or it would cut whatever is drawn next.
        canvas.Save();
        canvas.ClipPath(face, SKClipOperation.Intersect, true);
        var facet = Polygon(0,
            new(r.Left, r.Top), new(x + r.Height * .3f, r.Top), new(x - r.Height * .28f, r.Bottom), new(r.Left, r.Bottom));
        canvas.Fill(facet, SKColors.White.Fade(alpha));
        canvas.Restore();
    }

    /// <summary>From 0 to 1, always the same for the same tile of a lattice.</summary>
    public static float Chance(int column, int row) => MathF.Abs(MathF.Sin(column * 12.9898f + row * 78.233f) * 43758.547f) % 1;

    /// <summary>
    /// A negative amount shrinks it on all sides.
    /// </summary>
    public static SKRect Grow(this SKRect r, float by) => SKRect.Inflate(r, by, by);
    public static SKRect Lower(this SKRect r, float by) => new(r.Left, r.Top + by, r.Right, r.Bottom + by);
    public static SKPoint Middle(this SKRect r) => new(r.MidX, r.MidY);

    /// <summary>
    /// Goes at most half of the way, so the curves of two neighbouring corners can meet but not
    /// overlap: on a side of 10, a distance of 8 becomes 5. If both points are the same, the lower
    /// bound of the divisor avoids a division by zero and the point itself comes back.
    /// </summary>
    static SKPoint Towards(SKPoint from, SKPoint to, float distance)
    {
        float length = SKPoint.Distance(from, to), part = Math.Min(distance, length / 2) / Math.Max(length, .001f);
        return new(from.X + (to.X - from.X) * part, from.Y + (to.Y - from.Y) * part);
    }
}
