/*
 * Tests single components and widgets, mostly by putting them on the screen of a headless game and
 * reading back sizes, colours or children after a run. The run matters, since layout and drawing
 * follow a change only then. The slicing and grayscale tests read their results directly, without
 * a run in between. Copies get the closest look: they must match their originals in appearance
 * while sharing neither handlers nor text.
 */
using Engine;
using Halden.App;
using Halden.Ui;
using Halden.Ui.Components;
using Halden.Ui.Home;
using Halden.Ui.Kit;
using Halden.Ui.Views;
using Halden.Ui.Widgets;
using SkiaSharp;

namespace Tests;

public class ComponentTests
{
    [Theory]
    [InlineData("Zoë 7!", "Zoë 7!")]
    [InlineData("  Bob", "Bob")]
    [InlineData("a😀b\u0301°", "ab")]
    public void A_name_takes_letters_but_no_symbols(string typed, string taken)
    {
        using var game = new HeadlessGame();
        var box = new TextBox("Your name").Pin(.5f, .5f);
        box.Field.Object.Add(new DefaultInputValidator());
        box.Field.Object.Add(new EngineInputFieldResizer());
        game.App.Screen.With(box);
        game.Run();
        float placeholder = box.Field.Rect.Size.X;
        game.Click("Field");
        game.App.Keyboard.Type(typed);
        game.Run();
        Assert.Equal(taken, box.Field.Value);
        // The field was as wide as its placeholder and must have shrunk to the typed text, though
        // not below 60.
        Assert.InRange(box.Field.Rect.Size.X, 60, placeholder - 10);
    }

    [Theory]
    [InlineData(500, 500, false, .25f, .5f)]
    [InlineData(500, 500, true, .45f, .5f)]
    [InlineData(600, 300, false, 0, 1)]
    public void A_picture_fills_its_frame(float width, float height, bool broken, float x, float part)
    {
        using var game = new HeadlessGame();
        using var surface = SKSurface.Create(new SKImageInfo(1000, 500));
        var image = new RawImage(surface.Snapshot()).Size(width, height).Pin(.5f, .5f);
        image.Object.Add(new RawImageAspectFill { brokenMode = broken });
        game.App.Screen.With(image);
        game.Run();
        // The source is twice as wide as high. A square frame shows half its width, from .25 to
        // .75 when centred; broken mode begins at .45 instead. A 600 by 300 frame has the same
        // shape and shows everything.
        Assert.Equal((x, part), (image.Part.X, image.Part.Width));
    }

    [Theory]
    [InlineData(1, true, "0-20 20-180 180-200", 9)]
    [InlineData(.5f, false, "0-20 20-80 80-100", 8)]
    [InlineData(.15f, true, "0-15 15-30", 6)]
    [InlineData(.0005f, true, "", 0)]
    public void A_sliced_bar_keeps_its_ends(float fill, bool center, string columns, int cells)
    {
        using var game = new HeadlessGame();
        var bar = new PxSlicedFilledImage { sprite = new("cards/duck.png", new Edges(20, 10, 20, 10)), fillAmount = fill, fillCenter = center };
        var found = new PxSlicedFilledImage.Cell[PxSlicedFilledImage.MaxCells];
        // The method fills the given buffer and returns how many cells it used, so the rest is cut
        // off here.
        found = found[..bar.GenerateSlicedFilledSprite(new(200, 60), found)];
        // Three columns by three rows give 9 cells, or 8 without the centre. At .15 the bar is 30
        // wide, less than both ends of 20 together, so each end gets 15 and the middle column
        // disappears: 6 cells. A width of .1 draws nothing.
        Assert.Equal(cells, found.Length);
        Assert.Equal(columns, string.Join(" ", found.Select(cell => $"{cell.Place.Left:0}-{cell.Place.Right:0}").Distinct()));
        // A shortened end also takes just 15 from the source, so it is cropped and not squeezed.
        if (fill == .15f) Assert.Equal(15, found[0].Part.Width, 3);
    }

    [Fact]
    public void A_sliced_bar_appears_with_its_atlas_and_is_hit_only_where_it_is_filled()
    {
        using var game = new HeadlessGame();
        using var surface = SKSurface.Create(new SKImageInfo(100, 40));
        surface.Canvas.Clear(SKColors.Red);
        var atlas = new SpriteAtlas();
        var bar = new PxSlicedFilledImage { sprite = new("bar", 10) { Atlas = atlas }, fillAmount = .6f, alphaHitTestMinimumThreshold = .5f };
        game.App.Screen.With(bar.Size(400, 40).Pin(.5f, .5f).Named("bar"));
        game.Run();
        // The atlas has no picture yet; the sprite must pick it up when it is registered, without
        // being assigned again.
        Assert.NotEqual(SKColors.Red, game.Colour("bar"));
        atlas.Register(new Dictionary<string, SKImage> { ["bar"] = surface.Snapshot() });
        game.Run();
        Assert.Equal(SKColors.Red, game.Colour("bar"));
        // The bar reaches from 340 to 740 on a screen 1080 wide and is filled for 240, up to 580.
        // So 700 is inside its rectangle but must not be hit.
        foreach (var (x, isHit) in new[] { (500, true), (700, false) })
        {
            game.App.Pointers.Move(Pointer.Mouse, new(x, 960));
            Assert.Equal(isHit, game.App.Pointers[Pointer.Mouse].Hit == bar.Object);
        }
    }

    [Fact]
    public void A_copy_looks_like_its_original_and_lives_a_life_of_its_own()
    {
        using var game = new HeadlessGame();
        var button = new KitButton(Tone.Red, Pieces.Icon("close", 40), Pieces.Label("Shut")).Size(300, 100).Pin(.5f, .5f, 0, 400);
        // Clicking the copy below would end here if copying took the handlers along.
        button.Clicked += () => Assert.Fail("The original was told");
        game.App.Screen.With(button.Named("original"));
        game.Run();
        var beside = button.Dupe();
        var hidden = button.Clone(setAcitve: false);
        var copy = button.Clone(game.Root).Named("copy");
        game.Run();
        // Dupe keeps the place of the original, whereas a clone under a given parent starts at 0.
        Assert.Equal((400, 0, false), (beside.Rect.LocalPosition.Y, copy.Rect.LocalPosition.Y, hidden.Object.Active));
        Assert.Equal(game.Colour("original"), game.Colour("copy"));
        Assert.Equal(button.Object.GetBelow<Image>().Select(image => image.Sprite), copy.Object.GetBelow<Image>().Select(image => image.Sprite));

        game.Click("copy");
        copy.Text = "Open";
        // The new text reaches the copy's own label only. The hidden clone is not among the
        // buttons found.
        Assert.Equal(["Shut", "Shut", "Open"], game.Root.GetBelow<KitButton>().Select(one => one.Object.GetBelow<Text>().Single().Value));
    }

    [Fact]
    public void Copies_of_the_kit_s_pieces_are_drawn_as_their_originals()
    {
        using var game = new HeadlessGame();
        var page = Pieces.Column(20,
            new Bar(40, Filling.Gold, .5f) { Value = .4f, Text = "4/10" }, new ManaDrop(7, 80), new NumberKey(3, 72, Tone.Yellow),
            new PageDots(4) { Current = 2 }, new Tabs("One", "Two") { Chosen = 1 }, new TextBox("Name", "copy", 60), new SaleBadge(100),
            new Toggle { IsOn = true }, new BaseCardView(160), Pieces.Grid(2, 10, 10, Pieces.Title("A"), Pieces.Sentence("B c"))).Fill();
        game.App.Screen.With(page);
        byte[] original = Picture();
        page.Dupe();
        // With the original gone, the second picture can come only from the duplicate, which must
        // therefore be made first.
        page.Object.Destroy();
        Assert.True(original.SequenceEqual(Picture()));

        byte[] Picture()
        {
            game.Run(1);
            using var surface = SKSurface.Create(new SKImageInfo(1080, 1920));
            game.App.Screen.Draw(surface.Canvas, SKRect.Create(1080, 1920));
            using var pixels = surface.PeekPixels();
            // The span points into the surface, which is disposed on return, so the pixels have to
            // be copied.
            return pixels.GetPixelSpan().ToArray();
        }
    }

    [Fact]
    public void The_back_of_a_check_box_shows_while_it_is_off()
    {
        using var game = new HeadlessGame();
        var back = new SceneObject("back");
        var toggle = new Toggle { IsOn = true }.Pin(.5f, .5f).Named("toggle");
        toggle.Object.Add(new CustomCheckBox(back));
        game.App.Screen.With(toggle);
        game.Run();
        // The back is the inverse of the toggle: on hides it, off shows it. It must already be
        // right before the first click.
        Assert.False(back.Active);
        game.Click("toggle");
        Assert.True(back.Active);
    }

    [Fact]
    public void An_element_is_no_higher_than_it_may()
    {
        using var game = new HeadlessGame();
        var limit = new CustomLayoutElement { maxHeight = 300 };
        var text = new Text("", new("Roboto-Bold", 100, SKColors.White)) { Wraps = true };
        var column = new Stack(true).With(text).Width(300).Pin(.5f, .5f);
        text.Object.Add(limit);
        game.App.Screen.With(column);
        text.Value = "many many many many words";
        game.Run();
        Assert.Equal(300, text.Rect.Size.Y);
        // A negative height lifts the limit, and the text takes the height its wrapped lines need.
        limit.maxHeight = -1;
        game.Run();
        Assert.InRange(text.Rect.Size.Y, 500, 800);
    }

    [Fact]
    public void A_grayscaler_spares_its_exceptions_and_what_has_a_filter_of_its_own()
    {
        var own = SKColorFilter.CreateLumaColor();
        Image plain = new(), spared = new(), filtered = new() { Filter = own };
        var exception = new Stack(false).With(spared);
        // The exception lies inside the root that is greyed, and naming the container spares the
        // image within it.
        var grayscaler = new Grayscaler([new Stack(false).With(plain, exception, filtered)], except: [exception]);

        grayscaler.EnableGrayScale();
        // Enabling twice must not take the grey filter for the image's own: a single disable still
        // has to bring back null.
        grayscaler.EnableGrayScale();
        Assert.Equal([Group.Grey, null, own], [plain.Filter, spared.Filter, filtered.Filter]);
        grayscaler.DisableGrayScale();
        Assert.Equal([null, null, own], [plain.Filter, spared.Filter, filtered.Filter]);
    }

    [Fact]
    public void A_bar_in_sections_has_the_separators_that_were_passed_over_its_fill()
    {
        using var game = new HeadlessGame();
        var bar = new SeparatedProgressBar().Width(500).Pin(.5f, .5f);
        game.Root.Add(bar.Object);
        bar.ApplyValues(1, 1, 9);
        // The second call replaces the nine sections of the first, so no separators beyond the
        // fourth may be left over.
        bar.ApplyValues(2.6f, 3, 5);
        game.Run();

        // Five sections of 100 put the separators at 100, 200, 300 and 400. The fill of 2.6 ends
        // at 260, so the first two lie over it and the others under it.
        Assert.Equal(["separator_1", "separator_2"], game.See("separatorRootOver").Children.Select(separator => separator.Name));
        Assert.Equal(["separator_3", "separator_4"], game.See("separatorRootUnder").Children.Select(separator => separator.Name));
        // Measured from the bar's middle: 400 - 250 = 150.
        Assert.Equal(150, bar.Rect.ToLocal(bar.GetSeparator(4)!.Position).X, tolerance: .1);
    }

    [Fact]
    public void A_gradient_that_is_animated_again_goes_on_from_its_blend_at_the_same_pace()
    {
        using var game = new HeadlessGame();
        var image = new Image();
        var animation = image.Object.Add(new GradientAnimation
        {
            targets = [image],
            gradients = [new([(0, SKColors.Black)]), new([(0, SKColors.White)])],
        });
        game.App.Screen.With(image);
        game.Run(.5);
        animation.Animate();
        game.Run(.8);
        // Both gradients have a single stop, so its red tells the blend directly, from 0 for black
        // to 255 for white. It is near white here and about halfway again .7 seconds later.
        Assert.InRange(image.Gradient!.Stops[0].Color.Red, 215, 240);
        game.Run(.7);
        Assert.InRange(image.Gradient!.Stops[0].Color.Red, 110, 150);
    }
}
