/*
 * Maps names to pictures composed at drawing time from other artwork. A pile repeats one icon in a
 * triangle of rows. An open chest recolours the golden one through a colour matrix and then paints
 * its contents again without it. Nothing is kept between draws.
 */
using Engine;
using Halden.Ui.Kit;
using SkiaSharp;

namespace Halden.Ui.Artwork;

/// <summary>Pictures of goods that have no render of their own.</summary>
static class Treasure
{
    [Sprites("art")]
    static Sprite? Find(string name) => name switch
    {
        "icon" => new GameIcon(),
        "token_s" => new Pile("token", 3),
        "token_m" => new Pile("token", 6),
        "token_l" => new Pile("token", 10),
        "hard_l" => new Pile("hard", 10),
        "chest_wood_open" => new OpenChest(.5f, .82f, -6),
        "chest_silver_open" => new OpenChest(.3f, 1, 115),
        _ => null,
    };

    /// <summary>The game's own icon: a castle on a key.</summary>
    sealed record GameIcon : Sprite
    {
        public override void Draw(SKCanvas canvas, SKRect area)
        {
            // The face is inset by this much, so the outline painted beneath it shows as a rim.
            float edge = area.Width * .04f;
            var face = area.Grow(-edge);
            canvas.Fill(Brush.Cut(area, area.Width * .16f), Colors.Outline);
            using var shape = Brush.Cut(face, face.Width * .15f);
            canvas.Shade(shape, face, Tone.Slate.Top, Tone.Slate.Side);
            canvas.Facet(shape, face, .13f);
            new Picture("art/nexus.png").Draw(canvas, SKRect.Create(area.Left + area.Width * .04f, area.Top + area.Height * .02f, area.Width * .92f, area.Height * .92f));
        }
    }

    /// <summary>Icons heaped up, the lowest row in front.</summary>
    sealed record Pile(string Icon, int Count) : Sprite
    {
        public override void Draw(SKCanvas canvas, SKRect area)
        {
            // The smallest number of rows whose triangle holds all icons, from n * (n + 1) / 2 >=
            // Count. For 10 it is (9 - 1) / 2 = 4; for 4 it is 2.37, rounded up to 3, and the last
            // row stays short.
            int lowest = (int)Math.Ceiling((Math.Sqrt(8 * Count + 1) - 1) / 2);
            // Icons stand .72 of their size apart, so the lowest row is .72 * lowest + .28 sizes
            // wide. The .4 leaves a little room for turned corners.
            float size = area.Width / (lowest * .72f + .4f), left = Count;
            var thing = new VectorIcon(Icon, Shadow: size * .06f);
            for (int row = 1; row <= lowest; row++)
                for (int i = 0; i < row && left > 0; i++, left--)
                {
                    // Half of row - 1 is taken off to centre each row. Rows lie half a size apart
                    // and therefore overlap.
                    float x = area.MidX + (i - (row - 1) / 2f) * size * .72f, y = area.MidY + (row - (lowest + 1) / 2f) * size * .5f;
                    canvas.Save();
                    canvas.RotateDegrees((Brush.Chance(i, row) - .5f) * 40, x, y);
                    thing.Draw(canvas, SKRect.Create(x - size / 2, y - size / 2, size, size));
                    canvas.Restore();
                }
        }
    }

    /// <summary>The open golden chest in other colours, turned around the wheel; what lies in it keeps its own.</summary>
    sealed record OpenChest(float Paleness, float Light, float Turn) : Sprite
    {
        /// <summary>
        /// The outline of the opening, in fractions of the area. It belongs to this one image and
        /// must be traced again if the image changes.
        /// </summary>
        static readonly SKPoint[] inside = [new(.24f, .6f), new(.3f, .49f), new(.42f, .42f), new(.56f, .395f), new(.7f, .41f), new(.76f, .47f), new(.72f, .54f), new(.6f, .58f), new(.43f, .64f), new(.33f, .645f)];

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            var chest = new Picture("art/chest_gold_open.png");
            using var paint = new SKPaint { ColorFilter = SKColorFilter.CreateColorMatrix(Matrix()) };
            // The filter works on the layer as a whole when Restore puts it back, so the chest has
            // to be drawn between the two calls.
            canvas.SaveLayer(area, paint);
            chest.Draw(canvas, area);
            canvas.Restore();
            canvas.Save();
            // The second, unfiltered chest covers the first inside the clip, which brings back the
            // contents' own colours.
            canvas.ClipPath(Brush.Polygon(0, [.. inside.Select(point => new SKPoint(area.Left + point.X * area.Width, area.Top + point.Y * area.Height))]), SKClipOperation.Intersect, true);
            chest.Draw(canvas, area);
            canvas.Restore();
        }

        /// <summary>
        /// Builds four rows of five for red, green, blue and alpha. The last row leaves alpha as it
        /// is.
        /// </summary>
        float[] Matrix()
        {
            const float red = .213f, green = .715f, blue = .072f;
            float cos = MathF.Cos(float.DegreesToRadians(Turn)), sin = MathF.Sin(float.DegreesToRadians(Turn)), own = 1 - Paleness;
            // Weight is the channel's share in the grey value, own is how much colour remains, and
            // cos and sin turn the hue. The keep and along terms of each row add up to 0, so greys
            // are merely scaled by Light. With Paleness 0, Light 1 and Turn 0 the matrix changes
            // nothing.
            float Mix(float weight, float keep, float along) => Light * (weight + own * (keep * cos + along * sin));
            return
            [
                Mix(red, 1 - red, -red), Mix(green, -green, -green), Mix(blue, -blue, 1 - blue), 0, 0,
                Mix(red, -red, .143f), Mix(green, 1 - green, .14f), Mix(blue, -blue, -.283f), 0, 0,
                Mix(red, -red, red - 1), Mix(green, -green, green), Mix(blue, 1 - blue, blue), 0, 0,
                0, 0, 0, 1, 0,
            ];
        }
    }
}
