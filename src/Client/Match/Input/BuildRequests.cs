/*
 * Decides whether a card may be played and has its tower or spell spawned. Build checks the state
 * of the game, the custom validator, the ground, the mana and the deck lock, in that order, then
 * calls Spawn. Refusals over ground or mana pass through Refuse, which tells the player and
 * usually the server; the others stay on the client. The lock in gameDeckController is held while
 * the spawn is awaited, which keeps a second request out.
 */
using System.Numerics;
using Engine;
using Halden.App;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Bubbles;
using Halden.Match.Commands;
using Halden.Net;
using Halden.Services.Audio;
using Halden.Ui.Hint;
using Quillfen.Stratum.Logging;

namespace Halden.Match.Input;

/// <summary>Asks the server for a tower or a spell, after the client's own checks. One request runs at a time.</summary>
public sealed class BuildRequests
{
    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EnergyController energyController = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameDeckController gameDeckController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly HintPresenter hintPresenter = null!;
    [ZInject] readonly ManaController manaController = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly QvCommandServer commandServer = null!;
    [ZInject] readonly SpellFactory spellFactory = null!;
    [ZInject] readonly TowerFactory towerFactory = null!;

    bool IsTraining => gameService.GameMode == GameModeEnum.Training;

    /// <summary>Returns whether the tower or spell came into being. When the client itself refuses, a hint mostly says why.</summary>
    public async Task<bool> Build(CardId cardId, PlayerId playerId, Vector2 worldPos, bool isFree, bool isBonusCard)
    {
        if (!gameService.IsValidGame && !IsTraining) return false;
        if (gameController.IsGivenUp) return false;
        var card = cardService.GetCardSync(cardId)!;
        var cell = Map.WorldToCell(worldPos);
        // Without a validator the call yields null, which is not equal to false, so only an
        // explicit false rejects the card.
        if (gameController.GetInputValidator()?.Invoke(playerId, card, cell) == false)
        {
            EngineConsole.Log("Custom validator reject");
            audioController.PlaySound(AudioConstant.cardRefused);
            return false;
        }
        if (FindRefusal(card, playerId, worldPos) is { } refusal) return await Refuse(refusal, cardId, cell);
        // Mana equal to the cost is enough. A shortage in a training makes the card free instead
        // of refusing it, and Spawn and the cost bubble below both follow the changed flag.
        if (!isFree && manaController.GetManaAmount(playerId) < card.RequiredMana)
        {
            if (!IsTraining) return await Refuse(new("No mana", "hint_game_no_mana", "no_mana"), cardId, cell);
            EngineConsole.Log("No mana, but it's a training mode");
            isFree = true;
        }
        if (gameDeckController.IsLocked)
        {
            EngineConsole.LogWarning("Failed to build a tower: Locked");
            ShowRefusal("hint_game_deck_locked");
            return false;
        }
        // Nothing is awaited between the test of the lock and this line, so no other request can
        // slip in between on the same thread.
        gameDeckController.IsLocked = true;
        audioController.PlaySound(AudioConstant.cardPut);
        // The lock must be released even when the spawn throws, or later requests would be refused
        // as locked.
        try
        {
            gameDeckController.DeselectSlot(playerId);
            var entity = await Spawn(card, playerId, cell, isFree, isBonusCard);
            if (entity != null && !isFree && gameService.CurrentGame is { HasMana: true }) ShowCost(entity, card.RequiredMana);
            return entity != null;
        }
        finally
        {
            gameDeckController.IsLocked = false;
        }
    }

    /// <summary>Tells the player why his card was not played.</summary>
    public void ShowRefusal(string key)
    {
        audioController.PlaySound(AudioConstant.cardRefused);
        hintPresenter.Say(key, HintTypeEnum.Bad);
    }

    void ShowCost(IEntity entity, int mana)
    {
        // The bubble is not awaited, so Build reports its result without waiting for it. The
        // ground's second coordinate becomes Z in the world.
        var place = entity.GetLastPosition(); // A spell that acts at once has ended by now.
        bubbleFactory.CreateResourceChangeEffect(entity, new(place.X, 0, place.Y), -mana, ChangeResourceEnum.Mana).Forget();
    }

    /// <summary>A spell may fall anywhere on the map; a tower needs free ground of its player under all of it.</summary>
    Refusal? FindRefusal(ICard card, PlayerId playerId, Vector2 worldPos)
    {
        // The cell under the point is checked first, then the cells that the card covers. The
        // query is lazy and stops at the first refusal, so the player reads one reason even if
        // several cells are blocked.
        var cell = Map.WorldToCell(worldPos);
        if (!mapController.IsValidPosition(cell)) return new($"Invalid position {worldPos} (cell {cell})", "hint_game_invalid_position", "no_build_area");
        return Helper.GetPositionsFromSize(cell, card.GetBuildSize()).Select(part => FindRefusal(part, playerId)).FirstOrDefault(refusal => refusal != null);
    }

    /// <summary>
    /// The order matters: the map is asked about entities, obstacles and build areas only for a
    /// valid position, and the first match gives the hint. Null means that the cell is free for
    /// this player.
    /// </summary>
    Refusal? FindRefusal(MapCell cell, PlayerId playerId) =>
        !mapController.IsValidPosition(cell) ? new($"Invalid position {cell}", "hint_game_invalid_position", "no_build_area")
        : mapController.HasEntity(cell) ? new($"Already entity in {cell}", "hint_game_already_entity", "obstacle") // IsObstacle is true for it too.
        : mapController.IsObstacle(cell) ? new($"Obstacle in {cell}", "hint_game_obstacle", "obstacle")
        : !mapController.IsBuildArea(playerId, cell) ? new("Isn't build area", "hint_game_invalid_build_area", "no_build_area")
        : null;

    /// <summary>
    /// Returns false in each case, so Build can pass the result straight on. The sound and the hint
    /// come before the awaited command, so the player does not wait for the network. While a
    /// training is being prepared, nothing is sent.
    /// </summary>
    async Task<bool> Refuse(Refusal refusal, CardId cardId, MapCell cell)
    {
        EngineConsole.Log(refusal.Log);
        ShowRefusal(refusal.Hint);
        if (gameService.IsPreparingTraining) return false;
        var failure = new FailedUseCardCommand { reason = refusal.Reason, cardId = $"{cardId}", tile = Map.GetIndex(cell) };
        await commandServer.SendCommandAndForget(failure, entityService.Life);
        return false;
    }

    /// <summary>
    /// Null means that nothing was built, and Build turns it into false. The cases without a known
    /// card type or a reachable node are logged but give the player no hint.
    /// </summary>
    async Task<IEntity?> Spawn(ICard card, PlayerId playerId, MapCell cell, bool isFree, bool isBonusCard)
    {
        if (card is SpellModel spell) return await spellFactory.Spawn(spell, cell, playerId);
        if (card is not TowerModel model)
        {
            EngineConsole.LogError($"Unknown card type {card.GetType().Name}");
            return null;
        }
        // A tower needs a parent node that reaches its cell. With several in reach one is picked
        // at random, so the same cell can get different parents.
        if (energyController.FindConnectNodes(Map.CellToWorld2D(cell), playerId).RandomValue().Node is not { } parent)
        {
            EngineConsole.LogError("Failed to build a tower: No reachable nodes");
            return null;
        }
        var tower = await towerFactory.Spawn(new(model, cell, playerId) { ParentId = parent.EntityId, Level = TowerFactory.OwnLevel }, isFree, isBonusCard);
        // Applies to a training without a valid game, where a tower that arrives inactive is
        // activated here. A null tower fails the pattern and is returned as it is.
        if (tower is { IsActive: false } && IsTraining && !gameService.IsValidGame) tower.Activate();
        return tower;
    }

    /// <param name="Hint">The key of what the player reads.</param>
    /// <param name="Reason">For the server.</param>
    sealed record Refusal(string Log, string Hint, string Reason);
}
