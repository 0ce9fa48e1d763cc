using Engine;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Cards.Decks;

/// <summary>A deck's key in the inventory. While another deck is chosen it fades into its socket, which bears the number too.</summary>
public sealed class InventoryDeckButton(int number) : DeckButton
{
    const float size = 72, inactiveAlpha = .3f;

    readonly NumberKey key = new(number, size, Tone.Slate);
    readonly Group graphics = new();

    public override void SetState(bool isActive)
    {
        key.Tone = isActive ? Tone.Yellow : Tone.Slate;
        graphics.Alpha = isActive ? 1 : inactiveAlpha;
    }

    protected override Component Build() => Layers(new NumberKey(number, size, Tone.Off).Fill(), graphics.With(key.Fill()).Fill()).Size(size, size);
}
