/*
 * Checks the editing of a text field through the game's keyboard and pointers. A field hears the
 * keyboard once it has been clicked or activated, and loses it again on Enter, on Escape or when
 * its object is switched off. Several texts hold letters made of two characters, since lengths,
 * clicks and the caret must treat those as one.
 */
using System.Numerics;
using Engine;
using SkiaSharp;

namespace Tests;

public class TextFieldTests
{
    static readonly TextStyle style = new("Roboto-Bold", 40, SKColors.White);

    [Fact]
    public void A_text_is_typed_selected_copied_and_given_up()
    {
        using var game = new HeadlessGame();
        var log = new List<string>();
        var field = new TextField(style, style) { MaxLength = 12 }.Size(600, 60).Pin(.5f, .5f).Named("field");
        field.Submitted += () => log.Add($"sent {field.Value}");
        field.Ended += isCancelled => log.Add($"ended {isCancelled}");
        game.App.Screen.With(field);
        game.Run();
        var keyboard = game.App.Keyboard;
        keyboard.Type("unheard");
        game.Click("field");
        keyboard.Type("Hello big 🐢 world");
        // "Hello big " has 10 characters and the turtle 2, which makes the limit of 12; the rest
        // is dropped.
        Assert.Equal("Hello big 🐢", field.Value);

        keyboard.Edit(EditCommand.Backspace);
        // Backspace took the whole turtle. This selects "big ", and cutting it leaves "Hello ",
        // with the caret then sent to the front for the paste.
        keyboard.Edit(EditCommand.WordLeft, extend: true);
        keyboard.Edit(EditCommand.Cut);
        keyboard.Edit(EditCommand.Home);
        keyboard.Edit(EditCommand.Paste);
        Assert.Equal("big Hello ", field.Value);
        keyboard.Edit(EditCommand.SelectAll);
        keyboard.Type("x\n");
        keyboard.Edit(EditCommand.Enter);
        // Enter has ended the editing, so the field needs the focus again before Escape can cancel
        // it.
        field.Activate();
        keyboard.Edit(EditCommand.Escape);
        field.Activate();
        field.Object.Active = false;
        Assert.Equal(["sent x", "ended False", "ended True", "ended False"], log);
        Assert.Null(keyboard.Focus);
    }

    [Fact]
    public void Neither_the_length_nor_a_click_cuts_a_letter_of_two_characters_in_half()
    {
        using var game = new HeadlessGame();
        var field = new TextField(style, style) { MaxLength = 3 }.Size(100, 60).Pin(.5f, .5f);
        game.App.Screen.With(field);
        // Two turtles are 4 characters. The second would fit only by half, so it is left out
        // whole.
        field.Insert("🐢🐢");
        Assert.Equal("🐢", field.Value);

        // Clicks all across the field, which is 100 wide: wherever one lands, the typed letter
        // must end up beside the turtle, not inside it.
        for (int x = -48; x < 50; x += 4)
        {
            field.Value = "🐢";
            game.Run(.5);
            var place = game.MiddleOf(field.Object) + new Vector2(x, 0);
            game.App.Pointers.Down(Pointer.Mouse, place);
            game.App.Pointers.Up(Pointer.Mouse, place);
            game.App.Keyboard.Type("a");
            Assert.Contains(field.Value, (string[])["a🐢", "🐢a"]);
        }
    }

    [Fact]
    public void The_caret_stands_before_a_first_letter_of_several_glyphs()
    {
        using var game = new HeadlessGame();
        var field = new TextField(style, style) { Value = "x\u0301", Accent = SKColors.Red }.Size(100, 60).Pin(.5f, .5f);
        // The field reaches from -50 to 50, so this strip of 4 around -48 covers its left edge,
        // where the red caret has to appear.
        game.App.Screen.With(field, new Text("", style).Size(4, 60).Pin(.5f, .5f, -48).Named("start"));
        field.Activate();
        game.App.Keyboard.Edit(EditCommand.Home);
        game.Run(.1);
        Assert.True(game.Shows("start", SKColors.Red));
    }

    /// <summary>
    /// A minus counts only at the start or right after the e, and a point only once and before the
    /// e. In the last row the first e has no digit before it, the second follows another, and the
    /// closing point and minus come too late.
    /// </summary>
    [Theory]
    [InlineData(ContentType.Integer, "-1-2.5a", "-125")]
    [InlineData(ContentType.Decimal, "-1-2.5.a", "-12.5")]
    [InlineData(ContentType.Decimal, "e1e-e3.-", "1e-3")]
    public void Numbers_take_nothing_else(ContentType type, string typed, string taken)
    {
        using var game = new HeadlessGame();
        var field = new TextField(style, style) { ContentType = type };
        game.App.Screen.With(field);
        field.Insert(typed);
        Assert.Equal(taken, field.Value);
    }
}
