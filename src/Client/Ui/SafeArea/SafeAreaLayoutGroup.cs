using Engine;

namespace Halden.Ui.SafeArea;

/// <summary>Keeps the children of its object's layout out of the strip above the safe area.</summary>
public sealed class SafeAreaLayoutGroup : SafeAreaFollower
{
    protected override void Apply()
    {
        var strip = safeAreaController.GetSafeArea(revert: true);
        Object.Get<LayoutGroup>()!.Padding = new((int)strip.Left, (int)strip.Height, (int)strip.Width, (int)strip.Top);
    }
}
