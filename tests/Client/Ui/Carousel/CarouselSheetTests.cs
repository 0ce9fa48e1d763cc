/*
 * Tests a list inside a sheet that can be pulled up, let back or closed, and the grid that fills
 * the list. Pull performs a whole gesture on the header or the list and waits for the sheet to
 * settle; positive ways go up. The last test leaves the page's own pools aside and uses SlowPool,
 * which hands out instances when told to, so that a line can be disposed while its cells are still
 * on their way.
 */
using System.Numerics;
using Engine;
using Gallery.Lists;
using Halden.Ui.Carousel;
using Halden.Ui.Carousel.Grids;
using Halden.Ui.Carousel.Sources;
using Halden.Ui.Pools;

namespace Tests;

public sealed class CarouselSheetTests
{
    /// <summary>
    /// The top is 1607. A closed sheet has no height to read, so 0 stands for it in the expected
    /// values.
    /// </summary>
    const float resting = CarouselSheetPage.RestingHeight, top = 1920 - 313, closed = 0;

    [Theory]
    [InlineData("header", 300, false, resting + 300), InlineData("list", 300, false, resting + 300)]
    [InlineData("header", 120, true, top), InlineData("header", 800, false, top), InlineData("header", 1000, false, top)]
    [InlineData("header", -300, false, resting), InlineData("list", -300, false, resting)]
    [InlineData("list", -500, false, closed), InlineData("header", -850, false, closed)]
    [InlineData("list", -120, true, closed)] // Within the dialog's first half second.
    public void The_sheet_settles_by_where_and_how_it_is_let_go(string handle, float way, bool isThrown, float height)
    {
        using var game = new HeadlessGame();
        var page = Open(game);
        Pull(game, handle, way, isThrown);
        Assert.Equal(height, page.carouselRootView.isShowed ? game.See("sheet").Rect.Size.Y : closed, .1);
        // While the sheet moves, the list must not scroll, even when the list itself is the
        // handle.
        Assert.Equal(0, page.carouselView.CurrentScrollPosition, .1);
        if (height != closed) return;
        game.Click("openButton");
        // However it was closed, the sheet opens again at its resting height with its lower edge
        // at 0.
        Assert.Equal(new Vector2(0, resting), new(game.See("sheet").Rect.OffsetMin.Y, game.See("sheet").Rect.Size.Y));
    }

    [Fact]
    public void A_list_that_is_not_at_its_top_scrolls_and_leaves_the_sheet_alone()
    {
        using var game = new HeadlessGame();
        var page = Open(game);
        page.Presenter.InstantScrollToLine(10);
        // The same pull closes nothing and moves nothing but the list, because there is still
        // content above to scroll back to.
        Pull(game, "list", -300, isThrown: false);
        Assert.Equal(resting, game.See("sheet").Rect.Size.Y);
        Assert.InRange(page.carouselView.CurrentScrollPosition, 1500, 2260);
    }

    [Fact]
    public void The_grid_shows_the_cells_of_the_lines_in_sight_and_is_bound_once()
    {
        using var game = new HeadlessGame();
        var page = Open(game);
        // Twelve cells are four lines of three.
        Assert.Equal(12, page.Presenter.visibleViews.Count);
        Assert.Equal(-250, game.See("line_1").Rect.AnchoredPosition.Y);
        page.Presenter.InstantScrollToItem<int>(number => number == 61);
        game.Run(.1);
        Assert.Equal([(20, 0)], page.Presenter.visibleViews.Keys.Where(cell => cell.Line is < 17 or > 19));
        Assert.Equal("61", page.Presenter.visibleViews[(20, 0)].Object.GetBelow<Text>().Single().Value);

        // The refresh that has been asked for at the end is still running, unless showing has bound anew.
        page.Presenter.onPullOnRefresh += _ => Assert.Fail("Asked again");
        page.carouselRootView.Hide();
        page.carouselRootView.Show();
        page.Presenter.InstantScrollToLine(0);
    }

    [Fact]
    public void A_cell_that_arrives_after_its_line_has_left_goes_back()
    {
        using var game = new HeadlessGame();
        var page = Open(game);
        var cells = new SlowPool<BaseScrollElement>();
        var lines = new SlowPool<GridElementsLine>();
        var grid = new GridDataSource<int>([1, 2, 3], 100, 3);
        var factory = SimpleGridElementFactory.CreateMonoCell(lines, cells, GridLineParams.@default, page.carouselView, grid, (_, _, _) => { });
        var line = factory.CreateElement(0).AsTask();
        lines.Deliver();
        cells.Deliver();
        factory.DisposeElement(game.Await(line));
        // The second cell arrives when its line has already been disposed and must go straight
        // back to its pool.
        cells.Deliver();
        // Lent counts orders, so 0 after two deliveries also proves that the third cell was not
        // ordered any more.
        Assert.Equal((0, 0, 0), (factory.VisibleViews.Count, cells.Lent, lines.Lent));
    }

    static CarouselSheetPage Open(HeadlessGame game)
    {
        var page = new CarouselSheetPage(game.App.Scope, 61);
        game.App.Screen.With(page.Fill());
        game.Run(.1);
        return page;
    }

    static void Pull(HeadlessGame game, string handle, float way, bool isThrown)
    {
        game.Drag(handle, 0, way, release: false);
        // Holding still before the release lets the speed die down, so that only the place
        // decides. Without this pause the release counts as a throw.
        if (!isThrown) game.Run(.3);
        game.App.Pointers.Up(Pointer.Mouse, game.App.Pointers[Pointer.Mouse].Position);
        game.Run(1);
    }

    sealed class SlowPool<T> : IPoolAsync<T> where T : new()
    {
        readonly Queue<TaskCompletionSource<T>> orders = [];

        public int Lent { get; private set; }

        /// <summary>
        /// Serves the oldest order first and throws if there is none.
        /// </summary>
        public void Deliver() => orders.Dequeue().SetResult(new());
        public void Clear() { }

        public ValueTask<T> Spawn()
        {
            Lent++;
            orders.Enqueue(new());
            // The order just enqueued is the last one in the queue.
            return new(orders.Last().Task);
        }

        public Task Despawn(T instance) => Task.FromResult(Lent--);
    }
}
