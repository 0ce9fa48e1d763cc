namespace Halden.Ui.SafeArea;

/// <summary>Covers the strip above the safe area.</summary>
public sealed class UnsafeArea : SafeAreaFollower
{
    protected override void Apply()
    {
        var strip = safeAreaController.GetSafeArea(revert: true);
        (Rect.AnchorMin, Rect.AnchorMax, Rect.Pivot) = (new(0, 1), new(1, 1), new(.5f, 1));
        (Rect.AnchoredPosition, Rect.SizeDelta) = (new(strip.Left, strip.Top), new(strip.Width, strip.Height));
    }
}
