/*
 * Checks that repainting only what changed gives the same picture as painting everything, and that
 * a button lights up under the mouse. Each frame returns the area that changed, and the screen is
 * drawn with that area onto a surface that keeps its earlier pixels. An area that is reported too
 * small therefore leaves old pixels behind. The first test makes random changes to a tree of tiles
 * and compares with a surface that is painted in full at each step.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Tests;

public class RepaintTests
{
    /// <summary>
    /// The translucent lime makes tiles through which others show, so what lies behind them has to
    /// be painted as well.
    /// </summary>
    static readonly SKColor[] colors = [SKColors.Red, SKColors.Blue, SKColors.Lime.WithAlpha(120), SKColors.White];

    /// <summary>With a shadow beyond its area.</summary>
    sealed record Tile(SKColor Color, float Shadow) : Sprite
    {
        /// <summary>
        /// Draw reaches this far beyond the area, so the two have to agree: with a smaller margin
        /// the shadow could lie outside the repainted part.
        /// </summary>
        public override float Margin => Shadow;
        public override bool IsOpaque => Color.Alpha == 255;

        public override void Draw(SKCanvas canvas, SKRect area)
        {
            using var paint = new SKPaint { Color = SKColors.Gray };
            if (Shadow > 0) canvas.DrawRect(SKRect.Inflate(area, Shadow, Shadow), paint);
            paint.Color = Color;
            canvas.DrawRect(area, paint);
        }
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void What_is_painted_in_parts_looks_like_the_whole(int seed)
    {
        using var game = new HeadlessGame(135, 240, install: _ => { });
        // A fixed seed repeats the same changes, so a failure at a given step can be reproduced.
        var random = new Random(seed);
        var info = new SKImageInfo(135, 240);
        using SKSurface parts = SKSurface.Create(info), whole = SKSurface.Create(info);
        var things = new List<SceneObject>();
        for (int step = 0; step < 300; step++)
        {
            Change(game.Root, things, random);
            var changed = game.App.Frame();
            // Without a change nothing is drawn, and the surface must already be right as it is.
            if (!changed.IsEmpty) game.App.Screen.Draw(parts.Canvas, changed);
            game.App.Screen.Draw(whole.Canvas, SKRect.Create(info.Size));
            using SKPixmap one = parts.PeekPixels(), other = whole.PeekPixels();
            // This counts colour bytes and not pixels, four to a pixel, so fewer than 40 allows
            // for some stray pixels along edges.
            Assert.True(Differences(one.GetPixelSpan(), other.GetPixelSpan()) < 40, $"step {step}");
        }
    }

    /// <summary>
    /// Only a button that can be used and is no backdrop reacts.
    /// </summary>
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    public void A_button_is_brighter_while_the_mouse_is_over_it(bool isInteractable, bool isBackdrop, bool isBrighter)
    {
        using var game = new HeadlessGame(135, 240, install: _ => { });
        using var surface = SKSurface.Create(new SKImageInfo(135, 240));
        var button = new Button { IsInteractable = isInteractable, IsBackdrop = isBackdrop };
        game.Root.Add(button.With(new Image(new Tile(SKColors.Gray, 0)).Fill()).Size(400, 400).Pin(.5f, .5f).Object);

        int before = RedWithMouseAt(new(1, 1));
        Assert.Equal(isBrighter, RedWithMouseAt(new(67, 120)) > before);
        // Moving away must report the button as changed again, or the bright pixels would stay on
        // the surface.
        Assert.Equal(before, RedWithMouseAt(new(1, 1)));

        int RedWithMouseAt(Vector2 place)
        {
            game.App.Pointers.Move(Pointer.Mouse, place);
            // The pointer moves before the frame, so that the frame takes up the new place and
            // returns the area to be redrawn. The pixel that is read is the middle of the surface,
            // where the button lies.
            game.App.Screen.Draw(surface.Canvas, game.App.Frame());
            using var pixels = surface.PeekPixels();
            return pixels.GetPixelColor(67, 120).Red;
        }
    }

    /// <summary>Clipped edges may come out a little different.</summary>
    static int Differences(ReadOnlySpan<byte> one, ReadOnlySpan<byte> other)
    {
        int found = 0;
        for (int i = 0; i < one.Length; i++)
            if (Math.Abs(one[i] - other[i]) > 50) found++;
        return found;
    }

    static void Change(SceneObject root, List<SceneObject> things, Random random)
    {
        // Until there are twelve things a step only adds one, under the root or under an earlier
        // thing, so that trees of some depth arise. When things are destroyed, later steps fill up
        // again.
        if (things.Count < 12)
        {
            var made = new Image(new Tile(colors[random.Next(4)], random.Next(3) * 10))
                .Size(random.Next(40, 500), random.Next(40, 500))
                .Pin(random.NextSingle(), random.NextSingle());
            var parent = things.Count > 0 && random.Next(2) == 0 ? things[random.Next(things.Count)] : root;
            parent.Add(made.Object);
            things.Add(made.Object);
            return;
        }
        var thing = things[random.Next(things.Count)];
        switch (random.Next(12))
        {
            case 0: thing.Rect.AnchoredPosition += new Vector2(random.Next(-90, 90), random.Next(-90, 90)); break;
            case 1: thing.Rect.Rotation += random.Next(90); break;
            case 2: thing.Rect.Scale = new(random.Next(5, 15) / 10f); break;
            case 3: thing.Active = !thing.Active; break;
            case 4: thing.Index = random.Next(4); break;
            // Gives 0, .5 or 1, so that the invisible and the full case both come up often.
            case 5: thing.Get<Image>()!.Alpha = random.Next(3) / 2f; break;
            case 6: thing.Get<Image>()!.Amount = random.Next(3) / 2f; break;
            case 7: Toggle(thing, () => new Group { Alpha = random.Next(1, 3) / 2f, Filter = random.Next(2) == 0 ? Group.Grey : null }); break;
            case 8: Toggle(thing, () => new Mask()); break;
            case 9: Toggle(thing, () => new DrawOrder(random.Next(-2, 3))); break;
            case 10: thing.Get<Image>()!.Sprite = new Tile(colors[random.Next(4)], random.Next(3) * 10); break;
            default:
                thing.Destroy();
                // Destroying a thing can take others below it along, so all that are destroyed
                // leave the list; otherwise a later step could change one of them.
                things.RemoveAll(item => item.IsDestroyed);
                break;
        }
    }

    static void Toggle<T>(SceneObject thing, Func<T> make) where T : Component
    {
        // Removes the component if there is one and makes it only if there is none, so a thing
        // does not collect several of a kind here.
        if (thing.Get<T>() is { } found) found.Remove();
        else thing.Add(make());
    }
}
