using Engine;

namespace Halden.Ui.Components;

/// <summary>Leads graphics through a round of gradients for ever. All gradients have as many stops as the first.</summary>
public sealed class GradientAnimation : Component
{
    int step;
    float part;
    Tween? tween;

    public Graphic[] targets = [];
    public Gradient[] gradients = [];
    public float duration = 1;
    public Func<float, float> ease = Ease.Linear;

    /// <summary>Goes on from the blend that is shown.</summary>
    public void Animate()
    {
        if (targets.Length == 0 || gradients.Length == 0) return;
        tween?.Kill();
        tween = Motions.Change(Object, duration, Getter, Setter, 1, float.Lerp).Ease(ease).Then(NextStep);
    }

    public void NextStep()
    {
        step = (step + 1) % gradients.Length;
        part = 0;
        Animate();
    }

    /// <summary>How far the blend has come from one gradient to the next.</summary>
    public float Getter() => part;

    public void Setter(float value)
    {
        part = value;
        var pairs = gradients[step].Stops.Zip(gradients[(step + 1) % gradients.Length].Stops);
        var blended = new Gradient([.. pairs.Select(pair =>
            (float.Lerp(pair.First.At, pair.Second.At, value), Motions.Blend(pair.First.Color, pair.Second.Color, value)))]);
        foreach (var target in targets) target.Gradient = blended;
    }

    protected override void Started() => Animate();
    protected override void Destroyed() => tween?.Kill();
}
