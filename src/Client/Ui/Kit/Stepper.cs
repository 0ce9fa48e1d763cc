using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>A value on a well, between a button that lowers it and one that raises it.</summary>
public sealed class Stepper(string downIcon, string upIcon, string? valueIcon = null) : Widget
{
    const float height = 96;
    readonly KitButton downButton = new(Tone.Slate, Icon(downIcon, 44)), upButton = new(Tone.Slate, Icon(upIcon, 44));
    readonly Text valueLabel = Label("", 44);

    /// <summary>With -1 for a step down, 1 for a step up.</summary>
    public event Action<int>? Stepped;

    public void Show(string value, bool canGoDown, bool canGoUp)
    {
        valueLabel.Value = value;
        downButton.IsInteractable = canGoDown;
        upButton.IsInteractable = canGoUp;
    }

    protected override Component Build()
    {
        var value = valueIcon == null ? Row(0, valueLabel) : Row(14, Icon(valueIcon, 48), valueLabel);
        return Row(20, downButton.Size(132, height), value.On(Well(18, .66f)).Grow(), upButton.Size(132, height)).Height(height);
    }

    protected override void Created()
    {
        downButton.Clicked += () => Stepped?.Invoke(-1);
        upButton.Clicked += () => Stepped?.Invoke(1);
    }
}
