/*
 * Turns the server's start command into entities on the map. Load fills the faction table, then
 * creates towers, and for a saved match also pawns, before it restores their health, targets,
 * routes, mana and visible cells. Activate is a separate, later step that sets the created
 * entities going, so it relies on Load having finished. Lookups go through EntityService by the
 * ids that the server sent.
 */
using Engine;
using Halden.Combat.Energy;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;
using Halden.Data;
using Halden.Data.Cards;
using Halden.Match.Commands;
using Quillfen.Stratum.Logging;

namespace Halden.Match.States;

/// <summary>Builds the battlefield that the server describes when a match begins or goes on.</summary>
public sealed class BattlefieldLoader
{
    [ZInject] readonly CardService cardService = null!;
    [ZInject] readonly EntityController entityController = null!;
    [ZInject] readonly EntityService entityService = null!;
    [ZInject] readonly GameService gameService = null!;
    [ZInject] readonly ManaController manaController = null!;
    [ZInject] readonly MapController mapController = null!;
    [ZInject] readonly PawnFactory pawnFactory = null!;

    /// <summary>
    /// Indexed by the server's faction index: 0 is noPlayer and the opponents follow in the order
    /// sent, so two opponents give the valid indexes 0 to 2. Load must fill it before any entity is
    /// created.
    /// </summary>
    PlayerId[] players = [];

    public async Task Load(OnMatchStartCommand start)
    {
        players = [Constants.noPlayer, .. start.opponents.Select(player => player.id)];
        if (start.savedMatchData is not { } saved)
        {
            await CreateTowers(start.entities);
            return;
        }
        await CreateTowers(saved.towers.Values);
        foreach (var pawn in saved.pawns.Values.Where(info => info.isAlive)) CreatePawn(pawn);
        // Runs only after all towers and living pawns exist, because an attack target may be an
        // entity from either list.
        foreach (var info in saved.towers.Values.Concat(saved.pawns.Values)) Restore(info, start.matchTimeStamp);
        foreach (var route in start.routes) Restore(route);
        manaController.SetManaAmount(gameService.PlayerId, start.mana);
        foreach (var cell in saved.UnFoggedCells.Where(mapController.IsValidPosition)) mapController.SetVisibleTile(cell);
    }

    /// <summary>Called when all players are ready. In a resumed match, unfinished towers go on being built.</summary>
    public void Activate(SavedMatchData? saved)
    {
        EngineConsole.Log("Activate entities...");
        // Without saved data this loop is empty and the next one activates every valid entity.
        // With saved data, towers are activated here only if the server marks them active, and the
        // next loop adds just the pawns.
        foreach (var info in saved?.towers.Values.Where(info => info.isActive) ?? [])
        {
            var tower = entityService.Find(info.entityId, "Failed to activate entity: Entity");
            if (tower is { IsValid: true, IsActive: false }) tower.Activate();
        }
        foreach (var entity in entityService.GetEntities(onlyValids: true))
            if (!entity.IsActive && (saved == null || entity is IPawn)) entity.Activate();
        EngineConsole.Log("Entities activated");
    }

    /// <summary>Each entity comes after its parent. Entities whose parents form a circle are left out.</summary>
    public static IEnumerable<EntityInfo> SortByParents(IEnumerable<EntityInfo> infos) =>
        Parents.First(infos, static info => info.entityId, static info => info.parentId);

    async Task CreateTowers(IEnumerable<EntityInfo> infos)
    {
        foreach (var info in SortByParents(infos))
        {
            var model = cardService.GetTower(info.sourceId);
            // A tower that can't be a victim is always valid. One that can needs to be alive or
            // have health left: not alive with health 0 is created as invalid.
            bool isValid = !model.HasModule<IVictim>() || info.isAlive || info.health > 0;
            // Only a valid newcomer clears its cell, and does so before it is created. An invalid
            // one leaves the present entity alone.
            if (isValid && mapController.GetEntity(info.Cell) is { IsValid: true } other)
            {
                EngineConsole.LogError($"Already entity {other} {info.Cell} must be invalid");
                entityService.DestroyEntity(other, null, noEnergy: false);
            }
            EngineConsole.Log($"Entity {info.entityId} {info.Cell} not found. Create (is valid {isValid})...");
            await entityController.CreateEntity(new(model, info.Cell, PlayerOf(info.factionIndex))
            {
                EntityId = info.entityId,
                ParentId = info.parentId,
                Level = info.level,
                IsNexus = model.Tag == CardTag.Nexus,
                IsValid = isValid,
            });
        }
    }

    void CreatePawn(EntityInfo info) =>
        pawnFactory.SpawnLocal(new(cardService.GetPawn(info.sourceId), info.entityId, info.PhysicsCell, PlayerOf(info.factionIndex))
        {
            ParentId = info.parentId,
            Level = info.level,
            Wave = 0,
        });

    void Restore(EntityInfo info, double now)
    {
        if (info.ManaInfo is { } mana)
        {
            // If the entity or its mana module is missing, the rest of this entry is skipped too.
            if (entityService.Find(info.entityId)?.GetModule<ManaModule>("an mana module") is not { } source) return;
            source.SetRemain(mana.ManaAmount);
        }
        // Mana is set above this check, so it is restored even for an entry that isn't alive.
        if (!info.isAlive || entityService.Find(info.entityId) is not { } entity) return;
        if (entity.GetModuleComponent<IVictim>() is { } victim)
        {
            // A maximum of 0 keeps the one the entity was created with. Health is written last, so
            // the saved value stands.
            if (info.maxHealth > 0) victim.ChangeMaxHealth(info.maxHealth);
            victim.Health = info.health;
        }
        entity.PlayerId = PlayerOf(info.factionIndex);
        if (info.AttackTargetId != default && !RestoreTarget(entity, info.AttackTargetId)) return;
        // The next spawn is a point in match time, turned here into a remaining wait: 130 with now
        // at 125.5 gives 4.5, and a moment already past gives 0.
        if (info.PawnInfo is { nextSpawn: not 0 } spawner)
            entity.GetModule<SpawnModule>("a spawner")?.LoadPve((float)Math.Max(0, spawner.nextSpawn - now));
    }

    /// <summary>
    /// All three lookups must succeed before the target is set. On false, the caller leaves out the
    /// spawn timer as well.
    /// </summary>
    bool RestoreTarget(IEntity entity, EntityId targetId)
    {
        if (entityService.Find(targetId) is not { } target
            || entity.GetModule<IAttacker>("an attacker") is not { } attacker
            || target.GetModule<IVictim>("a victim") is not { } victim) return false;
        attacker.SetTarget(victim);
        return true;
    }

    void Restore(RouteForEntity info)
    {
        var entity = entityService.Find(info.entityId, "[UpdateRoutes] Entity");
        if (entity?.GetModule<IMovable>("movable") is not { } mover) return;
        var path = info.GetPath();
        if (path.IsValid) mover.SetPath(path);
        else EngineConsole.LogError($"path for entity {info.entityId} isn't valid");
    }

    PlayerId PlayerOf(int faction) =>
        (uint)faction < players.Length ? players[faction] : throw new ArgumentOutOfRangeException(nameof(faction), faction, null);
}
