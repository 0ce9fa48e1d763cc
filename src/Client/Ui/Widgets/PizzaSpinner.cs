using Engine;

namespace Halden.Ui.Widgets;

/// <summary>Takes its slices away one after the other, then begins with all of them again; reversed it lays them down.</summary>
public sealed class PizzaSpinner(params SceneObject[] spinnerParts) : Component, ITickable
{
    [ZInject] readonly Clock clock = null!;
    double lastSpinnerTime;
    int spinnerCount;

    public bool reverse { get; init; }
    /// <summary>Seconds between two steps.</summary>
    public double spinnerUpdateTime { get; init; } = 1;

    public void Tick()
    {
        if (clock.Scaled - lastSpinnerTime > spinnerUpdateTime) Show(spinnerCount + 1);
    }

    protected override void Enabled() => Show(0);

    void Show(int count)
    {
        lastSpinnerTime = clock.Scaled;
        spinnerCount = count;
        int cut = count % (spinnerParts.Length + 1);
        for (int i = 0; i < spinnerParts.Length; i++) spinnerParts[i].Active = i < cut == reverse;
    }
}
