/*
 * Shows a text at a fixed place in the world. The longer SetText sets place and words, the shorter
 * one changes the words alone; both write straight to the label, so UpdateView has nothing to do.
 */
using System.Numerics;
using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Bubbles;

/// <summary>A text at a point of the battlefield.</summary>
public sealed class TextBubble() : BaseBubble
{
    readonly Text label = Outlined("", 30);
    Vector3 position;

    public override bool NeedRecalculatePosition => true;

    public void SetText(Vector3 position, string text)
    {
        this.position = position;
        SetText(text);
    }

    public void SetText(string text) => label.Value = text;
    public override void UpdateView() { }

    protected override Component Build() => Layers(label.Pin(.5f, .5f));
    protected override Vector3 GetPosition() => position;
}
