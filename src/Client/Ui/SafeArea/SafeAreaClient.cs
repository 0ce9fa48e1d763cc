using System.Numerics;

namespace Halden.Ui.SafeArea;

/// <summary>Covers the safe area.</summary>
public sealed class SafeAreaClient : SafeAreaFollower
{
    protected override void Apply()
    {
        var area = safeAreaController.GetSafeArea(revert: false);
        Rect.AnchorMin = Rect.AnchorMax = Rect.Pivot = Vector2.Zero;
        (Rect.AnchoredPosition, Rect.SizeDelta) = (new(area.Left, area.Top), new(area.Width, area.Height));
    }
}
