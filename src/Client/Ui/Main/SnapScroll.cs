using System.Numerics;
using Engine;
using Halden.App;
using Halden.Ui.Kit;
using Quillfen.Stratum.Events;

namespace Halden.Ui.Main;

/// <summary>
/// Pages side by side. A sideways drag turns them and snaps to one; an upright drag scrolls the page that has settled.
/// Its content carries the pages; all of it is as high as the settled one.
/// </summary>
/// <param name="buttons">One for each page; they may stand anywhere.</param>
public sealed class SnapScroll(Component content, params IReadOnlyList<SnapScrollButton> buttons) : ScrollView(content)
{
    enum DirectionEnum { Left, Right }

    const float arrival = 10, higher = 100;
    /// <summary>So far a page may reach beyond its sides, in a wide window. Twice as much is less than the space between pages.</summary>
    const float overhang = 130;

    /// <summary>The share of its remaining way that the content covers in a second.</summary>
    public float snapSpeed = 10;
    /// <summary>Between two pages, as a share of their width.</summary>
    public float spacing = .25f;

    [ZInject] readonly EventDispatcher eventDispatcher = null!;
    [ZInject] readonly MainPresenter mainPresenter = null!;
    readonly Image topShadow = Pieces.EdgeShadow(atTop: true), botShadow = Pieces.EdgeShadow(atTop: false);
    RectTransform[] pages = [];
    Vector2 last;
    float swipe;
    double swiped;
    int settled, releasedAt = -1;
    DirectionEnum? releaseDirection;
    bool isChosen = true, isHeld;
    Pointer? holder;

    /// <summary>To be laid over the pages. Inside the scroller they would end at its sides, in the middle of a wide window.</summary>
    public Component[] Shadows => [topShadow, botShadow];

    /// <summary>The page that is shown or on its way.</summary>
    public int CurrentIndex { get; private set; }

    /// <summary>Also in the frame in which a drag ended, so that its release is not taken for a tap.</summary>
    public bool IsDragging => isHeld || releasedAt == Loop.Current.Clock.Frame;

    /// <summary>While false the pages stay as they are.</summary>
    public bool TakesDrags { get; set; } = true;

    /// <summary>Another page is on its way.</summary>
    public event Action? Turned;

    /// <summary>Takes over the pages that the content holds by now.</summary>
    public void Setup(int startingPanel)
    {
        IsHorizontal = true;
        HasInertia = false;
        Content.Fits = false;
        CurrentIndex = startingPanel;
        settled = startingPanel;
        Content.Pivot = new(0, 1);
        Content.AnchorMax = new(0, 1);
        Content.AnchorMin = new(0, 1);
        Object.Get<Mask>()!.Margin = overhang;
        pages = [.. Content.Object.Children.Select(page => page.Rect)];
        foreach (var page in pages)
        {
            page.IsFree = true;
            page.AnchorMin = new(0, 1);
            page.AnchorMax = new(0, 1);
            page.Pivot = new(.5f, 1);
            page.Object.Add(new Culled(overhang));
            if (page.Object.Get<VerticalMainScroll>() is { } scroll) scroll.onContentHeightChanged += _ => FitHeights();
            if (page.Object.Get<VerticalMainScrollOverrideEffects>() is { } effects) effects.onScrollUpdated += SetVerticalScrollEffects;
        }
        foreach (var (index, button) in buttons.Index()) button.OnClick += () => OnButtonClick(index);
        ShowButtons();
        Changed += FollowContent;
        Rect.Resized += Arrange;
        Arrange();
    }

    public void JumpTo(int index, bool immediate)
    {
        eventDispatcher.Trigger<OnScrollBegin>();
        GoToPanel(index);
        if (immediate) PlaceContent();
    }

    public void OnButtonClick(int index) => JumpTo(index, immediate: false);

    public void Highlight(int index, float time) => buttons[index].Highlight(time).Forget();

    /// <summary>The content snaps to that page from now on.</summary>
    public void GoToPanel(int page)
    {
        isChosen = true;
        HasInertia = false;
        CurrentIndex = Math.Clamp(page, 0, pages.Length - 1);
        ShowButtons();
        Turned?.Invoke();
    }

    public void GoToNextPanel() => GoToPanel(GetNearestPanel() + 1);
    public void GoToPreviousPanel() => GoToPanel(GetNearestPanel() - 1);

    /// <summary>A page that is scrolled far down counts as further away, so that it gives way more easily.</summary>
    public int GetNearestPanel() => Enumerable.Range(0, pages.Length).MinBy(page => GetDisplacementFromCenter(page).Length());

    /// <summary>From the middle of the view to the middle of a page's upper edge.</summary>
    public Vector2 GetDisplacementFromCenter(int index) =>
        pages[index].AnchoredPosition + Content.AnchoredPosition + Rect.Size * new Vector2(-.5f, .5f);

    /// <summary>Where the middle of the view is among the pages, as 1.25 between the second and the third.</summary>
    public float GetDragIndex() => pages.Length == 0 ? 0 : CurrentIndex - Offset(CurrentIndex) / (Rect.Size.X * (1 + spacing));

    /// <summary>Scrolls the page until a part of it is visible with some room around it; null when it is already.</summary>
    public Tween? DoVerticalScroll(RectTransform target, float spaceTop, float spaceBot)
    {
        float bottom = spaceBot - Content.ToLocal(target.Corner(0)).Y;
        float top = -Content.ToLocal(target.Corner(1)).Y - spaceTop;
        float shown = Content.AnchoredPosition.Y;
        if (bottom > shown + Rect.Size.Y) return Scroll(bottom, 1);
        return shown > top ? Scroll(top, 0) : null;

        Tween Scroll(float place, float pivot)
        {
            Object.KillTweens();
            return this.DOVerticalAnchorPosY(place, .5f, pivot);
        }
    }

    public override void BeginDrag(Pointer pointer)
    {
        if (isHeld || !TakesDrags) return;
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        bool isUpright = settled == CurrentIndex && way.Y > way.X;
        isHeld = true;
        holder = pointer;
        HasInertia = true;
        isChosen = isUpright;
        IsHorizontal = !isUpright;
        IsVertical = isUpright;
        Movement = !isUpright || Content.Size.Y > Rect.Size.Y ? ScrollMovement.Elastic : ScrollMovement.Clamped;
        mainPresenter.LockScroll(this, true);
        eventDispatcher.Trigger<OnScrollBegin>();
        base.BeginDrag(pointer);
    }

    public override void EndDrag(Pointer pointer)
    {
        if (!isHeld) return;
        NoteMove();
        bool isSwipe = IsHorizontal && !pointer.IsCancelled && Loop.Current.Clock.Unscaled - swiped < Pointer.RestTime;
        releaseDirection = null;
        if (isSwipe) releaseDirection = swipe > 0 ? DirectionEnum.Right : DirectionEnum.Left;
        releasedAt = Loop.Current.Clock.Frame;
        isHeld = false;
        IsHorizontal = true;
        IsVertical = true;
        mainPresenter.LockScroll(this, false);
        base.EndDrag(pointer);
    }

    public override void Tick()
    {
        // A list that has handed its drag on can go away under the pointer, and then hands on no end.
        if (isHeld && holder is { IsDown: false }) EndDrag(holder);
        base.Tick();
        float seconds = Loop.Current.Clock.UnscaledDelta;
        if (seconds == 0 || pages.Length == 0) return;
        if (!isHeld)
        {
            if (!isChosen) SelectPanel();
            SnapToPanel(Math.Min(1, seconds * snapSpeed));
        }
        NoteMove();
    }

    protected override void Disabled()
    {
        base.Disabled();
        isHeld = false;
        mainPresenter.LockScroll(this, false);
    }

    float Target(int page) => Rect.Size.X / 2 - pages[page].AnchoredPosition.X;
    float Offset(int page) => GetDisplacementFromCenter(page).X;

    float HeightOf(RectTransform page) => Math.Max(Rect.Size.Y, page.Object.Get<VerticalMainScroll>()?.GetHeight() ?? 0);

    void Arrange()
    {
        float width = Rect.Size.X;
        for (int i = 0; i < pages.Length; i++) pages[i].AnchoredPosition = new(width * (.5f + (1 + spacing) * i), 0);
        FitHeights();
        PlaceContent();
    }

    /// <summary>At the top of the current page, without a move that could count as a swipe.</summary>
    void PlaceContent()
    {
        last = new(Target(CurrentIndex), 0);
        Content.AnchoredPosition = last;
    }

    void FitHeights()
    {
        foreach (var page in pages) page.SizeDelta = new(Rect.Size.X, HeightOf(page));
        Content.SizeDelta = new(Rect.Size.X * ((1 + spacing) * pages.Length - spacing), pages[settled].SizeDelta.Y);
    }

    void ShowButtons()
    {
        foreach (var (index, button) in buttons.Index())
        {
            button.SetActiveState(index == CurrentIndex);
            button.HasLine = index + 1 < buttons.Count && index + 1 != CurrentIndex;
        }
    }

    /// <summary>After a sideways drag: the nearest page, or the one after it when the swipe has already passed it.</summary>
    void SelectPanel()
    {
        int nearest = GetNearestPanel();
        if (releaseDirection == DirectionEnum.Left && Offset(nearest) < 0) GoToNextPanel();
        else if (releaseDirection == DirectionEnum.Right && Offset(nearest) > 0) GoToPreviousPanel();
        else GoToPanel(nearest);
    }

    void NoteMove()
    {
        float moved = Content.AnchoredPosition.X - last.X;
        last = Content.AnchoredPosition;
        if (moved != 0)
        {
            swipe = moved;
            swiped = Loop.Current.Clock.Unscaled;
        }
    }

    void SnapToPanel(float part)
    {
        var position = Content.AnchoredPosition;
        float restY = Math.Clamp(position.Y, 0, Math.Max(0, Content.Size.Y - Rect.Size.Y));
        Content.AnchoredPosition += new Vector2(Target(CurrentIndex) - position.X, restY - position.Y) * part;
        if (settled == CurrentIndex || MathF.Abs(Offset(CurrentIndex)) >= arrival) return;
        settled = CurrentIndex;
        Content.AnchoredPosition *= Vector2.UnitX;
        foreach (var page in pages) page.AnchoredPosition *= Vector2.UnitX;
        FitHeights();
        eventDispatcher.Trigger<OnScrollElementChanged>();
    }

    /// <summary>While one page is scrolled, its neighbours stay at their top.</summary>
    void FollowContent()
    {
        for (int i = 0; i < pages.Length; i++)
            if (i != settled) pages[i].AnchoredPosition = pages[i].AnchoredPosition with { Y = -Content.AnchoredPosition.Y };
        SetVerticalScrollEffects();
    }

    /// <summary>Darkens the edges behind which a page goes on, and blends towards the page that comes in.</summary>
    void SetVerticalScrollEffects()
    {
        float index = GetDragIndex(), part = MathF.Abs(index - CurrentIndex), edge = Rect.Size.Y * .1f;
        int next = Math.Clamp(index < CurrentIndex ? CurrentIndex - 1 : CurrentIndex + 1, 0, pages.Length - 1);
        var effects = pages[CurrentIndex].Object.Get<VerticalMainScrollOverrideEffects>();
        float position = (effects?.GetOverridePosition().Invoke() ?? pages[CurrentIndex].AnchoredPosition.Y) + Content.AnchoredPosition.Y;
        float height = effects?.GetOverrideHeight().Invoke() ?? pages[CurrentIndex].Size.Y;
        float below = height > Rect.Size.Y + higher ? Math.Clamp((height - Rect.Size.Y - position) / edge, 0, 1) : 0;
        bool scrollsItself = pages[next].Object.Get<VerticalMainScrollOverrideEffects>() != null;
        topShadow.Alpha = float.Lerp(Math.Clamp(position / edge, 0, 1), scrollsItself ? 1 : 0, part);
        botShadow.Alpha = float.Lerp(below, pages[next].Size.Y > Rect.Size.Y + higher ? 1 : 0, part);
        topShadow.Rect.SizeDelta = new(0, float.Lerp(TopShadowHeight(CurrentIndex), TopShadowHeight(next), part));
    }

    float TopShadowHeight(int page) =>
        pages[page].Object.Get<VerticalMainScrollOverrideEffects>()?.topShadowHeight ?? Pieces.EdgeShadowHeight;
}
