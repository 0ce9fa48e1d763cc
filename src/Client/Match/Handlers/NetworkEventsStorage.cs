using System.Diagnostics.CodeAnalysis;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Common;
using Halden.Match.Commands;

namespace Halden.Match.Handlers;

/// <summary>Keeps the server's messages of new units and heals until the effects that show them ask for them.</summary>
public sealed class NetworkEventsStorage
{
    // The newest unit of each spawner.
    readonly Dictionary<EntityId, OnEntityCreatedCommand> spawns = [];
    readonly List<OnHealTaken> heals = [];

    public void AddSpawnEvent(OnEntityCreatedCommand command) => spawns[command.parentId] = command;
    public bool IsWasSpawned(EntityId spawnerId) => spawns.ContainsKey(spawnerId);

    /// <summary>Where the spawner's newest unit stands; (0, 0) when there is none.</summary>
    public PhysicsCell PopSpawnPhysicCell(EntityId spawnerId) => spawns.Remove(spawnerId, out var command) ? command.PhysicPosition : default;

    public void AddHealEvent(OnHealTaken heal) => heals.Add(heal);

    /// <summary>The oldest heal that this entity gave.</summary>
    public bool PopHeal(EntityId sourceId, [NotNullWhen(true)] out OnHealTaken? heal)
    {
        foreach (var known in heals)
            if (known.Source?.EntityId == sourceId)
            {
                heal = known;
                return heals.Remove(known);
            }
        heal = null;
        return false;
    }
}
