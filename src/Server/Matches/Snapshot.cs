/*
 * Builds the message from which a client sets up the battlefield, with cells given as indexes
 * through the feed of the player who receives it. Fresh lists the towers as plain entities.
 * Resumed starts from the same message, but moves the towers into the saved data, adds the pawns,
 * their routes and the clocks, and then has the feeders of neutral towers announced. Both describe
 * a tower through one path, which ends in the overload for all entities.
 */
using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Server.Combat;

namespace Server.Matches;

/// <summary>The battlefield as it stands, for a client that builds it.</summary>
static class Snapshot
{
    public static OnMatchStartCommand Fresh(Battle battle, PlayerFeed feed) => new()
    {
        seed = battle.Seed,
        deck = [.. feed.Side.Hand.All.Select(card => new CardId(card))],
        entities = [.. battle.Towers.Select(tower => Describe(battle, feed, tower))],
        opponents = [.. battle.Sides.Select(side => new OpponentInfo { id = side.Player })],
        mana = feed.Side.Mana
    };

    public static OnMatchStartCommand Resumed(Battle battle, PlayerFeed feed)
    {
        var command = Fresh(battle, feed);
        // The towers go into savedMatchData instead, keyed by entity id; left here too, they would
        // be in the message twice.
        command.entities = [];
        command.savedMatchData = new()
        {
            towers = battle.Towers.ToDictionary(tower => tower.EntityId, tower => Describe(battle, feed, tower)),
            pawns = Pawns(battle).ToDictionary(pawn => pawn.EntityId, pawn => Describe(battle, feed, pawn))
        };
        command.matchTimeStamp = battle.Now;
        command.inGameTime = battle.ClockTime;
        // A route begins with the cell where the pawn is now, followed by what remains: at index
        // 40 with 41 and 42 ahead it is [40, 41, 42]. Pawns without a route get no entry.
        command.routes = [.. Pawns(battle).Where(pawn => pawn.Route != null).Select(pawn => new RouteForEntity
        {
            entityId = pawn.EntityId, route = [feed.Index(pawn.PhysicPosition), .. pawn.Route!.Rest.Select(feed.Index)]
        })];
        // By itself the client would give a neutral tower to the nearest one, which may be the other side's.
        foreach (var tower in battle.NeutralTowers.Where(tower => tower.Parent is { IsAlive: true })) battle.Energy.Announce(tower, feed);
        return command;
    }

    static IEnumerable<BattlePawn> Pawns(Battle battle) => battle.Sides.SelectMany(side => side.Pawns);

    static EntityInfo Describe(Battle battle, PlayerFeed feed, BattleTower tower)
    {
        // The shared overload always sets modules, which the two lines below rely on when they add
        // to it.
        var info = Describe(feed, tower, tower.Anchor, tower.ParentId);
        if (tower.Stats.ManaSource is { } source) info.modules!.mana = new() { manaValue = tower.ManaGiven, maxAmount = source.MaxAmount };
        if (tower.Stats.Spawner != null && tower.IsActive) info.modules!.pawnSpawn = new() { lastCheckTime = battle.Now, nextSpawn = tower.NextSpawn };
        return info;
    }

    static EntityInfo Describe(Battle battle, PlayerFeed feed, BattlePawn pawn) => Describe(feed, pawn, pawn.Cell, pawn.Spawner?.EntityId ?? default);

    /// <summary>
    /// An entity without an owner gets faction 0. One with no maximum health has no victim module,
    /// and a target that has died is not sent.
    /// </summary>
    static EntityInfo Describe(PlayerFeed feed, BattleEntity entity, MapCell anchor, EntityId parent) => new()
    {
        factionIndex = entity.Owner?.Faction ?? 0,
        entityId = entity.EntityId,
        parentId = parent,
        sourceId = new(entity.Stats.Id),
        level = entity.Stats.Level,
        health = entity.Health,
        isActive = entity.IsActive,
        isAlive = true,
        anchor = feed.Anchor(anchor, entity.Stats.Size),
        subanchor = feed.Index(entity.PhysicPosition),
        modules = new()
        {
            victim = entity.Stats.MaxHealth > 0 ? new() { health = entity.Health } : null,
            attack = entity.ShownTarget is { IsAlive: true } target ? new() { target = new() { targetId = target.EntityId } } : null
        }
    };
}
