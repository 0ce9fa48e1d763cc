using Engine;
using Halden.App;
using Halden.Ui.Widgets;

namespace Halden.Cards.ChestOpening;

/// <summary>One of the things that lay in a chest, among the results. What came later shines.</summary>
public abstract class OpenChestBaseRewardView : Widget
{
    const float highlightTime = .2f;

    protected readonly RewardHighlightWidget highlight = new();

    protected abstract void SetHighlightColor(RewardHighlightWidget highlight);

    public Tween EnableHighlight()
    {
        highlight.Object.Active = true;
        SetHighlightColor(highlight);
        return highlight.Object.Add(new Group { Alpha = 0 }).DoFadeWithDestroy(1, highlightTime);
    }

    protected override void Created() => highlight.Object.Active = false;
}
