/*
 * Stretches its rectangle along its parent's top edge.
 */
namespace Halden.Ui.SafeArea;

/// <summary>Covers the strip above the safe area.</summary>
public sealed class UnsafeArea : SafeAreaFollower
{
    protected override void Apply()
    {
        var strip = safeAreaController.GetSafeArea(revert: true);
        Rect.AnchorMin = new(0, 1);
        Rect.AnchorMax = new(1, 1);
        Rect.Pivot = new(.5f, 1);
        Rect.AnchoredPosition = new(strip.Left, strip.Top);
        // The anchors span the parent's width, so a strip width of 0 means just as wide as the
        // parent; the height is absolute.
        Rect.SizeDelta = new(strip.Width, strip.Height);
    }
}
