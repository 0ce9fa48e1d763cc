/*
 * Checks the paged list, which shows eight items to a page, by dragging it and reading the index,
 * the page positions and the row of marks below. Open puts a list with a given number of items on
 * the screen and returns its scroll, and the drags then go to the object named pages.
 */
using Engine;
using Gallery.Lists;
using Halden.Ui.Components;

namespace Tests;

public sealed class PagedListTests
{
    [Theory]
    [InlineData(17, -300, 30, 0), InlineData(17, -500, 30, 1), InlineData(17, -1900, 30, 1), InlineData(17, 500, 30, 0)]
    [InlineData(17, -150, 3, 1)] // A throw.
    [InlineData(8, -900, 30, 0)]
    public void A_long_or_a_quick_drag_turns_one_page(int items, float way, int frames, int page)
    {
        using var game = new HeadlessGame();
        var list = Open(game, items);
        AssertShown(0);
        game.Drag("pages", way, 0, frames);
        game.Run(1);
        AssertShown(page);

        void AssertShown(int shown)
        {
            Assert.Equal(shown, list.CurrentIndex);
            Assert.Equal(list.Rect.Position.X, game.See($"page_{shown}").Rect.Position.X, .001);
            var indicator = game.See("indicator");
            // The indicator lies among the marks as their sibling, so it is left out, as are marks
            // that are switched off.
            var marks = indicator.Parent!.Children.Where(mark => mark.Active && mark != indicator).ToList();
            // Rounds up to whole pages: 17 items give 24 / 8 = 3, and 8 items give 15 / 8 = 1.
            Assert.Equal((items + 7) / 8, marks.Count);
            Assert.Equal(marks[shown].Rect.Position.X, indicator.Rect.Position.X, .001);
        }
    }

    [Fact]
    public void Beyond_its_ends_it_follows_half_the_way()
    {
        using var game = new HeadlessGame();
        Open(game, 17);
        game.Drag("pages", 200, 0, release: false);
        // Still held at the first page, the content gives way by 100 for a drag of 200.
        Assert.Equal(100, game.See("page_0").Parent!.Rect.AnchoredPosition.X, .1);
    }

    [Fact]
    public void Without_pages_it_stays_at_the_first()
    {
        using var game = new HeadlessGame();
        var list = Open(game, 0);
        // An index beyond the end is brought back to 0 when there are no pages at all.
        list.SetCurrentIndex(3);
        Assert.Equal(0, list.CurrentIndex);
        game.Drag("pages", -600, 0);
        Assert.Equal(0, list.CurrentIndex);
    }

    static SnapScrollRect Open(HeadlessGame game, int items)
    {
        var page = new PagedListPage(items);
        game.App.Screen.With(page.Fill());
        game.Run();
        return page.Pages;
    }
}
