/*
 * Draws a round field of diamond tiles about the middle of the area. Draw lays the glow first if
 * Color is null, then walks a staggered lattice and hands the tiles whose middle lies within the
 * radius to DrawTile, which sets strength and colour by distance. The radius is half the width;
 * the height of the area plays no part in it.
 */
using Engine;
using SkiaSharp;

namespace Halden.Ui.Kit;

/// <summary>
/// Tiles that shine around a prize in the middle of the area, each fainter with its distance.
/// Without a colour of their own they take those of dusk and glow.
/// </summary>
/// <param name="Tile">The width of a tile.</param>
sealed record LitTiles(SKColor? Color, float Strength, float Tile = 216) : Sprite
{
    static readonly SKColor[] dusk = [Colors.Of("#FFD65C"), Colors.Of("#FF9A4A"), Colors.Of("#F0607A"), Colors.Of("#B04FC8"), Colors.Of("#7F4BE0")];

    public override void Draw(SKCanvas canvas, SKRect area)
    {
        float radius = area.Width / 2, height = Tile * .56f;
        if (Color == null) DrawGlow(canvas, area, radius);
        // With a width of 1080 and tiles of 216, the radius of 540 gives 9 rows and 4 columns to
        // each side of the middle, enough to reach past the circle.
        int rows = (int)(radius / height * 2) + 1, columns = (int)(radius / Tile) + 2;
        for (int row = -rows; row <= rows; row++)
            for (int column = -columns; column <= columns; column++)
            {
                // Odd rows shift by half a tile so that the diamonds interlock. The remainder is
                // -1 for negative odd rows, hence the test against 0.
                var place = new SKPoint(column * Tile + (row % 2 != 0 ? Tile / 2 : 0), row * height / 2);
                float distance = place.Length / radius, chance = Brush.Chance(column + 3, row + 5);
                if (distance < 1) DrawTile(canvas, new(area.MidX + place.X, area.MidY + place.Y), distance, chance);
            }
    }

    void DrawTile(SKCanvas canvas, SKPoint middle, float distance, float chance)
    {
        float light = Strength * MathF.Pow(1 - distance, 1.15f) * (.4f + .6f * chance);
        float height = Tile * .56f, half = Tile / 2 - 5, low = height / 2 - 3, thick = Tile * .05f;
        if (light < .012f) return;
        canvas.Fill(Brush.Diamond(middle, 2 * half, 2 * low), (Color ?? Dusk(distance * 1.15f)).Fade(light));
        if (chance <= .55f) return;
        SKPoint At(float x, float y) => new(middle.X + x, middle.Y + y);
        var side = Brush.Polygon(0,
            At(-half, 0), At(0, low), At(half, 0), At(half, thick), At(0, low + thick), At(-half, thick));
        canvas.Fill(side, SKColors.Black.Fade(light * .35f));
    }

    /// <summary>Gold at the heart, then coral, then violet.</summary>
    static void DrawGlow(SKCanvas canvas, SKRect area, float radius)
    {
        SKColor[] colors =
            [Colors.Of("#FFC84E", .78f), Colors.Of("#FF8A52", .56f), Colors.Of("#C94C9A", .31f), Colors.Of("#7A3FD0", 0)];
        using var shader = SKShader.CreateRadialGradient(
            area.Middle(), radius * .9f, colors, [0, .3f, .6f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(area, paint);
    }

    static SKColor Dusk(float part)
    {
        // Held below 1 so that the next index stays inside the array: a part of 1 gives 3.9996,
        // between the fourth and fifth colours. A part of .5 gives 2, the third.
        float place = Math.Clamp(part, 0, .9999f) * (dusk.Length - 1);
        return Motions.Blend(dusk[(int)place], dusk[(int)place + 1], place % 1);
    }
}
