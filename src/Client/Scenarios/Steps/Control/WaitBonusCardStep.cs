/*
 * Holds the script until the player of this client has a bonus card.
 */
using Engine;
using Halden.Data;
using Halden.Match;
using Quillfen.Stratum.Data;
using static Halden.Scenarios.Steps.IScenarioStep;

namespace Halden.Scenarios.Steps.Control;

public sealed class WaitBonusCardStep : BaseScenarioStep
{
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;

    [DataName("WaitBonusCard")]
    public WaitBonusCardStep(EmptyData _) { }

    protected override async Task<Result> Run(CancellationToken token)
    {
        // This checks a state, not an event, so a card that is there already counts. The player's
        // id is read anew at each check.
        await Wait.Until(() => gameDeckController.GetBonusCard(gameService.PlayerId) != null, token);
        return Result.Success;
    }
}
