/*
 * Offers a film as a tile among the results: a button laid over the whole strip passes its clicks
 * to onClick, and the owner blocks them through IsInteractable while a film is on its way.
 */
using Engine;
using Halden.Ui.Animations;
using Halden.Ui.Widgets;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.ChestOpening;

/// <summary>The place of what a film would add to the chest.</summary>
[Template("open_chest_ad_reward")]
public sealed class OpenChestAdRewardView : OpenChestBaseRewardView
{
    /// <summary>
    /// Filled in the constructor, as a field initializer can't use the inherited highlight.
    /// </summary>
    readonly Stack containerTransform;
    readonly DefaultButton button = new();

    public OpenChestAdRewardView() =>
        containerTransform = Row(10, highlight.Fill(), Icon("advert", 52), Icon("soft", 46))
            .Pad(24, 0, 26, 0).On(Strip(.72f, 18)).Height(72);

    public event Action? onClick;

    public bool IsInteractable { set => button.IsInteractable = value; }

    protected override Component Build() => Row(0, containerTransform, button.Fill()).Height(72);

    protected override void Created()
    {
        // Keeps the highlight hidden until EnableHighlight is called.
        base.Created();
        button.Clicked += () => onClick?.Invoke();
        Object.Add(new AdButtonAnimation(containerTransform.Object) { animationScaleEase = Ease.Linear });
    }

    protected override void SetHighlightColor(RewardHighlightWidget highlight) => highlight.SetAdColor();
}
