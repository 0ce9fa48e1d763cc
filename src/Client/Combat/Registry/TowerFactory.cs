/*
 * Turns a set of tower parameters into a live tower, either at once or by way of the server. Spawn
 * picks the path: parameters that already carry an id, or a match that is not running, go straight
 * to SpawnLocal, and everything else becomes a command from MakeRequest that Wait hands to the
 * entity controller. SpawnLocal resolves random cards, sets the tower up, registers it and starts
 * its effects. The class keeps no state of its own between calls.
 */
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Data.Inventory;
using Halden.Match;
using Halden.Match.Bubbles;
using Halden.Match.Commands;
using Halden.Services.Audio;
using Quillfen.Stratum.Data;
using Quillfen.Stratum.Logging;

namespace Halden.Combat.Registry;

/// <summary>Builds towers: by itself what the server has decided, through the server what a player asks for.</summary>
public sealed class TowerFactory(Scope container)
{
    /// <summary>Stands for the local player's level of the card.</summary>
    public const int OwnLevel = -1;

    [ZInject] readonly AudioController audioController = null!;
    [ZInject] readonly BubbleFactory bubbleFactory = null!;
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EntityController entityController = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameController gameController = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ManaController manaController = null!;
    [ZInject] readonly UserCardsController userCardsController = null!;

    /// <summary>While the match runs a tower without an id is built by the server; none when it refuses.</summary>
    public async Task<ITower?> Spawn(TowerParameters par, bool isFree = false, bool isBonusCard = false)
    {
        // Must be read before the next line fills in an id, since afterwards a request could not
        // be told from a tower that came with one.
        bool isLocal = par.EntityId != default || !gameController.IsGameRunning;
        if (par.EntityId == default) par = par with { EntityId = entityService.NextEntityId(par.Model.Id, par.Cell, par.PlayerId) };
        // The level comes from the local player's cards whatever PlayerId says, so pass a real
        // level for anyone else's tower.
        if (par.Level == OwnLevel) par = par with { Level = userCardsController.GetCardLevel(par.Model.Id) };
        if (isLocal)
        {
            if (!isFree) TakeMana(par.PlayerId);
            return SpawnLocal(par);
        }
        var tower = await Wait(par.EntityId, par.PlayerId, MakeRequest(par, isFree, isBonusCard)) as ITower;
        // The sound waits for the tower, so a refused request stays silent.
        if (tower != null && !isFree) TakeMana(par.PlayerId);
        return tower;
    }

    /// <summary>Sends the request and waits for its tower. None when the server refuses, or when the wait is withdrawn.</summary>
    /// <param name="entityId">The id that the tower is expected to get.</param>
    public async Task<IEntity?> Wait(EntityId entityId, PlayerId playerId, IData request)
    {
        // The id only serves the log; the tower is matched by player and request.
        var (isCommitted, tower) = await entityController.RequestTower(playerId, request);
        if (!isCommitted) EngineConsole.LogWarning("Failed to spawn tower: Transaction failed");
        else if (tower == null) EngineConsole.LogError($"Failed to spawn tower {entityId}");
        return tower;
    }

    /// <param name="randomModel">The card that the tower was drawn from.</param>
    public ITower SpawnLocal(TowerParameters par, TowerModel? randomModel = null, bool isActive = false)
    {
        EngineConsole.Log($"Spawn tower {par.EntityId} ({par.Model}) at {string.Join(", ", par.Positions)}");
        // A random card is swapped for the drawn one here, while id, cells and level stay.
        // randomModel keeps the card drawn from, because its module plays the effect below.
        if (par.Model.GetModule<RandomTowerModule>() is { } draw)
        {
            randomModel = par.Model;
            par = par with { Model = cardService.GetTower(draw.GetRandomCard()) };
        }
        if (randomModel != null) EngineConsole.Log($"Tower {par.EntityId} is a random tower: {par.Model.Id}");
        if (par.IsValid) entityService.CheckFree(par.EntityId, par.Positions);

        // The order matters: the tower is filled before Init, and activated if asked before
        // AddEntity makes it known to others.
        var tower = new Tower(par);
        container.Fill(tower);
        tower.Init();
        if (isActive) tower.Activate();
        entityService.AddEntity(tower);
        randomModel?.GetModule<RandomTowerModule>()?.SpawnEffect(tower, entityService.Life).Forget();
        // A derelict gets its own bubble in PvE only; in other modes it gets the common one if it
        // has an IVictim component.
        if (gameService.GameMode == GameModeEnum.PvE && tower.IsType(EntityTypeEnum.Derelict)) bubbleFactory.CreateDelerict(tower).Forget();
        else if (tower.HasModuleComponent<IVictim>()) bubbleFactory.Create(tower).Forget();
        return tower;
    }

    BuildTowerCommand MakeRequest(TowerParameters par, bool isFree, bool isBonusCard)
    {
        bool isOwn = par.PlayerId == gameService.PlayerId;
        // Only training lets the client ask for another player's tower. Called from Spawn, the
        // exception surfaces when its task is awaited.
        if (!isOwn && gameService.GameMode != GameModeEnum.Training)
            throw new InvalidOperationException("You can't spawn an enemy tower! It's doing the server!");
        string? random = par.Model.HasModule<RandomTowerModule>() ? par.Model.Id.Value : null;
        // A card of 4 mana with 7 in hand sends delta 4 and currentMana 7; when free, delta is 0
        // and currentMana still 7.
        int price = isFree ? 0 : par.Model.RequiredMana, mana = manaController.GetManaAmount(par.PlayerId);
        BuildTowerCommand request = isOwn
            ? new CreateEntityCommand { payload = new() { random = random, delta = price, currentMana = mana, useBonusCard = isBonusCard } }
            : new CreateEnemyEntityCommand { payload = new() { random = random, delta = price, currentMana = mana } };
        request.position = Map.GetIndex(par.Cell);
        request.sourceId = par.Model.Id;
        request.parentId = par.ParentId;
        request.type = "tower";
        return request;
    }

    /// <summary>Only plays the sound: the amount of mana follows the server's message.</summary>
    public void TakeMana(PlayerId playerId)
    {
        // Towers of other players make no sound here.
        if (playerId == gameService.PlayerId) audioController.PlaySound(AudioConstant.towerBuildKey);
    }
}
