using Engine;

namespace Halden.Ui.Components;

/// <summary>Keeps an object from growing higher than it should with its content.</summary>
public sealed class CustomLayoutElement : Component
{
    /// <summary>-1 for no limit.</summary>
    public float maxHeight
    {
        get;
        set
        {
            field = value;
            if (IsEnabled) Apply();
        }
    } = -1;

    protected override void Enabled() => Apply();

    void Apply() => Rect.Maximum = Rect.Maximum with { Y = maxHeight < 0 ? float.PositiveInfinity : maxHeight };
}
