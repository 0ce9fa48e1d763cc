/*
 * Lays its rectangle over the safe area at each Apply.
 */
using System.Numerics;

namespace Halden.Ui.SafeArea;

/// <summary>Covers the safe area.</summary>
public sealed class SafeAreaClient : SafeAreaFollower
{
    protected override void Apply()
    {
        var area = safeAreaController.GetSafeArea(revert: false);
        // With pivot and anchors at zero, position and size are absolute: 1000 by 2000 units under
        // a strip of 50 give 1000 by 1950.
        Rect.Pivot = Vector2.Zero;
        Rect.AnchorMax = Vector2.Zero;
        Rect.AnchorMin = Vector2.Zero;
        Rect.AnchoredPosition = new(area.Left, area.Top);
        Rect.SizeDelta = new(area.Width, area.Height);
    }
}
