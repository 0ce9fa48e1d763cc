/*
 * Tests the data side of the carousel without a game: holders that turn sizes into positions, list
 * and grid sources that keep data and holder in step, and the linked nodes of FluentNode.
 * Positions start at 0 and grow by size plus spacing.
 */
using Halden.Ui.Carousel;
using Halden.Ui.Carousel.Sources;

namespace Tests;

public class CarouselSourceTests
{
    [Theory]
    [InlineData(-50, 0), InlineData(119, 0), InlineData(120, 1), InlineData(250, 2), InlineData(10000, 4)]
    public void All_holders_find_the_item_that_covers_a_position(float position, int index)
    {
        var appended = new CarouselElementsHolder();
        for (int i = 0; i < 5; i++) appended.AddElement(120);
        IScrollElementsHolder[] holders =
            [new CarouselEqualSizeElementsHolder(100, 5, 20), new CarouselDynamicSizeElementsHolder(100, 5, 20), appended];
        // With 100 plus 20 spacing, item 1 starts at 120, so 119 lies in the gap and belongs to
        // item 0. Positions outside are clamped to the first or last item, and an empty holder
        // answers 0.
        foreach (var holder in holders)
        {
            Assert.Equal(index, holder.FindElementOnPosition(position));
            holder.Clear();
            Assert.Equal(0, holder.FindElementOnPosition(position));
        }
    }

    [Fact]
    public void Items_of_their_own_sizes_move_those_behind_them()
    {
        var list = new ListDataSource<string>(["a", "b", "c"], new CarouselDynamicSizeElementsHolder(50, 3, 10));
        list.ElementSizeChanged(0, 80);
        Assert.Equal([0, 90, 150], Positions());
        list.RemoveData(0);
        list.InsertData("d", 1);
        // The size of 80 left with "a", so the remaining items are back at steps of 50 + 10.
        Assert.Equal([0, 60, 120], Positions());
        // The index must lie below the count, so nothing can be appended this way, and a refused
        // insertion leaves the data as it was.
        Assert.Throws<ArgumentOutOfRangeException>(() => list.InsertData("e", 3));
        Assert.Equal(["b", "d", "c"], list.data);
        // 3 * 50 + 2 * 10: no spacing follows the last item.
        Assert.Equal(170, list.totalHolderSize);

        IEnumerable<float> Positions() => Enumerable.Range(0, list.TotalCount).Select(list.GetElementPosition);
    }

    [Theory]
    [InlineData(0, 0), InlineData(1, 1), InlineData(6, 2), InlineData(7, 3)]
    public void A_grid_has_lines_only_for_its_items(int items, int lines)
    {
        var grid = new GridDataSource<int>(100, 3);
        // One item too many is added and removed again. For 6, the seventh opens a third line,
        // which must vanish with it, leaving 200 and no data at (2, 0).
        for (int i = 0; i <= items; i++) grid.AddLast(i);
        grid.RemoveLast();
        Assert.Equal(lines * 100, grid.totalHolderSize);
        Assert.False(grid.HasData(items / 3, items % 3));
    }

    [Fact]
    public void A_chain_says_how_much_too_short_it_is()
    {
        var start = new FluentNode<int>(0);
        var last = start.AddRange([1, 2]);
        Assert.Contains("skip. Expect: 3 real: 2", Assert.Throws<ArgumentOutOfRangeException>(() => start.Skip(3)).Message);
        Assert.Same(last, start.SkipSafe(3));

        var seen = new List<int>();
        Assert.Same(last, start.Iterate(2, seen.Add));
        // With stay, the result is the last node visited rather than the one after it.
        Assert.Equal(1, start.Iterate(2, _ => { }, stay: true).Value);
        Assert.Contains("remove. Expect: 3 real: 2", Assert.Throws<ArgumentOutOfRangeException>(() => start.Remove(3, seen.Add)).Message);
        // Iterate reported 0 and 1, then Remove reported 1 and 2 before it threw. A removal that
        // is too long therefore still takes away what there is, leaving the start node alone.
        Assert.Equal([0, 1, 1, 2], seen);
        Assert.Null(start.NextNode);
    }
}
