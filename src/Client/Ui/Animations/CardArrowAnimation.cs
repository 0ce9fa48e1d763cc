using System.Numerics;
using Engine;

namespace Halden.Ui.Animations;

/// <summary>The arrow of a card that can be upgraded bobs for ever.</summary>
public sealed class CardArrowAnimation : BaseAnimation
{
    public float animArrowEnoughTime = .5f;
    public Vector2 animArrowEnoughOffset = new(0, 4);
    public Func<float, float> animArrowEnoughEase = Ease.OutQuart;

    public override Tween Animate(SceneObject go, bool ignoreTimeScale) =>
        go.Rect.MoveTo(go.Rect.AnchoredPosition + animArrowEnoughOffset, animArrowEnoughTime)
            .Ease(animArrowEnoughEase).Repeat(Rounds.Yoyo).Follow(Clock(ignoreTimeScale));
}
