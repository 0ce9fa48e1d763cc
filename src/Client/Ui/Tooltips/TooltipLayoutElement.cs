using Engine;

namespace Halden.Ui.Tooltips;

/// <summary>Stands on the text of a tooltip: a short text keeps its own width, a long one wraps.</summary>
public sealed class TooltipLayoutElement(Text label) : Component
{
    /// <summary>Between the text and each edge of the stage.</summary>
    const float padding = 78;

    /// <summary>Lines beyond these limits are hard to read.</summary>
    const float narrowest = 260, widest = 560;

    /// <summary>Further room that the text has to leave free.</summary>
    public float AdditionalPadding { get; set; }

    public float PreferredWidth =>
        Math.Min(label.Measure(0) + 2, Math.Clamp(Screen.Stage.X - 2 * padding - AdditionalPadding, narrowest, widest));

    public void Apply() => label.Width(PreferredWidth);
}
