using Engine;
using Halden.Cards.Properties;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.PlayerLevelUp;

/// <summary>A title at the top and a panel of values below the middle, which appear in their own time.</summary>
public sealed class UpgradeWindowView(UpgradeWindowTitle title, UpgradeWindowProperties upgradeWindowProperties) : Widget
{
    public void ReInit()
    {
        title.HideImmediate();
        upgradeWindowProperties.ReInit();
    }

    public void DoShowTitle() => title.Show();

    public Task ShowProperties(CardPropertyView[] rows, CancellationToken token) => upgradeWindowProperties.ShowProperties(rows).ToFrameTask(token);

    protected override Component Build() => Layers(title.Pin(.5f, .5f, 0, 760), upgradeWindowProperties.Width(840).Pin(.5f, .5f, 0, -210));
}
