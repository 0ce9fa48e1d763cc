/*
 * Drives the main view in a headless game through clicks, drags and keyboard edits, and checks
 * what the player would then see. The tests open the view, act on objects by name, and run the
 * game for a while so that its frames can apply the change before the result is read. The last two
 * tests look at drawing itself: how much a frame redraws and allocates, and which colours end up
 * on the screen.
 */
using System.Numerics;
using Halden.Ui.Main;
using Engine;
using SkiaSharp;

namespace Tests;

public class MenuTests
{
    [Fact]
    public void The_way_into_battle_asks_first()
    {
        using var game = new HeadlessGame();
        game.Open<MainView>("main");
        game.Click("Battle");
        game.Run(.5);
        Assert.Equal("Into battle?", game.See("titleLabel").Get<Text>()!.Value);
        game.Click("backButton");
        // No Run stands between the click and this check, so the popup must have left the tree by
        // the time Click returns.
        Assert.Null(game.Root.Find("ConfirmPopupView"));
        game.Click("Battle");
        game.Run(.5);
        game.Click("confirmButton");
        Assert.False(game.See("Battle").Get<Button>()!.IsInteractable);
    }

    [Fact]
    public void Drags_turn_pages_or_scroll_the_list_on_them()
    {
        using var game = new HeadlessGame();
        var main = game.Open<MainView>("main");
        game.Drag("Battle", 300, 10);
        game.Run(1);
        Assert.Equal(1, main.Pages.Current);
        main.Pages.JumpTo(4, immediate: true);
        game.Run(.1);

        var list = game.See("List").Get<ScrollView>()!;
        // The larger part of the movement decides who takes the drag. (20, 400) is mostly
        // vertical, so the list scrolls and page 4 stays; (400, 20) below is mostly horizontal, so
        // page 3 comes and the list keeps its height to three decimals.
        game.Drag("List", 20, 400);
        game.Run(5);
        Assert.Equal(4, main.Pages.Current);
        Assert.InRange(list.NormalizedPosition.Y, 0, .95f);
        float height = list.NormalizedPosition.Y;
        game.Drag("List", 400, 20);
        game.Run(2);
        Assert.Equal(3, main.Pages.Current);
        Assert.Equal(height, list.NormalizedPosition.Y, 3);
    }

    [Fact]
    public void A_text_is_typed_selected_and_copied()
    {
        using var game = new HeadlessGame();
        var main = game.Open<MainView>("main");
        main.Pages.JumpTo(4, immediate: true);
        game.Run(.1);
        game.Click("Field");
        var keyboard = game.App.Keyboard;
        keyboard.Type("Tamsim");
        // Removes the last "m", so that typing "n 2" gives "Tamsin 2".
        keyboard.Edit(EditCommand.Backspace);
        keyboard.Type("n 2");
        Assert.Equal("Tamsin 2", keyboard.Focus!.Value);
        game.Run(.1);
        Assert.Equal(["player_2", "player_26"], game.See("List").Get<ScrollView>()!.Content.Object.Children.Select(row => row.Name));
        // Extending to Home selects from the caret at the end back to the start, so the cut
        // empties the field and both pastes have the whole text.
        keyboard.Edit(EditCommand.Home, extend: true);
        keyboard.Edit(EditCommand.Cut);
        Assert.Equal("", keyboard.Focus.Value);
        keyboard.Edit(EditCommand.Paste);
        keyboard.Edit(EditCommand.Paste);
        Assert.Equal("Tamsin 2Tamsin 2", keyboard.Focus.Value);
        game.Click("Menu");
        Assert.Null(keyboard.Focus);
    }

    [Fact]
    public void Nothing_is_drawn_or_allocated_while_nothing_moves()
    {
        using var game = new HeadlessGame();
        game.Open<MainView>("main");
        // Lets the opening movements end first; otherwise the measured frame would still have
        // something to draw.
        game.Run(2);
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        Assert.True(game.App.Frame().IsEmpty);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - bytes);
        game.See("Soft").Get<Halden.Ui.Kit.Counter>()!.Amount = 7;
        var changed = game.App.Frame();
        Assert.InRange(changed.Width, 20, 300);
        Assert.InRange(changed.Height, 20, 120);
    }

    [Fact]
    public void What_is_lifted_stands_above_the_dark_and_holes_show_what_lies_behind()
    {
        using var game = new HeadlessGame();
        game.Open<MainView>("main");
        var lit = game.Colour("Gift");
        var dark = new Darkness(SKColors.Black).Fill();
        game.App.Screen.With(dark);
        game.Run();
        Assert.Equal(SKColors.Black, game.Colour("Gift"));
        dark.Open(game.See("Gift").Rect, isRound: true);
        game.Run();
        Assert.Equal(lit, game.Colour("Gift"));
        // Closes the hole again, so that the colour found next can come from the draw order alone.
        dark.Close(game.See("Gift").Rect);
        game.See("Gift").Add(new DrawOrder(DrawOrder.Foreground));
        game.Run();
        Assert.Equal(lit, game.Colour("Gift"));
        Assert.Equal(SKColors.Black, game.Colour("Slots"));
    }
}
