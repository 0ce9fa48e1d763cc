/*
 * Exercises the carousel list on a gallery page with real pointer input: dragging, flinging,
 * inserting rows above, asking for more data and sharing drags with the main pages. Open fills the
 * screen with the page and lets it run briefly, since rows must exist before they can be found.
 * Place gives a row's position in pixels, the unit in which the pointer is moved, so the two can
 * be compared directly.
 */
using System.Numerics;
using Engine;
using Gallery.Lists;
using Halden.Ui.Carousel;
using Halden.Ui.Main;

namespace Tests;

public sealed class CarouselListTests
{
    [Theory]
    [InlineData(Direction.Normal, false, 0, 1), InlineData(Direction.Reverse, false, 0, -1)]
    [InlineData(Direction.Normal, true, -1, 0), InlineData(Direction.Reverse, true, 1, 0)]
    public void Rows_follow_the_pointer_and_stay_put_when_others_come_and_go_above(Direction direction, bool isHorizontal, int x, int y)
    {
        using var game = new HeadlessGame();
        var page = Open(game, new(1000, direction, isHorizontal));
        game.Click("middleButton");
        game.Run(.2);
        Assert.Equal(ScrollMovement.Elastic, page.View.RawScrollRect.Movement);

        // Backwards, so that rows enter which have not been measured yet.
        var step = new Vector2(x, y) * -80;
        // The pointer stays down, so that the loop below can go on moving it by hand while rows
        // come and go.
        game.Drag("list", step.X, step.Y, release: false);
        for (int frame = 0; frame < 6; frame++)
        {
            var before = Place(game, "row_501");
            if (frame is 1 or 2) page.InsertAbove();
            if (frame == 4) page.RemoveAbove();
            game.App.Pointers.Move(Pointer.Mouse, game.App.Pointers[Pointer.Mouse].Position + step);
            game.Run();
            // Row 501 has to move by exactly the pointer's step, even in the frames with an
            // insertion or removal. A row's size leaking into the position would show as a jump
            // far above half a pixel.
            Assert.InRange(Vector2.Distance(before + step, Place(game, "row_501")), 0, .5);
        }
        // For a step of 80 the limit is 1.01 * 80 * 30 = 2424, which keeps the shift made for
        // inserted rows from being counted as speed.
        Assert.InRange(page.View.RawScrollRect.Velocity.Length(), 1, 1.01 * step.Length() * 30);
        Assert.InRange(page.View.ItemsRoot.Children.Count, 5, 20);
    }

    [Fact]
    public void A_fling_goes_on_through_an_insertion()
    {
        using var game = new HeadlessGame();
        var page = Open(game, new(1000));
        game.Drag("list", 0, 600);
        game.Run(.2);
        float speed = page.View.RawScrollRect.Velocity.Y;
        page.InsertAbove();
        game.Run();
        // The speed may drop by a tenth at most and may not rise. A fling slower than 500 fails as
        // well, because the lower bound then lies above the upper one.
        Assert.InRange(page.View.RawScrollRect.Velocity.Y, Math.Max(500, speed * .9f), speed);
    }

    [Fact]
    public void The_content_makes_room_for_a_row_that_was_inserted_above()
    {
        using var game = new HeadlessGame();
        var page = Open(game, new(100));
        page.Presenter.InstantScrollToLine(2);
        game.Run(.2);
        float before = page.View.CurrentScrollPosition;
        page.InsertAbove();
        game.Run(.2);
        // One inserted row adds 166 to the position, which keeps the rows in sight where they
        // were.
        Assert.Equal(before + 166, page.View.CurrentScrollPosition, .5);
    }

    [Fact]
    public void More_data_is_asked_for_once_near_each_end()
    {
        using var game = new HeadlessGame();
        var page = Open(game, new(100));
        // The page scrolls in the other tests without this call, so it is bound already. Binding
        // again must not double the request, which Assert.Single checks below.
        page.Presenter.Bind(page.View);
        var asked = new List<IPullOnRefreshStrategy>();
        page.Presenter.onPullOnRefresh += asked.Add;
        page.Presenter.InstantScrollToLine(50);
        game.Run(.2);
        Assert.Empty(asked);
        page.Presenter.InstantScrollToLine(99);
        game.Run(.2);
        game.See("row_99");
        Assert.Single(asked).EndRefreshing();

        int resets = 0;
        page.View.ResetCarouselView(() => resets++);
        game.Drag("list", 0, 50);
        // The second request comes after the first was ended and the view reset; the reset's
        // callback has run once.
        Assert.Equal((2, 1), (asked.Count, resets));
    }

    [Theory]
    [InlineData(3, 25, true), InlineData(15, 15, true), InlineData(12, 25, false), InlineData(30, 25, false), InlineData(8, 8, false)]
    public void An_upright_list_takes_only_upright_drags_and_holds_the_pages_meanwhile(float x, float y, bool isTaken)
    {
        using var game = new HeadlessGame();
        Open(game, new(100));
        // A single step hands over the whole way at once, so the decision falls on exactly these
        // numbers.
        game.Drag("list", x, y, steps: 1, release: false);
        Assert.Equal(isTaken, game.Get<MainPresenter>().IsLocked);
        game.App.Pointers.Up(Pointer.Mouse, default);
        Assert.False(game.Get<MainPresenter>().IsLocked);
    }

    static CarouselListPage Open(HeadlessGame game, CarouselListPage page)
    {
        game.App.Screen.With(page.Fill());
        game.Run(.2);
        return page;
    }

    static Vector2 Place(HeadlessGame game, string name) => game.App.Screen.ToPixels(game.See(name).Rect.Position);
}
