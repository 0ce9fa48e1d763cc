/*
 * Puts a card chosen by the script into the player's hand. The card is looked up first, so an
 * unknown id is logged and fails the step with the hand unchanged.
 */
using Engine;
using Halden.App;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

[method: DataName("ReplaceHandCard")]
public sealed class ReplaceHandCardStep(ReplaceHandCardStepData data) : BaseScenarioStep
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly GameSettings settings = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        if (cardService.GetCardSync(data.cardId) is not { } card)
        {
            EngineConsole.LogError($"Failed to replace hand card: Card '{data.cardId}' not found");
            return Result.Failed;
        }
        // Turns a slot counted from the right, from 1, into an index from the left, from 0: with a
        // handSize of 4, slot 1 gives 3 and slot 4 gives 0. The slot has to lie between 1 and
        // handSize.
        gameDeckController.ReplaceHandCard(gameService.PlayerId, settings.handSize - data.slotIndex, card);
        return Result.Success;
    }
}

public sealed class ReplaceHandCardStepData : IData
{
    [DataName("card_name")] public CardId cardId;
    /// <summary>Counted from the right, from 1.</summary>
    [DataName("slot")] public int slotIndex;
}
