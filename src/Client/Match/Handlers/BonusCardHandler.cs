/*
 * Hands the local player's deck controller the bonus card that the server names, along with the
 * entity it came from. A card id that the card service can't resolve is logged, and no bonus card
 * is set.
 */
using Engine;
using Halden.Data.Cards;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class BonusCardHandler : BaseHandler<OnBonusCardCommand>
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;

    protected override void OnCommandReceived(OnBonusCardCommand command)
    {
        if (cardService.GetCardSync(command.cardId) is { } card) gameDeckController.SetBonusCard(gameService.PlayerId, card, command.sourceEntityId);
        else EngineConsole.LogError($"Card '{command.cardId}' not found");
    }
}
