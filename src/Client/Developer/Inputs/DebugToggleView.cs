/*
 * Puts a caption and a switch in one row; its owner sets the caption and reads IsOn at the moment
 * it needs the answer, since the view raises no event of its own.
 */
using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Developer.Inputs;

/// <summary>A named switch that goes with another view's question.</summary>
[Template("debug_toggle")]
public sealed class DebugToggleView : Widget
{
    readonly Toggle toggle = new();
    readonly Text label = Caption("", 32);

    public bool IsOn => toggle.IsOn;

    public void SetLabel(string text) => label.Value = text;

    protected override Component Build() => Row(0, label, Space(), toggle);
}
