/*
 * Checks what pictures and texts look like and how wide and high texts are. Tests of appearance
 * put named elements on the screen of a HeadlessGame, run it and ask for the colour seen at a
 * name. Tests of measure need no game: they compare widths of whole texts with those of their
 * parts, within a few units, using the same bold font of size 100.
 */
using Engine;
using SkiaSharp;

namespace Tests;

public class DrawingTests
{
    [Fact]
    public void What_is_missing_is_reported_and_something_visible_stands_in()
    {
        using var game = new HeadlessGame();
        var failures = new List<Exception>();
        // Set before the elements are made, so that what is reported while they are being made is
        // collected too.
        game.App.Loop.Failed = failures.Add;
        game.App.Screen.With(
            new Image(new VectorIcon("no_icon")).Size(200, 200).Pin(0, .5f, 100).Named("icon"),
            new Image(new Picture("cards/no_card.png")).Size(200, 200).Pin(.5f, .5f).Named("picture"),
            new Text("A", new("No-Font", 200, SKColors.Magenta)).Pin(1, .5f, -100).Named("text"),
            Template.Make<Component>("no_template")!.Pin(.5f, .2f).Named("template"));
        game.Run();
        Assert.All(["icon", "picture", "text", "template"], name => Assert.True(game.Shows(name, SKColors.Magenta), name));
        Assert.All(["no_icon", "no_card", "No-Font", "no_template"], name => Assert.Contains(failures, error => error.Message.Contains(name)));
    }

    /// <summary>The fonts that have the heart have wider blanks, above all those of emoji.</summary>
    [Fact]
    public void A_blank_is_as_wide_behind_letters_of_another_font()
    {
        Assert.Equal(Blank("a"), Blank("❤"), 3f);

        // Taking the widths of the word and of the letter from the whole leaves the blank between
        // them.
        static float Blank(string word) => Width($"{word} a") - Width(word) - Width("a");
    }

    /// <summary>
    /// The letters on both sides must measure as they do alone, so the heart may not pull its
    /// neighbours into its own font.
    /// </summary>
    [Fact]
    public void Letters_keep_their_font_beside_a_letter_of_another_one() =>
        Assert.Equal(Width("Анна") + Width("❤") + Width("Max"), Width("Анна❤Max"), 3f);

    /// <summary>Some keyboards and systems write a letter and its accent as two characters.</summary>
    [Fact]
    public void An_accent_that_was_typed_apart_leaves_a_letter_its_font() => Assert.Equal(Width("Андрей"), Width("Андреи\u0306"));

    /// <param name="fitting">What has room in a line.</param>
    [Theory]
    [InlineData("aaa Анна❤ aaa", "aaa Анна", 3)] // The heart keeps the name from the first line, and no letters fit behind it.
    [InlineData("Максимилиан-Александр❤", "Максимилиан-Александр", 1)] // It shrinks a little.
    [InlineData("i WWWW", "i WW", 2)] // No line has room for the long word, so it fills the first one.
    public void A_word_stays_on_one_line_with_its_emoji_unless_it_is_too_long(string value, string fitting, int lines)
    {
        // The text is as wide as the fitting part and 5 units more, so the number of lines tells
        // where it was broken. In the first row the name fits but not its heart, which gives
        // "aaa", "Анна❤" and "aaa".
        var text = new Text(value, new("Roboto-Bold", 100, default)) { Wraps = true }.Size(Width(fitting) + 5, 0);
        // Measure(1) gives the height, as Measure(0) gives the width.
        Assert.Equal(lines * text.Style.Size * text.Style.LineHeight, text.Measure(1), 3f);
    }

    [Fact]
    public void A_number_stands_where_the_name_that_it_touches_ends()
    {
        using var game = new HeadlessGame();
        var style = new TextStyle("Roboto-Bold", 100, SKColors.White);
        // Hebrew runs from right to left, so the number that follows the name stands at its left
        // end. The empty text only marks the place to look at, 110 left of the centre.
        game.App.Screen.With(
            new Text("שלום<color=#FF0000>12</color>", style).Pin(.5f, .5f),
            new Text("", style).Size(200, 100).Pin(.5f, .5f, -110).Named("left"));
        game.Run();
        Assert.True(game.Shows("left", SKColors.Red));
    }

    [Fact]
    public void A_graphic_takes_colour_alpha_and_a_grey_look()
    {
        using var game = new HeadlessGame();
        var image = new Image(new Solid(SKColors.Red)).Size(100, 100).Pin(.5f, .5f).Named("image");
        game.App.Screen.With(new Image(new Solid(SKColors.Blue)).Fill(), image);
        // A change shows only after a frame, so each look runs one first.
        SKColor Look()
        {
            game.Run();
            return game.Colour("image");
        }
        Assert.Equal(SKColors.Red, Look());
        image.Color = new(128, 255, 255);
        // The colour multiplies what is drawn: red 255 becomes 128, and the zeros stay zero.
        Assert.Equal(new(128, 0, 0), Look());
        image.Color = SKColors.White;
        image.Filter = Group.Grey;
        // Grey goes by brightness, to which red adds about three tenths: 76 of 255.
        Assert.Equal(new(76, 76, 76), Look());
        image.Filter = null;
        image.Alpha = 0;
        // With no alpha the blue picture behind comes through.
        Assert.Equal(SKColors.Blue, Look());
        image.Alpha = 1;
        image.From = Side.Bottom;
        image.Amount = .45f;
        // Filled from the bottom to .45, the image ends below the point that is looked at; at .55
        // it covers it.
        Assert.Equal(SKColors.Blue, Look());
        image.Amount = .55f;
        Assert.Equal(SKColors.Red, Look());
    }

    /// <summary>
    /// Wrapping is not turned on, so this is the width of a single line.
    /// </summary>
    static float Width(string text) => new Text(text, new("Roboto-Bold", 100, default)).Measure(0);

    /// <summary>
    /// One colour over the whole area, so that it does not matter which pixel is looked at.
    /// </summary>
    sealed record Solid(SKColor Color) : Sprite
    {
        public override void Draw(SKCanvas canvas, SKRect area)
        {
            using var paint = new SKPaint { Color = Color };
            canvas.DrawRect(area, paint);
        }
    }
}
