using Halden.Combat.Maps;
using Halden.Common;
using Halden.Match.Commands;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;
using Server.Combat;
using Server.Host;

namespace Server.Matches;

/// <summary>The battlefield as it stands, for a client that builds it.</summary>
static class Snapshot
{
    static readonly DataParser Parser = new();

    public static void Send(Client client, Battle battle, PlayerFeed view, bool isResumed)
    {
        var args = Parser.SerializeToJObject(isResumed ? Resumed(battle, view) : Fresh(battle, view));
        RemoveEmpty(args);
        client.Send("xclient.match.start", args);
    }

    static OnMatchStartCommand Fresh(Battle battle, PlayerFeed view) => new()
    {
        seed = battle.Seed,
        deck = [.. view.Side.Hand.All.Select(card => new CardId(card))],
        entities = [.. battle.Towers.Select(tower => Describe(battle, view, tower))],
        opponents = [.. battle.Sides.Select(side => new OpponentInfo { id = side.Player })],
        mana = view.Side.Mana
    };

    static OnMatchStartCommand Resumed(Battle battle, PlayerFeed view)
    {
        var command = Fresh(battle, view);
        command.entities = [];
        command.savedMatchData = new()
        {
            towers = battle.Towers.ToDictionary(tower => tower.EntityId, tower => Describe(battle, view, tower)),
            pawns = Units(battle).ToDictionary(unit => unit.EntityId, unit => Describe(battle, view, unit))
        };
        command.matchTimeStamp = battle.Now;
        command.inGameTime = battle.PlayTime;
        command.routes = [.. Units(battle).Where(unit => unit.Route != null).Select(unit => new RouteForEntity
        {
            entityId = unit.EntityId, route = [view.Index(unit.PhysicPosition), .. unit.Route!.Rest.Select(view.Index)]
        })];
        return command;
    }

    static IEnumerable<BattlePawn> Units(Battle battle) => battle.Sides.SelectMany(side => side.Units);

    static EntityInfo Describe(Battle battle, PlayerFeed view, BattleTower tower)
    {
        var info = Describe(view, tower, tower.Anchor, tower.ParentId);
        if (tower.Kind.Source is { } source) info.modules!.mana = new() { manaValue = tower.ManaGiven, maxAmount = source.MaxAmount };
        if (tower.Kind.Spawner != null && tower.IsActive) info.modules!.pawnSpawn = new() { lastCheckTime = battle.Now, nextSpawn = tower.NextSpawn };
        return info;
    }

    static EntityInfo Describe(Battle battle, PlayerFeed view, BattlePawn unit) => Describe(view, unit, unit.Cell, unit.Sender?.EntityId ?? default);

    static EntityInfo Describe(PlayerFeed view, BattleEntity piece, MapCell anchor, EntityId parent) => new()
    {
        factionIndex = piece.Owner?.Faction ?? 0,
        entityId = piece.EntityId,
        parentId = parent,
        sourceId = new(piece.Kind.Id),
        level = piece.Kind.Level,
        health = piece.Health,
        isActive = piece.IsActive,
        isAlive = true,
        anchor = view.Anchor(anchor, piece.Kind.Size),
        subanchor = view.Index(piece.PhysicPosition),
        modules = new()
        {
            victim = piece.Kind.MaxHealth > 0 ? new() { health = piece.Health } : null,
            attack = piece.ShownTarget is { IsAlive: true } target ? new() { target = new() { targetId = target.EntityId } } : null
        }
    };

    /// <summary>To the client a module that is there has a state, and a saved match means that it goes on.</summary>
    static void RemoveEmpty(JObject args)
    {
        foreach (var property in args.Properties().ToArray())
            if (property.Value is JObject inner)
            {
                RemoveEmpty(inner);
                if (!inner.HasValues && property.Name is not ("towers" or "pawns")) property.Remove();
            }
            else if (property.Value is JArray items)
                foreach (var item in items.OfType<JObject>()) RemoveEmpty(item);
    }
}
