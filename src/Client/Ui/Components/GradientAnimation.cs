using Engine;

namespace Halden.Ui.Components;

/// <summary>Leads graphics through a round of gradients for ever. All gradients have as many stops as the first.</summary>
public sealed class GradientAnimation : Component
{
    int step;

    public Graphic[] targets = [];
    public Gradient[] gradients = [];
    public float duration = 1;
    public Func<float, float> ease = Ease.Linear;

    public void Animate()
    {
        if (targets.Length == 0 || gradients.Length == 0) return;
        var (from, to) = (gradients[step], gradients[(step + 1) % gradients.Length]);
        new Tween(Object, duration, () => part => Show(from, to, part)).Ease(ease).Then(NextStep);
    }

    public void NextStep()
    {
        step = (step + 1) % gradients.Length;
        Animate();
    }

    protected override void Started() => Animate();

    void Show(Gradient from, Gradient to, float part)
    {
        var blended = new Gradient([.. from.Stops.Zip(to.Stops, (a, b) => (float.Lerp(a.At, b.At, part), Motions.Blend(a.Color, b.Color, part)))]);
        foreach (var target in targets) target.Gradient = blended;
    }
}
