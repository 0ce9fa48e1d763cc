/*
 * Puts the pawns and towers that the server creates on the battlefield. IsPawn picks the path:
 * each looks up its model by the source id and hands it to its own factory with the server's
 * entity id, so that later commands can find the entity. The mana comes last, whatever became of
 * the spawn.
 */
using Engine;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data.Cards;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Handlers;

public sealed class CreateEntityHandler : BaseHandler<OnEntityCreatedCommand>
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly ManaController manaController = null!;
    [ZInject] readonly NetworkEventsStorage networkEventsStorage = null!;
    [ZInject] readonly PawnFactory pawnFactory = null!;
    [ZInject] readonly TowerFactory towerFactory = null!;

    /// <summary>The player's mana is updated even if the client can't show the new tower or unit.</summary>
    protected override void OnCommandReceived(OnEntityCreatedCommand command)
    {
        if (command.entityId == default) EngineConsole.LogError($"Invalid entity id: {command.entityId}");
        else if (command.IsPawn) Loop.Current.Try(CreatePawn, command);
        else Loop.Current.Try(CreateTower, command);
        // A negative amount means that the command carries none; 0 is a real amount and is set.
        if (command.CurrentMana >= 0) manaController.SetManaAmount(command.playerId, command.CurrentMana);
    }

    void CreatePawn(OnEntityCreatedCommand command)
    {
        if (cardService.FindPawn(command.sourceId) is not { } pawn)
        {
            EngineConsole.LogError($"Source id '{command.sourceId}' not found (pawn)");
            return;
        }
        // The spawn runs on by itself with its activation delay; the handler does not wait for it.
        pawnFactory.SpawnLocal(
            new(pawn, command.entityId, command.PhysicPosition, command.playerId)
            {
                ParentId = command.parentId,
                Level = command.level,
            },
            command.ActivationDelay).Forget();
        // Stored under the parent's id, so that the spawner's effect can ask where its unit
        // stands. A pawn without a model has returned above and leaves no entry.
        networkEventsStorage.AddSpawnEvent(command);
    }

    /// <summary>The tower is not active until a later command of the server activates it.</summary>
    void CreateTower(OnEntityCreatedCommand command)
    {
        if (cardService.GetCardSync(command.sourceId) is not TowerModel tower)
        {
            EngineConsole.LogError($"Source id '{command.sourceId}' not found");
            return;
        }
        towerFactory.SpawnLocal(
            new(tower, command.Position, command.playerId)
            {
                EntityId = command.entityId,
                ParentId = command.parentId,
                Level = command.level,
            },
            command.IsRandom ? FindRandomModel(command.RandomSourceId) : null);
    }

    /// <summary>
    /// Null if the card is missing or is no tower. The real tower is spawned all the same, just
    /// without a random model.
    /// </summary>
    TowerModel? FindRandomModel(CardId cardId)
    {
        var model = cardService.GetCardSync(cardId) as TowerModel;
        if (model == null) EngineConsole.LogError($"Random tower model not found: {cardId}");
        return model;
    }
}
