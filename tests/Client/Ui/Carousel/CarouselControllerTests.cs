/*
 * Tests ScrollController with this class as its element factory, so that lending and returning of
 * elements can be counted. Open attaches a holder, sets a window of 250 and scrolls; Shown lists
 * the elements as index:offset from the window's start. The factory answers at once, or, with
 * isSlow set, queues deliveries which the test releases one by one. Position changes that the
 * controller makes by itself are collected in compensations.
 */
using Halden.Ui.Carousel;
using Halden.Ui.Carousel.Sources;

namespace Tests;

public sealed class CarouselControllerTests : IScrollElementFactory
{
    sealed record Element(int Index) : IScrollElement
    {
        public float Position { get; set; }
    }

    /// <summary>
    /// Indices that are out on loan, entered at the request and not at the delivery, so an element
    /// still loading counts too.
    /// </summary>
    readonly List<int> lent = [];
    readonly List<float> compensations = [];
    readonly Queue<Action> deliveries = [];
    bool isSlow;

    [Fact]
    public void Only_the_items_in_the_window_have_elements()
    {
        using var game = new HeadlessGame(install: _ => { });
        var controller = Open(new CarouselEqualSizeElementsHolder(100, 100, 0), 120);
        // Item 1 starts at 100, which is 20 before position 120. Item 3 starts at 300 and is cut
        // off by the window's end at 370, yet still has an element.
        Assert.Equal("1:-20 2:80 3:180", Shown(controller));
        controller.SetPosition(1000);
        Assert.Equal("10:0 11:100 12:200", Shown(controller));
        controller.SetPosition(950);
        controller.SetWindowSize(100);
        Assert.Equal("9:-50 10:50", Shown(controller));
        Assert.Throws<ArgumentOutOfRangeException>(() => controller.SetWindowSize(-1));

        controller.Reset();
        // After a reset the position is ignored until a window size is set again, so it stays 0
        // and nothing is lent.
        controller.SetPosition(500);
        Assert.Equal(("", 0), (Shown(controller), controller.Position));
    }

    [Fact]
    public void An_item_that_grows_pushes_others_out_or_takes_the_window_along()
    {
        using var game = new HeadlessGame(install: _ => { });
        var holder = new CarouselDynamicSizeElementsHolder(100, 100, 0);
        var controller = Open(holder, 520);
        holder.UpdateSize(200, 6);
        // Item 6 now reaches from 600 to 800, which pushes item 7 beyond the window's end at 770.
        // Nothing before the position of 520 has moved, so there is no compensation.
        Assert.Equal("5:-20 6:80", Shown(controller));
        Assert.Empty(compensations);
        holder.UpdateSize(130, 2);
        Assert.Equal([30], compensations);
        Assert.Equal(550, controller.Position);
    }

    [Fact]
    public void Items_that_come_and_go_above_are_compensated_and_a_list_that_is_filled_anew_is_not()
    {
        using var game = new HeadlessGame(install: _ => { });
        var list = new ListDataSource<int>([.. new int[50]], new CarouselEqualSizeElementsHolder(100, 50, 20));
        Open(list, 1000);
        list.InsertData(0, 2);
        list.RemoveData(3);
        list.InsertData(0, 30);
        list.UpdateData(list.data);
        // An item takes 100 plus 20 spacing. Inserting at 2 and removing at 3 happen before
        // position 1000 and shift it by 120 each way; index 30 starts at 3600, behind the window,
        // and UpdateData reports no shift.
        Assert.Equal([120, -120], compensations);
        Assert.Equal(51, list.TotalCount);
    }

    [Fact]
    public void Elements_that_arrive_late_are_placed_or_given_back()
    {
        using var game = new HeadlessGame(install: _ => { });
        isSlow = true;
        var controller = Open(new CarouselEqualSizeElementsHolder(100, 100, 0), 0);
        deliveries.Dequeue()();
        controller.SetPosition(2000);
        deliveries.Dequeue()();
        controller.Reset();
        controller.SetWindowSize(250);
        controller.SetPosition(1950);
        while (deliveries.TryDequeue(out var deliver)) deliver();
        // Item 22 starts at 2200, exactly the window's end, and is included.
        Assert.Equal("19:-50 20:50 21:150 22:250", Shown(controller));
    }

    ValueTask<IScrollElement> IScrollElementFactory.CreateElement(int index)
    {
        lent.Add(index);
        if (!isSlow) return new(new Element(index));
        var loading = new TaskCompletionSource<IScrollElement>();
        deliveries.Enqueue(() => loading.SetResult(new Element(index)));
        return new(loading.Task);
    }

    /// <summary>
    /// Fails when an element is given back twice or was never lent.
    /// </summary>
    void IScrollElementFactory.DisposeElement(IScrollElement element) => Assert.True(lent.Remove(((Element)element).Index));

    ScrollController Open(IScrollElementsHolder holder, float position)
    {
        var controller = new ScrollController(holder, this);
        controller.OnPositionCompensation += (_, change) => compensations.Add(change.newValue - change.oldValue);
        controller.SetWindowSize(250);
        controller.SetPosition(position);
        return controller;
    }

    /// <summary>Also checks that all other elements have gone back.</summary>
    string Shown(ScrollController controller)
    {
        Assert.Equal(controller.GetScrollElements().Select(node => node.Index), lent.Order());
        return string.Join(' ', controller.GetScrollElements().Select(node => $"{node.Index}:{node.ScrollElement.Position}"));
    }
}
