using System.Numerics;
using Engine;
using Halden.App;

namespace Halden.Ui.Components;

/// <summary>Items in pages side by side. A drag turns one page; an indicator moves along a row of marks meanwhile.</summary>
public sealed class SnapScrollRect : Component, IDraggable, ILateTickable
{
    public Func<float, float> easing = Ease.Linear;
    /// <summary>A page settles in one second divided by this.</summary>
    public float switchSpeed = 1;
    /// <summary>A throw of more widths of the window in a second turns the page. A brisk one has about 1; none has 20.</summary>
    public float speedForNextElement = 20;
    /// <summary>A drag of more than this share of a page turns it.</summary>
    public float switchScrollPercent = .4f;

    [ZInject] readonly Clock clock = null!;
    [ZInject] readonly Screen screen = null!;
    readonly RectTransform content, scrollBar;
    readonly SceneObject pageBlueprint, pageBarBlueprint;
    readonly List<SceneObject> pages = [], pageBars = [];
    Pointer? followed;
    float speed, lastX, unpressPosition;
    double lastTime;
    double? unpressTime;

    /// <param name="content">A row that stands below this component and takes the pages.</param>
    /// <param name="scrollBar">The indicator, free of the layout of the marks.</param>
    /// <param name="pageBarBlueprint">A mark, in the row in which all of them are to stand.</param>
    public SnapScrollRect(Component content, Component scrollBar, Component pageBlueprint, Component pageBarBlueprint)
    {
        this.content = content.Pin(0, .5f).Rect;
        this.content.Pivot = new(0, .5f);
        this.scrollBar = scrollBar.Rect;
        this.pageBlueprint = pageBlueprint.Object;
        this.pageBarBlueprint = pageBarBlueprint.Object;
        pageBlueprint.Object.Active = false;
        pageBarBlueprint.Object.Active = false;
        Object.Add(new Mask());
        this.On(null).With(content);
    }

    public int ElementsPerPage { get; init; } = 8;
    public int Count { get; private set; }
    public int CurrentIndex { get; set; }

    int PageCount => content.Object.Children.Count(page => page.Active);
    float Offset => content.AnchoredPosition.X;

    public void AddItem(SceneObject item)
    {
        int page = Count / ElementsPerPage;
        Count++;
        if (page == pages.Count)
        {
            pages.Add(pageBlueprint.Clone(content.Object));
            pages[page].Name = $"page_{page}";
        }
        item.MoveTo(pages[page]);
        if (pageBars.Count != PageCount) UpdatePageBars();
        if (scrollBar.Object.Parent is { } marks) scrollBar.Object.Index = marks.Children.Count;
    }

    /// <summary>The content goes there after the next drag.</summary>
    public void SetCurrentIndex(int index) => CurrentIndex = Math.Clamp(index, 0, Math.Max(0, PageCount - 1));

    public float GetPageSize() => PageCount == 0 ? 0 : content.Wish(0) / PageCount;

    public void BeginDrag(Pointer pointer)
    {
        if (followed != null) return;
        followed = pointer;
        unpressTime = null;
        speed = 0;
        lastX = pointer.Position.X;
        lastTime = clock.Real;
        Follow(pointer);
    }

    public void Drag(Pointer pointer)
    {
        if (pointer != followed) return;
        Follow(pointer);
        if (clock.Real <= lastTime) return;
        speed = (lastX - pointer.Position.X) / screen.Pixels.X / (float)(clock.Real - lastTime);
        lastX = pointer.Position.X;
        lastTime = clock.Real;
    }

    public void EndDrag(Pointer pointer)
    {
        if (pointer != followed) return;
        if (clock.Real - lastTime >= Pointer.RestTime) speed = 0;
        SetCurrentIndex(PageCount == 0 ? 0 : CurrentIndex + CountTurnedPages());
        Release();
    }

    public void LateTick()
    {
        if (unpressTime is not { } start) return;
        float part = Math.Clamp(switchSpeed * (float)(clock.Real - start), 0, 1);
        MoveContent(float.Lerp(unpressPosition, -GetPageSize() * CurrentIndex, Math.Clamp(easing(part), 0, 1)));
        if (part == 1) unpressTime = null;
    }

    /// <summary>Items may have been added before the marks had their room.</summary>
    protected override void Started() => UpdatePageBars();

    /// <summary>A drag that is cut off has no end of its own.</summary>
    protected override void Disabled()
    {
        if (followed != null) Release();
    }

    void Release()
    {
        followed = null;
        unpressPosition = Offset;
        if (PageCount > 0) unpressTime = clock.Real;
    }

    int CountTurnedPages()
    {
        float dragged = -Offset / GetPageSize() - CurrentIndex;
        if (Math.Abs(dragged) > switchScrollPercent) return Math.Sign(dragged);
        return Math.Abs(speed) > speedForNextElement ? Math.Sign(speed) : 0;
    }

    void Follow(Pointer pointer)
    {
        float way = pointer.In(content).X - content.ToLocal(screen.ToWorld(pointer.PressPosition)).X;
        bool isBeyondEnd = way > 0 ? CurrentIndex == 0 : CurrentIndex == PageCount - 1;
        if (isBeyondEnd) way /= 2;
        MoveContent(PageCount == 0 ? 0 : way - GetPageSize() * CurrentIndex);
    }

    void MoveContent(float offset)
    {
        content.AnchoredPosition = new(offset, 0);
        UpdateScrollBar(GetPageSize());
    }

    void UpdatePageBars()
    {
        while (pageBars.Count < PageCount) pageBars.Add(pageBarBlueprint.Clone(setAcitve: true));
        foreach (var spare in pageBars.Skip(PageCount)) spare.Destroy();
        pageBars.RemoveAll(mark => mark.IsDestroyed);
        scrollBar.LayoutNow();
        UpdateScrollBar(GetPageSize());
    }

    void UpdateScrollBar(float pageSize)
    {
        if (pageBars.Count == 0) return;
        float way = pageSize * (PageCount - 1);
        scrollBar.Position = Vector2.Lerp(pageBars[0].Rect.Position, pageBars[^1].Rect.Position, way > 0 ? -Offset / way : 0);
    }
}
