/*
 * Shows a long carousel of numbered rows, with buttons that add or remove a row at its start or
 * jump to the middle. The page is itself the factory of the rows: the carousel asks CreateElement
 * for a row by index and gives it back through DisposeElement, which keeps it for the next
 * request. The numbers live in the data source alone, so after a change there ReloadData must be
 * called for the list to follow. View and presenter are bound to each other in the constructor.
 */
using Engine;
using Halden.Ui.Carousel;
using Halden.Ui.Carousel.Sources;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Lists;

/// <summary>A long list of numbered rows in three heights, which it learns as they are shown.</summary>
public sealed class CarouselListPage : Widget, IScrollElementFactory
{
    readonly KitButton insertButton = new(Tone.Lime, "Insert above", 38);
    readonly KitButton removeButton = new(Tone.Red, "Remove above", 38);
    readonly KitButton middleButton = new(Tone.Blue, "To the middle", 38);
    readonly Stack<NumberRow> spareRows = [];
    readonly ListDataSource<int> numbers;

    public CarouselListPage(int count, Direction direction = Direction.Normal, bool isHorizontal = false)
    {
        // The holder starts with 150 for a row, while the rows really measure 110, 160 or 210.
        numbers = new([.. Enumerable.Range(0, count)], new CarouselDynamicSizeElementsHolder(150, count, spacing: 16));
        View = new(new CarouselScrollRect(Layers()) { IsHorizontal = isHorizontal, IsVertical = !isHorizontal }.Named("list"), direction);
        Presenter = new(numbers, this);
        View.Bind(Presenter);
        Presenter.Bind(View);
        insertButton.Clicked += InsertAbove;
        removeButton.Clicked += RemoveAbove;
        // Looks for the number, not the index: in a list of 1000 it goes to row 500, wherever
        // inserted or removed rows have moved it.
        middleButton.Clicked += () => Presenter.InstantScrollToItem<int>(number => number == count / 2);
    }

    public ScrollRectCarouselView View { get; }
    public CarouselPresenter Presenter { get; }

    public void InsertAbove()
    {
        // One less than the first number, so the rows stay consecutive: -1 comes above 0, then -2.
        // It reads item 0 and so needs a list that isn't empty.
        numbers.InsertData(numbers.GetData(0) - 1, 0);
        Presenter.ReloadData();
    }

    public void RemoveAbove()
    {
        // The last row stays, because InsertAbove reads the first number.
        if (numbers.TotalCount > 1) numbers.RemoveData(0);
        Presenter.ReloadData();
    }

    public ValueTask<IScrollElement> CreateElement(int index)
    {
        var row = spareRows.Count > 0 ? spareRows.Pop() : new();
        // The row gets its text and length before OnCreate hands it to the view; a reused row
        // still has those of its former number.
        row.Show(numbers.GetData(index), View.IsHorizontal);
        row.Object.MoveTo(View.ItemsRoot);
        row.OnCreate(View, index);
        return new(row);
    }

    public void DisposeElement(IScrollElement element)
    {
        // The cast holds because CreateElement makes nothing but NumberRow.
        var row = (NumberRow)element;
        row.OnDispose();
        row.Hide();
        spareRows.Push(row);
    }

    protected override Component Build()
    {
        var buttons = Row(20, insertButton.Grow(), removeButton.Grow(), middleButton.Grow()).Height(110);
        return Column(30, new PageBackground(Hue.Cards).Fill(), Title("Carousel"), View.Grow(), buttons).Pad(40);
    }

    sealed class NumberRow : BaseScrollElement
    {
        readonly Text label = Label("", 48);

        public NumberRow() => this.On(RowPlate()).With(label.Fill());

        public void Show(int number, bool isHorizontal)
        {
            // InsertAbove leads to negative numbers, and % keeps their sign. With Abs, -1 gives
            // 110 + 50 * 1 = 160; without it, 60, which is none of the three lengths.
            float length = 110 + 50 * (Math.Abs(number) % 3);
            name = $"row_{number}";
            label.Value = $"Row {number}";
            Rect.SizeDelta = isHorizontal ? new(length, 0) : new(0, length);
            Show();
        }
    }
}
