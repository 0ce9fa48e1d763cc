using System.Numerics;
using Engine;

namespace Halden.Ui.Animations;

/// <summary>The pop of a window that opens.</summary>
public sealed class PopupAnimation : BaseAnimation
{
    public float scaleSpeed = .1f;
    public float[] scales = [1.02f, 1.05f, 1];

    public override Tween Animate(SceneObject go, bool ignoreTimeScale)
    {
        go.Rect.Scale = new(scales[0]);
        var sequence = new Sequence(go);
        // The speed counts along the diagonal of all three axes.
        for (int i = 1; i < scales.Length; i++)
        {
            float seconds = Math.Abs(scales[i] - scales[i - 1]) * Vector3.One.Length() / scaleSpeed;
            sequence.Append(go.Rect.ScaleTo(scales[i], seconds));
        }
        return sequence.Follow(Clock(ignoreTimeScale));
    }
}
