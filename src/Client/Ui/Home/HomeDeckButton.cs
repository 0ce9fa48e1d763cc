using Engine;
using Halden.Cards.Decks;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Ui.Home;

/// <summary>A numbered key for one of the player's decks; that of the chosen deck is gold.</summary>
public sealed class HomeDeckButton(int number, float size = 72) : DeckButton
{
    readonly NumberKey activeState = new(number, size, Tone.Yellow), inactiveState = new(number, size, Tone.Slate);

    public override void SetState(bool isActive)
    {
        activeState.Object.Active = isActive;
        inactiveState.Object.Active = !isActive;
    }

    protected override Component Build() => Layers(inactiveState.Fill(), activeState.Fill()).Size(size, size);
}
