using Engine;
using Halden.App;

namespace Halden.Ui.Carousel.Grids;

/// <summary>A row of cells, as high as the first one and the gap below. A layout group on its object places them.</summary>
public class GridElementsLine : BaseScrollElement
{
    readonly List<BaseScrollElement> cells = [];
    int cachedVerticalSpacing;

    public int size => cells.Count;
    public BaseScrollElement this[int i] => cells[i];

    public float horizontalSpacing { set => Layout?.Spacing = value; }

    public float verticalSpacing
    {
        set
        {
            cachedVerticalSpacing = (int)value;
            if (Layout is { } layout) layout.Padding = layout.Padding with { Bottom = cachedVerticalSpacing };
        }
    }

    /// <summary>How often it has been given back. A cell that was ordered before the last time is not for it.</summary>
    internal int Disposals { get; private set; }

    LayoutGroup? Layout => Object.Get<LayoutGroup>();

    public IReadOnlyList<BaseScrollElement> GetCells() => cells;

    public void AddCell(BaseScrollElement view)
    {
        view.Object.MoveTo(Object);
        view.AddSelfCanvasGroupReference(view.Object.GetOrAddComponent<Group>());
        cells.Add(view);
        if (cells.Count == 1) Rect.SizeDelta = Rect.SizeDelta with { Y = view.Rect.SizeDelta.Y + cachedVerticalSpacing };
    }

    public void ClearCells() => cells.Clear();

    public void DisposeCells()
    {
        foreach (var cell in cells) cell.OnDispose();
    }

    /// <summary>Called when all cells are there, for lines whose height follows them.</summary>
    public virtual void SetEnableDynamicHeight(bool state) { }

    public override void OnDispose()
    {
        Disposals++;
        base.OnDispose();
    }

    /// <summary>A line that waits for its first cell has no height to tell.</summary>
    public override void LateTick()
    {
        if (cells.Count > 0) base.LateTick();
    }
}
