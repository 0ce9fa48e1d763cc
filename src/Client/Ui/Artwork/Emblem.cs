/*
 * Looks up a league's name and paints its badge from polygons on a grid of 64 by 64, which is
 * scaled to the largest centred square in the area. The position of the name gives the tier, and
 * the tier alone decides about wings and crown. The parts are painted from back to front.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>The badge of a league. Higher leagues have wings, the highest a crown as well.</summary>
sealed record Emblem(int Tier, SKColor Face, SKColor Edge, SKColor Star) : Sprite
{
    const float grid = 64;
    /// <summary>
    /// A name's place here is its tier and also its index into looks, so both lists must keep the
    /// same order and length.
    /// </summary>
    static readonly string[] names = ["paper", "cork", "felt", "pine", "tin", "copper", "brass", "porcelain", "amber", "moonstone", "comet", "clockmaker"];
    static readonly (string Face, string Edge, string Star)[] looks =
    [
        ("#F4EAD7", "#C3AE8C", "#B48A57"), ("#D2995F", "#8E5B2E", "#FFE2B8"), ("#6FC07A", "#37774A", "#E4FFD9"), ("#3FA07A", "#1C5B4B", "#F4D58C"),
        ("#C3C9DC", "#757C99", "#FFFFFF"), ("#FF9A2E", "#CF5F10", "#FFD79A"), ("#FFD24A", "#C98A12", "#FFF8D8"), ("#EAF3FF", "#7FA6DE", "#3C7BE0"),
        ("#FF7A33", "#A8330F", "#FFE08A"), ("#A8ECF5", "#3F9DB8", "#FFFFFF"), ("#8D6BFF", "#4527A8", "#FFE36A"), ("#FFC93A", "#7A3FD0", "#4A1F8F"),
    ];

    [Sprites("leagues")]
    static Sprite? Find(string name)
    {
        int tier = Array.IndexOf(names, name);
        if (tier < 0) return null;
        var (face, edge, star) = looks[tier];
        return new Emblem(tier, Colors.Of(face), Colors.Of(edge), Colors.Of(star));
    }

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float size = Math.Min(area.Width, area.Height);
        canvas.Save();
        canvas.Translate(area.MidX - size / 2, area.MidY - size / 2);
        canvas.Scale(size / grid);
        if (Tier > 7)
        {
            // The crown rises to y = -6, above the grid. Shrunk to .9 and moved down by 6, its tip
            // lands at .6. The 3.2 keeps the badge centred: 64 * .9 + 2 * 3.2 = 64.
            canvas.Translate(3.2f, 6);
            canvas.Scale(.9f);
            canvas.Fill(Shape(.5f, 18, 18, 15, -1, 25, 7, 32, -6, 39, 7, 49, -1, 46, 18), Edge);
            canvas.Fill(Shape(.5f, 20, 16, 18, 3, 26, 10, 32, -1, 38, 10, 46, 3, 44, 16), Star);
        }
        if (Tier > 3) DrawWings(canvas);
        // Painted after crown and wings, the shield hides their inner ends.
        canvas.Fill(Shape(.5f, 32, 8, 54, 21, 54, 45, 32, 60, 10, 45, 10, 21), Edge);
        using var face = Shape(.5f, 32, 8, 52, 19, 52, 40, 32, 53, 12, 40, 12, 19);
        canvas.Fill(face, Face);
        canvas.Fill(Shape(0, 32, 8, 32, 53, 12, 40, 12, 19), SKColors.White.Fade(.16f));
        canvas.Fill(Shape(.5f, 32, 18, 35.6f, 26.2f, 44.5f, 27, 37.8f, 33, 39.8f, 42, 32, 37.2f, 24.2f, 42, 26.2f, 33, 19.5f, 27, 28.4f, 26.2f), Star);
        canvas.Restore();
    }

    void DrawWings(SKCanvas canvas)
    {
        // The wings of tiers 4 to 7 are 3 units shorter on each side. The right wing mirrors the
        // left at 64 - x.
        float reach = Tier > 7 ? 0 : 3;
        canvas.Fill(Shape(1, reach, 18, 16, 24, 16, 48, 4 + reach, 38), Edge);
        canvas.Fill(Shape(1, 64 - reach, 18, 48, 24, 48, 48, 60 - reach, 38), Edge);
        canvas.Fill(Shape(1, reach, 18, 16, 24, 16, 36, 3 + reach, 28), Face);
        canvas.Fill(Shape(1, 64 - reach, 18, 48, 24, 48, 36, 61 - reach, 28), Face);
    }

    static SKPath Shape(float soft, params float[] points) => Brush.Polygon(soft, [.. points.Chunk(2).Select(point => new SKPoint(point[0], point[1]))]);
}
