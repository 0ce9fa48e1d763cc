/*
 * Tests the main menu from swipe to pixel: turning pages, upright scrolling inside a page, what
 * gets redrawn, the darkening layer and the drop-down menu. Most tests begin with OpenMenu, which
 * leaves the menu on its Home page. The scrolling test builds its own SnapScroll from Page and
 * Tall instead, so that heights and positions are known numbers. Input goes in as drags, clicks
 * and pointer events, and Run gives the animations time to end before positions are compared.
 */
using Engine;
using Halden.App;
using Halden.Data;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using SkiaSharp;

namespace Tests;

public class MainWindowTests
{
    /// <summary>
    /// Loading is started without waiting for it, and the .2 seconds of frames that follow carry it
    /// through. Callers can use the buttons at once.
    /// </summary>
    static MainPresenter OpenMenu(HeadlessGame game)
    {
        var main = TheGame.GetClass<MainPresenter>();
        main.LoadAndShowWindow(default).Forget();
        game.Run(.2);
        return main;
    }

    [Fact]
    public void Pages_turn_by_swipes_and_by_their_buttons()
    {
        using var game = new HeadlessGame();
        var main = OpenMenu(game);
        Assert.True(main.IsTab(MainScrollTabEnum.Home));
        // The finger is still down after this drag, and the pages must be locked for that time.
        // The next drag ends the swipe.
        game.Drag("startButton", 300, 10, release: false);
        Assert.True(main.IsLocked);
        game.Drag("startButton", 300, 10);
        game.Run(1);
        Assert.True(main.IsTab(MainScrollTabEnum.Inventory) && !main.IsLocked);
        // Inventory is page 1, Home 2 and Survival 3. The last argument is the number of decimals
        // compared, since the index is a fraction while pages move.
        Assert.Equal(1, main.GetDragIndex(), 2);
        game.Click("tab_survival");
        // The tab counts as chosen right after the click, before the pages have had time to
        // arrive.
        Assert.True(main.IsTab(MainScrollTabEnum.Survival));
        // An immediate jump breaks off the movement towards Survival: the index is 2 with no frame
        // run in between.
        main.JumpTo(MainScrollTabEnum.Home, immediate: true);
        Assert.Equal(2, main.GetDragIndex(), 2);
        game.Run(.2);
        game.Drag("startButton", -200, 0);
        game.Run(1);
        Assert.True(main.IsTab(MainScrollTabEnum.Survival));

        // An unknown tab is logged as an error and answered with false, so the error has to be
        // announced before the call.
        game.ExpectErrors("Failed scrolling 9");
        Assert.False(main.IsTab((MainScrollTabEnum)9));
    }

    [Fact]
    public void Pages_still_turn_after_a_swipe_whose_end_got_lost()
    {
        using var game = new HeadlessGame();
        var main = OpenMenu(game);
        game.Drag("startButton", 300, 10, release: false);
        var mouse = game.App.Pointers[Pointer.Mouse];
        // With the drag cancelled first, the release that follows does not end it in the usual
        // way. The pages must settle and unlock all the same.
        mouse.CancelDrag();
        game.App.Pointers.Up(Pointer.Mouse, mouse.Position);
        game.Run(1);

        game.Click("tab_survival");
        game.Run(2);
        Assert.Equal(3, main.GetDragIndex(), 2);
        Assert.False(main.IsLocked);
    }

    [Theory, InlineData(-300), InlineData(300)]
    public void A_swipe_under_which_the_window_is_minimised_turns_no_page(float way)
    {
        using var game = new HeadlessGame();
        var main = OpenMenu(game);
        game.Drag("startButton", way, 10, release: false);
        // Cancelling the press is not a release: the page must return to Home, index 2, whichever
        // way the swipe went.
        game.App.Pointers.CancelPress(Pointer.Mouse);
        game.Run(1);
        Assert.Equal(2, main.GetDragIndex(), 2);
    }

    sealed class Page(string name, Component? content = null) : Widget
    {
        protected override Component Build() => Pieces.Layers(content?.Fill() ?? new Image()).Named(name).On(null);
        protected override void Created() => Object.Name = name;
    }

    /// <summary>
    /// Thirty labels of 100 make a column 3000 high, well above the height of the screen.
    /// </summary>
    static Stack Tall(string name) => Pieces.Column(0, [.. Enumerable.Range(0, 30).Select(i => Pieces.Label($"{i}").Height(100))]).Named(name).On(null);

    [Fact]
    public void An_upright_drag_scrolls_the_page_or_the_list_on_it()
    {
        using var game = new HeadlessGame();
        var tall = Tall("Tall");
        var list = new VerticalMainChildScrollRect(Tall("Rows")).Named("List");
        var high = new Page("High", tall);
        high.Object.Add(new VerticalMainScroll(tall));
        // Pinned and pivoted at its top edge, the column has offset 0 when unscrolled, and the
        // offset grows as it moves up.
        tall.Pin(.5f, 1);
        tall.Rect.Pivot = new(.5f, 1);
        var pages = new SnapScroll(Pieces.Layers(new Page("First"), high, new Page("Third", list)));
        game.App.Screen.With([pages.Fill(), .. pages.Shadows]);
        // Starts on page 1, the high one, with a plain page on its left and the page with the list
        // on its right.
        pages.Setup(1);
        game.Run(.2);

        // Grows the column after Setup, to 3000 + 500 = 3500. The scroll has to follow, or its end
        // would be out of reach.
        tall.With(Pieces.Label("more").Height(500));
        game.Run(.2);
        Assert.Equal(3500, pages.Content.Size.Y);

        game.Drag("High", 20, 600);
        game.Run(2);
        // The drag of 600 must move the page a good way, but not past the end: 3500 less the 1920
        // of the screen is 1580.
        Assert.InRange(pages.Content.AnchoredPosition.Y, 400, 3500 - 1920);
        game.Drag("High", -500, 20);
        game.Run(2);
        Assert.Equal(2, pages.CurrentIndex);
        // Turning to another page puts the upright offset back to 0, so the new page is seen from
        // its top.
        Assert.Equal(0, pages.Content.AnchoredPosition.Y);

        game.Drag("List", 20, 400);
        // Five seconds let the list roll to a stop, because its height is compared again after the
        // page has turned.
        game.Run(5);
        Assert.Equal(2, pages.CurrentIndex);
        float height = list.NormalizedPosition.Y;
        Assert.InRange(height, 0, .95f);
        game.Drag("List", 400, 20);
        game.Run(2);
        Assert.Equal(1, pages.CurrentIndex);
        Assert.Equal(height, list.NormalizedPosition.Y, 3);
    }

    [Fact]
    public void Nothing_is_drawn_or_allocated_while_nothing_moves()
    {
        using var game = new HeadlessGame();
        OpenMenu(game);
        // Opening animations must be over, or the frame measured below would still have something
        // to draw.
        game.Run(2);
        // The count covers the current thread. The difference is worked out before Assert.Equal is
        // entered, so what the assertion itself allocates stays out of it.
        long bytes = GC.GetAllocatedBytesForCurrentThread();
        Assert.True(game.App.Frame().IsEmpty);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - bytes);
        game.See("soft").Find("mainContainer")!.Get<Counter>()!.Amount = 7;
        var changed = game.App.Frame();
        // Frame returns the area that was redrawn. A changed counter may cost about its own size,
        // not the whole screen.
        Assert.InRange(changed.Width, 20, 300);
        Assert.InRange(changed.Height, 20, 120);
        // With a graphics card the background drifts.
        game.App.Screen.HasGraphicsCard = true;
        Assert.Equal(1080, game.App.Frame().Width);
    }

    [Fact]
    public void What_is_lifted_stands_above_the_dark_and_holes_show_what_lies_behind()
    {
        using var game = new HeadlessGame();
        OpenMenu(game);
        var lit = game.Colour("startButton");
        var dark = new Darkness(SKColors.Black).Fill();
        game.App.Screen.With(dark);
        game.Run();
        Assert.Equal(SKColors.Black, game.Colour("startButton"));
        dark.Open(game.See("startButton").Rect, isRound: true);
        game.Run();
        Assert.Equal(lit, game.Colour("startButton"));
        // Closes the hole, so that the button can show through afterwards just because it is
        // lifted above the dark.
        dark.Close(game.See("startButton").Rect);
        game.See("startButton").Add(new DrawOrder(DrawOrder.Foreground));
        game.Run();
        Assert.Equal(lit, game.Colour("startButton"));
        // A neighbour that was not lifted stays black, which proves that the dark is still there.
        Assert.Equal(SKColors.Black, game.Colour("hamburgerButton"));
    }

    [Fact]
    public void The_menu_closes_at_a_tap_anywhere_and_at_escape()
    {
        using var game = new HeadlessGame();
        OpenMenu(game);
        foreach (var close in (Action[])[() => TapCorner(game), () => game.App.Keyboard.Edit(EditCommand.Escape)])
        {
            game.Click("hamburgerButton");
            game.See("settingsButton");
            close();
            game.Run();
            // The button must still be found but not be live: the menu is put away rather than
            // destroyed, and the next round opens it again.
            Assert.False(game.Root.Find("settingsButton")!.IsLive);
        }
    }

    static void TapCorner(HeadlessGame game)
    {
        game.App.Pointers.Down(Pointer.Mouse, new(30, 30));
        game.Run();
        game.App.Pointers.Up(Pointer.Mouse, new(30, 30));
    }
}
