using Engine;

namespace Halden.Ui.Animations;

/// <summary>An arrow swings for ever; a mirrored one to the other side.</summary>
public sealed class BookArrowAnimation : BaseAnimation
{
    public float angle = -10, time = 1;

    public override Tween Animate(SceneObject go, bool ignoreTimeScale) =>
        go.Rect.TurnTo(angle * go.Rect.Scale.X, time).Repeat(Rounds.Yoyo).Follow(Clock(ignoreTimeScale));
}
