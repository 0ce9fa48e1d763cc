/*
 * Builds a grid line in two stages: CreateElement spawns, names and places the line and returns
 * it, while UseObject goes on adding a cell for each column that has data. DisposeElement undoes
 * both, cells before line. VisibleViews, keyed by line and column, gains an entry as a cell joins
 * its line. Since filling can outlast CreateElement, a line may be given back in between, and its
 * Disposals count shows that.
 */
using Engine;
using Halden.Ui.Carousel.Sources;
using Halden.Ui.Pools;

namespace Halden.Ui.Carousel.Grids;

/// <summary>Puts the lines of a grid together from two pools, and lets the owner fill each cell.</summary>
public sealed class SimpleGridElementFactory : IScrollElementFactory
{
    readonly GridLineParams gridLineParams;
    readonly ICarouselView carouselView;
    readonly IGridDataSource dataSource;
    readonly IPoolAsync<GridElementsLine> lineElementPool;
    readonly IPoolAsync<BaseScrollElement> elementPool;
    readonly Action<BaseScrollElement, int, int> onElementWillShown;
    int lastLineIndex;

    /// <param name="onElementWillShown">Gets a cell with its line and column.</param>
    public SimpleGridElementFactory(
        GridLineParams gridLineParams, ICarouselView carouselView, IGridDataSource dataSource,
        IPoolAsync<GridElementsLine> lineElementPool, IPoolAsync<BaseScrollElement> elementPool,
        Action<BaseScrollElement, int, int> onElementWillShown)
    {
        this.gridLineParams = gridLineParams;
        this.carouselView = carouselView;
        this.dataSource = dataSource;
        this.lineElementPool = lineElementPool;
        this.elementPool = elementPool;
        this.onElementWillShown = onElementWillShown;
        dataSource.SetMaxColumnsCount(gridLineParams.maxGridLineSize);
    }

    public Dictionary<(int Line, int Column), BaseScrollElement> VisibleViews { get; } = [];

    public static SimpleGridElementFactory CreateMonoCell(
        IPoolAsync<GridElementsLine> linePool, IPoolAsync<BaseScrollElement> elementPool, GridLineParams gridLineParams,
        ICarouselView carouselView, IGridDataSource dataSource, Action<BaseScrollElement, int, int> onElementWillShown) =>
        new(gridLineParams, carouselView, dataSource, linePool, elementPool, onElementWillShown);

    /// <summary>Ends with the line; its cells may come later.</summary>
    public async ValueTask<IScrollElement> CreateElement(int index)
    {
        // Read by the one-argument UseObject alone. The fill below gets its own index, so a
        // request that comes during the await cannot redirect it.
        lastLineIndex = index;
        var line = await lineElementPool.Spawn();
        line.name = $"line_{index}";
        line.Object.MoveTo(carouselView.ItemsRoot);
        line.OnCreate(carouselView, index);
        UseObject(line, index).Forget();
        return line;
    }

    public void DisposeElement(IScrollElement element)
    {
        var line = (GridElementsLine)element;
        // ReleaseObject needs the line's index and cells to find the dictionary keys, so it runs
        // before the line is disposed and pooled.
        ReleaseObject(line);
        line.OnDispose();
        lineElementPool.Despawn(line).Forget();
    }

    /// <summary>Fills a line with the cells of the one that was asked for last.</summary>
    public void UseObject(GridElementsLine gridLine) => UseObject(gridLine, lastLineIndex).Forget();

    public async Task UseObject(GridElementsLine gridLine, int lineIndex)
    {
        // Taken before the first await. A line filled for item 4 at count 2 may be disposed, which
        // makes it 3, and spawned again for item 9; it still exists, but the counts differ, so the
        // late cell goes back to the pool instead of into the wrong line.
        int disposals = gridLine.Disposals;
        gridLine.horizontalSpacing = gridLineParams.horizontalSpacing;
        gridLine.verticalSpacing = gridLineParams.verticalSpacing;
        for (int column = 0; column < gridLineParams.maxGridLineSize; column++)
        {
            if (!dataSource.HasData(lineIndex, column)) continue;
            var cell = await elementPool.Spawn();
            if (!gridLine.Exists() || gridLine.Disposals != disposals)
            {
                await elementPool.Despawn(cell);
                return;
            }
            gridLine.AddCell(cell);
            onElementWillShown(cell, lineIndex, column);
            // Add throws on a key that is already there, so a line index must be released before
            // it is filled again.
            VisibleViews.Add((lineIndex, column), cell);
        }
        gridLine.SetEnableDynamicHeight(true);
    }

    public void ReleaseObject(GridElementsLine line)
    {
        line.DisposeCells();
        for (int column = 0; column < line.size; column++)
        {
            elementPool.Despawn(line[column]).Forget();
            VisibleViews.Remove((line.index, column));
        }
        // Cleared last, because the loop above still reads the cells and their number.
        line.ClearCells();
    }
}
