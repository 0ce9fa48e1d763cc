using Halden.Combat.Maps;
using Halden.Common;
using Newtonsoft.Json.Linq;
using Quillfen.Stratum.Data;

namespace Halden.Match.Commands;

/// <summary>One tower or unit of a match that begins or is resumed.</summary>
public sealed class EntityInfo : IData, ICustomData
{
    /// <summary>0 for nobody's, 1 and 2 for the players in their order.</summary>
    [DataName("faction")] public int factionIndex;
    [DataName("uid")] public EntityId entityId;
    [DataName("parent")] public EntityId parentId;
    [DataName("id")] public CardId sourceId;
    [DataName("level")] public int level;
    [DataName("health")] public float health;
    /// <summary>0 leaves the definition's.</summary>
    [DataName("max_health")] public float maxHealth;
    [DataName("is_active")] public bool isActive;
    [DataName("is_alive")] public bool isAlive;
    [DataName("modules")] public ModuleInfo? modules;
    /// <summary>Index of the map cell.</summary>
    [DataName("anchor")] public int anchor;
    /// <summary>Index of the physics cell.</summary>
    [DataName("subanchor")] public int subanchor;

    public PawnInfo? PawnInfo => modules?.pawnSpawn;
    public ManaInfo? ManaInfo => modules?.mana;
    public RouteInfo? NodeInfo => modules?.attack?.route;
    public EntityId AttackTargetId => modules?.attack?.target?.targetId ?? default;
    public MapCell Cell => Map.GetPosition(anchor);
    public PhysicsCell PhysicsCell => Map.PhysicsGetPosition(subanchor);

    public void Parse(DataParser parser, JToken token)
    {
        if (modules?.victim is { } victim) health = victim.health;
        else isAlive = health > 0;
    }
}

/// <summary>The state of those modules that have one.</summary>
public sealed class ModuleInfo : IData
{
    [DataName("pawn_spawn")] public PawnInfo? pawnSpawn;
    [DataName("mana")] public ManaInfo? mana;
    [DataName("victim")] public VictimInfo? victim;
    [DataName("attack")] public AttackInfo? attack;
}

public sealed class PawnInfo : IData
{
    [DataName("last_check_time")] public double lastCheckTime;
    /// <summary>On the clock of the match; 0 for none.</summary>
    [DataName("next_spawn")] public double nextSpawn;
}

public sealed class ManaInfo : IData
{
    /// <summary>What the source has given.</summary>
    [DataName("mana_value")] public int manaValue;
    [DataName("max_amount")] public int maxAmount;

    public int ManaAmount => maxAmount - manaValue;
}

public sealed class VictimInfo : IData
{
    [DataName("health")] public float health;
}

public sealed class AttackInfo : IData
{
    [DataName("attack_target")] public AttackTargetInfo? target;
    [DataName("route")] public RouteInfo? route;
}

/// <summary>The way of an attacker. Units take theirs from <see cref="OnMatchStartCommand.routes"/>.</summary>
public sealed class RouteInfo : IData
{
    [DataName("cur_node")] public int currentNode;
    /// <summary>Each node begins with the index of its physics cell.</summary>
    [DataName("nodes")] public int[][] nodes = [];
}

public sealed class AttackTargetInfo : IData
{
    [DataName("target_uid")] public EntityId targetId;
}
