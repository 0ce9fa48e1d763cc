using System.Numerics;
using Engine;
using Halden.App;

namespace Halden.Ui.Animations;

/// <summary>A card slides into the deck that was chosen; the next one follows a little later.</summary>
public sealed class SwitchDeckCardAnimation : BaseAnimation
{
    public float defaultStartDelay = .092f, defaultNextDelay = .092f, fadeDuration = .05f, moveDuration = .1f;
    public Vector2 startOffset = new(0, 30);
    public Func<float, float> moveEasing = Ease.Linear, fadeEasing = Ease.Linear;

    public float DefaultStartDelay => defaultStartDelay;
    public float DefaultNextDelay => defaultNextDelay;

    public override Tween Animate(SceneObject go, bool ignoreTimeScale)
    {
        var rest = go.Rect.AnchoredPosition;
        var group = go.GetOrAddComponent<Group>();
        var sequence = new Sequence(go)
            .Append(() =>
            {
                go.Active = true;
                go.Rect.AnchoredPosition = rest + startOffset;
                group.Alpha = 0;
            })
            .Append(group.FadeTo(1, fadeDuration).Ease(fadeEasing))
            .Join(go.Rect.MoveTo(rest, moveDuration).Ease(moveEasing));
        // However it ends, the card is there and in its place.
        sequence.Killed += () =>
        {
            go.Active = true;
            go.Rect.AnchoredPosition = rest;
            group.Alpha = 1;
        };
        return sequence.Follow(Clock(ignoreTimeScale));
    }
}
