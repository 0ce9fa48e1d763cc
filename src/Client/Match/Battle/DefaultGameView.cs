using Engine;
using Halden.Match.Hand;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>The window of every match but those of the survival mode.</summary>
[Template("game")]
public sealed class DefaultGameView : GameView
{
    readonly GameCardsViewController cards = new();

    protected override Component Build() =>
        Layers(
            Layers(
                Small("Next", Colors.Sentence, 28).Pin(0, 1, 134, -156),
                cards.NextCard.Pin(0, 1, 134, -261),
                cards.Pin(0, 1, 652, -224))
            .On(FieldPlate(42)).Size(1140, 420).Pin(.5f, 0, 0, 154))
        .OnStage();
}
