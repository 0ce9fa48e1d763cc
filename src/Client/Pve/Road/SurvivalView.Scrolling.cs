using System.Numerics;
using Engine;
using Halden.Data;
using Halden.Services.Previews;
using Halden.Ui.Kit;
using Halden.Ui.Main;
using SkiaSharp;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Pve.Road;

/// <summary>An empty list is scrolled; the camera, the flags and the foliage follow it.</summary>
public sealed partial class SurvivalView
{
    /// <summary>Above the last flag, for the top bar.</summary>
    const float headroom = 330;
    /// <summary>How far below the middle the road shows a point that it was scrolled to, as a share of the view's height.</summary>
    const float lookAhead = .4f;
    const float foliageWidth = 300;

    /// <summary>With these the road moves as fast as the pointer that drags it.</summary>
    static readonly Vector3 startCameraPosition = RoadCamera.Above(RoadCamera.Origin with { Z = 5.2f });
    static readonly Vector3 endCameraPosition = RoadCamera.Above(RoadCamera.Origin with { Z = 28.8f });
    static readonly Lazy<SKImage> foliage = new(() => Foliage.Draw(Hue.Survival));

    readonly LiveImage mainImage = new();
    readonly VerticalMainChildScrollRect scrollRect = new(Layers()) { Movement = ScrollMovement.Clamped };
    readonly RawImage[] scrollBackgroundImages = [new(), new()];

    RoadCamera camera = null!;
    VerticalMainScrollOverrideEffects overrideEffects = null!;
    SurvivalPreviewItem? isScrolled;
    float lastVerticalScrollNormalizedValue;

    float Scroll => Math.Clamp(scrollRect.NormalizedPosition.Y, 0, 1);
    float ContentHeight => scrollRect.Content.Size.Y;

    /// <summary>0 where the range has no length.</summary>
    public static float InverseLerpUnclamped(float a, float b, float value) =>
        a == b ? 0 : (float)((value - (double)a) / (b - (double)a));

    /// <summary>(0, 0) at the lower left corner, (1, 1) at the upper right one.</summary>
    public static Vector2 PointToNormalizedUnclamped(SKRect rectangle, Vector2 point) =>
        new(InverseLerpUnclamped(rectangle.Left, rectangle.Right, point.X),
            InverseLerpUnclamped(rectangle.Top, rectangle.Bottom, point.Y));

    /// <summary>Does nothing while the road still stands where it was last scrolled to for that level.</summary>
    public void ScrollToLastOpenedOrCurrentLevel()
    {
        var target = currentActiveLevel ?? lastOpenedLevel;
        if (target.Exists() && target != isScrolled) ScrollTo(target);
    }

    public void ScrollTo(SurvivalPreviewItem target)
    {
        float centred = InverseLerpUnclamped(startCameraPosition.Z, endCameraPosition.Z, RoadCamera.Above(target.Position).Z);
        scrollRect.Velocity = Vector2.Zero;
        scrollRect.NormalizedPosition = new(0, Math.Clamp(centred + lookAhead * scrollRect.Rect.Size.Y / ContentHeight, 0, 1));
        OnScrollChanged();
        isScrolled = target;
    }

    protected override void Enabled()
    {
        scrollRect.Changed += OnScrollChanged;
        mainImage.Rect.Resized += UpdateContentArea;
        eventDispatcher.Subscribe<OnPreviewTextureChanged>(OnPreviewTextureChanged);
        OnPreviewTextureChanged();
    }

    protected override void Disabled()
    {
        scrollRect.Changed -= OnScrollChanged;
        mainImage.Rect.Resized -= UpdateContentArea;
        eventDispatcher.Unsubscribe<OnPreviewTextureChanged>(OnPreviewTextureChanged);
    }

    Component[] BuildFoliage()
    {
        foreach (var (side, image) in scrollBackgroundImages.Index())
        {
            image.Texture = foliage.Value;
            image.CatchesTaps = false;
            var rect = image.Fill().Rect;
            rect.AnchorMin = new(side, 0);
            rect.AnchorMax = new(side, 1);
            rect.SizeDelta = new(foliageWidth, 0);
            rect.Scale = new(1 - 2 * side, 1);
        }
        return scrollBackgroundImages;
    }

    void SetUpScrolling()
    {
        camera = mainImage.Object.Add(new RoadCamera { Position = startCameraPosition });
        // Only scenery passes behind the top bar, which is read well enough over a light shadow.
        overrideEffects = Object.Add(new VerticalMainScrollOverrideEffects { topShadowHeight = 160 });
        overrideEffects.SetOverridePosition(() => ContentHeight * (1 - Scroll));
        overrideEffects.SetOverrideHeight(() => ContentHeight);
    }

    void OnPreviewTextureChanged() => mainImage.Texture = previewController.PreviewTexture;

    /// <summary>The road shares its picture with the figures in windows, and is hidden while a window above shows one.</summary>
    void UpdatePicture()
    {
        if (!survivalPreview.Exists()) return;
        bool isSeen = road.Object.Active && MathF.Abs(mainPresenter.GetDragIndex() - (int)MainScrollTabEnum.Survival) < .9f;
        mainImage.Alpha = camera.Show(survivalPreview, isSeen, mainPresenter.HasOverlay()) ? 1 : 0;
    }

    void OnScrollChanged()
    {
        if (MathF.Abs(Scroll - lastVerticalScrollNormalizedValue) > 1e-5f) isScrolled = null;
        lastVerticalScrollNormalizedValue = Scroll;
        camera.Position = Vector3.Lerp(startCameraPosition, endCameraPosition, Scroll);
        UpdateBackgroundOffset();
        UpdateFlagsAndTooltipPosition();
        overrideEffects.UpdateScroll();
    }

    void UpdateBackgroundOffset()
    {
        // The picture repeats sideways too, so its very edges are left out. The two sides are no mirror images.
        const float inset = .02f, stagger = .37f;
        foreach (var (side, image) in scrollBackgroundImages.Index())
            image.Part = (inset, Scroll * ContentHeight / Math.Max(1, image.Rect.Size.Y) + stagger * side, 1 - 2 * inset, 1);
    }

    /// <summary>The list reaches from the road's lower end to above its last flag. The same share of it stays scrolled.</summary>
    void UpdateContentArea()
    {
        if (flags is not [.., var (last, flag)] || !last.Exists()) return;
        float scroll = ContentHeight > 0 ? lastVerticalScrollNormalizedValue : 0;
        camera.Position = startCameraPosition;
        float height = (.5f + camera.Project(last.Position).Y) * mainImage.Rect.Size.Y + flag.Rect.Wish(1) / 2 + headroom;
        scrollRect.Content.Object.Get<Stack>()!.Height(height);
        scrollRect.NormalizedPosition = new(0, scroll);
        OnScrollChanged();
    }

    void UpdateFlagsAndTooltipPosition()
    {
        foreach (var (point, flag) in flags) UpdateTooltip(flag.Rect, point);
        UpdateInProgressTooltip();
        UpdateOpeningTooltip();
    }

    void UpdateInProgressTooltip() => UpdateTooltip(tooltipRect.Rect, currentActiveLevel);
    void UpdateOpeningTooltip() => UpdateTooltip(openingTooltipRect.Rect, OpeningTimeLeft > 0 ? currentOpeningLevel : null);

    /// <summary>Puts something over a point of the road, also beyond the picture; without a point it is hidden.</summary>
    void UpdateTooltip(RectTransform target, SurvivalPreviewItem? point)
    {
        target.Object.Active = point.Exists();
        if (point.Exists()) target.AnchoredPosition = camera.Project(point.Position) * mainImage.Rect.Size.Y;
    }
}
