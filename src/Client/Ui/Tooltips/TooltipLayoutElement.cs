using Engine;

namespace Halden.Ui.Tooltips;

/// <summary>Stands on the text of a tooltip: a short text keeps its own width, a long one wraps.</summary>
public sealed class TooltipLayoutElement(Text label) : Component
{
    /// <summary>From each edge of the stage to the widest text.</summary>
    const float padding = 260;

    /// <summary>A box beside its anchor is never narrower than this, even where it has to cover a part of the anchor.</summary>
    const float narrowest = 260;

    /// <summary>Further room that the text has to leave free.</summary>
    public float AdditionalPadding { get; set; }

    public float PreferredWidth => Math.Min(Math.Max(narrowest, Screen.Stage.X - 2 * padding - AdditionalPadding), label.Measure(0) + 2);

    public void Apply() => label.Width(PreferredWidth);
}
