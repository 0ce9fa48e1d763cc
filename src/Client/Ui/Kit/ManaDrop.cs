using Engine;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Kit;

/// <summary>An amount of mana.</summary>
public sealed class ManaDrop(int mana, float size) : Widget
{
    readonly Text number = new($"{mana}", new("Roboto-Black", size * .52f, Colors.Cream, Colors.Of("#5A2405"), Outline: size * .055f));

    public int Amount { set => number.Value = $"{value}"; }

    /// <summary>A copy takes the amount over from the label.</summary>
    protected override Component MakeAnother() => new ManaDrop(0, size);

    protected override Component Build() => Layers(number.Pin(.5f, .5f, 0, -size * .1f)).On(new DropFace()).Size(size, size);
}
