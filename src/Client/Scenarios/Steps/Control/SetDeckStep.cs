/*
 * Passes the script's card ids to the deck controller for the local player and succeeds at once.
 * The end of the step does not bring the former deck back.
 */
using Engine;
using Halden.Common;
using Halden.Match;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

/// <summary>Deals the player's hand and pile anew.</summary>
[method: DataName("SetDeck")]
public sealed class SetDeckStep(SetDeckStepData data) : BaseScenarioStep
{
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;

    protected override async Task<Result> Run(CancellationToken token)
    {
        gameDeckController.SetPlayerDeck(gameService.PlayerId, data.cardIds);
        return Result.Success;
    }
}

public sealed class SetDeckStepData : IData
{
    /// <summary>
    /// One list for hand and pile together; SetPlayerDeck gets it in the script's order.
    /// </summary>
    [DataName("deck")] public CardId[] cardIds = [];
}
