using Engine;
using Halden.Combat.Entities;
using Halden.Match.Hand;
using Halden.Match.Hud;
using Halden.Ui.Kit;
using static Halden.Ui.Kit.Pieces;

namespace Halden.Match.Battle;

/// <summary>The window of every match but those of the survival mode.</summary>
[Template("game")]
public sealed class DefaultGameView : GameView
{
    readonly GameCardsViewController cards = new();
    readonly ScoreFlagsView playerFlags = new(FactionEnum.Player), enemyFlags = new(FactionEnum.Enemy);

    protected override Component Build() =>
        Layers(
            playerFlags.Pin(.5f, 1, -217, -76),
            enemyFlags.Pin(.5f, 1, 217, -76),
            new GameTimerLabel().Pin(.5f, 1, 0, -76),
            Layers(
                new ManaProgressBar().Pin(0, 1, 579, -56),
                Small("game_next_card", Colors.Sentence, 28).Pin(0, 1, 134, -156),
                cards.NextCard.Pin(0, 1, 134, -261),
                cards.Pin(0, 1, 652, -224))
            .On(FieldPlate(42)).Size(1140, 420).Pin(.5f, 0, 0, 154))
        .OnStage();
}
