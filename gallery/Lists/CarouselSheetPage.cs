/*
 * Shows a grid of numbered tiles in a sheet that can be resized by dragging its header or
 * scrolling its list. The constructor ties the data to the grid's presenter, with one pool for
 * lines and one for cells; Build lays out the sheet and leaves it hidden. Started then opens it,
 * and the button opens it again after it was closed.
 */
using Engine;
using Halden.Ui.Carousel;
using Halden.Ui.Carousel.Grids;
using Halden.Ui.Carousel.Sheets;
using Halden.Ui.Carousel.Sources;
using Halden.Ui.Dialogs;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using Halden.Ui.Pools;
using static Halden.Ui.Kit.Pieces;

namespace Gallery.Lists;

/// <summary>A grid of numbered tiles on a sheet that is pulled up and down by its header or by the grid.</summary>
public sealed class CarouselSheetPage : Widget, ICarouselRootView
{
    /// <summary>
    /// The height at which the sheet first stands, set as its upper offset in Build.
    /// </summary>
    public const float RestingHeight = 900;

    readonly KitButton openButton = new(Tone.Yellow, "Open the sheet");

    public CarouselSheetPage(Scope scope, int count)
    {
        // Three tiles to a line: 200 numbers make 67 lines, the last with two tiles.
        var numbers = new GridDataSource<int>([.. Enumerable.Range(1, count)], estimatedLineHeight: 200, maxColumnsCount: 3);
        // The page passes itself as the root view, which works here because the initializers of
        // carouselView and carouselRootView run before this body. The callback fills a cell from
        // its line and column whenever the grid asks for it.
        Presenter = GOUtils.CreateGridViewPresenter(
            this, numbers, new Pool(scope, "sample_line"), new Pool(scope, "sample_cell"), GridLineParams.@default,
            (cell, line, column) => ((Cell)cell).Number.Value = $"{numbers.GetData(line, column)}");
        openButton.Clicked += carouselRootView.Show;
    }

    public ScrollRectCarouselView carouselView { get; } = new(new CarouselScrollRect(Layers()).Named("list"));
    public GUIDialog carouselRootView { get; } = new();
    public GridCarouselPresenter Presenter { get; }

    protected override Component Build()
    {
        var header = new ScrollAndResizeDragEventCatcher().On(null).With(Heading("Pull me").Pin(.5f, .5f)).Height(130).Named("header");
        var sheet = Column(0, header, carouselView.Grow()).Pad(40, 0, 40, 0).On(Plate()).OnStage().Named("sheet");
        // With both anchors at one point the sheet no longer stretches with its parent, so its
        // offsets alone decide its size.
        sheet.Rect.AnchorMax = sheet.Rect.AnchorMin;
        sheet.Rect.OffsetMax = sheet.Rect.OffsetMax with { Y = RestingHeight };
        carouselRootView.Fill().On(Dark()).With(sheet).Hide();
        // The component gets the header as well as the list, so that either can move the sheet's
        // edge.
        carouselRootView.Object.Add(new CarouselResizeByScrollComponent(carouselRootView, sheet.Rect, [carouselView], header));
        return Layers(new PageBackground(Hue.Home).Fill(), openButton.Size(520, 124).Pin(.5f, .75f), carouselRootView);
    }

    protected override void Started() => carouselRootView.Show();

    /// <summary>
    /// The key names the template that the pool makes its elements from. It must match a Template
    /// attribute below, and the one for cells must lead to Cell, since the presenter's callback
    /// casts to it.
    /// </summary>
    sealed class Pool(Scope scope, string key) : AssetryBlueprintPool<BaseScrollElement>(scope)
    {
        protected override string Key => key;
    }

    [Template("sample_line")]
    sealed class Line : GridElementsLine
    {
        public Line() => Object.Add(new Stack(isColumn: false) { Align = new(0, 1) });
    }

    [Template("sample_cell")]
    sealed class Cell : BaseScrollElement
    {
        public readonly Text Number = Label("", 64);

        public Cell() => this.Size(316, 220).On(Tile()).With(Number.Fill());
    }
}
