using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Modules;
using Halden.Combat.Registry;
using Halden.Common;

namespace Server.Combat;

/// <summary>A tower or pawn on the field.</summary>
abstract class BattleEntity(EntityId id, EntityStats stats, Side? owner) : IBody
{
    public EntityId EntityId { get; } = id;
    public EntityStats Stats { get; } = stats;
    /// <summary>None for a neutral tower.</summary>
    public Side? Owner { get; protected set; } = owner;
    public PlayerId PlayerId => Owner?.Player ?? Constants.noPlayer;

    /// <summary>On the ground, in map cells.</summary>
    public Vector2 Position { get; protected set; }
    public PhysicsCell PhysicPosition { get; protected set; }
    public float PhysicsRadius => Stats.Radius;

    public float Health { get; set; } = stats.MaxHealth;
    public bool IsAlive { get; set; } = true;
    public bool IsActive { get; set; }
    /// <summary>Who killed it.</summary>
    public BattleEntity? Destroyer { get; set; }

    public BattleEntity? Target { get; set; }
    /// <summary>The target that clients know of: they do not hear when it is given up.</summary>
    public BattleEntity? ShownTarget { get; set; }
    public double NextTargetSearch { get; set; }
    public double NextAttack { get; set; }

    public double FrozenUntil { get; set; }
    public float DamageFactor { get; set; } = 1;
    public List<RunningBuff> Buffs { get; } = [];

    public bool CanBeHit => IsAlive && IsActive && Stats.MaxHealth > 0;
    public TargetTypeEnum TargetType =>
        this is BattlePawn ? TargetTypeEnum.Pawn : Stats.IsNexus ? TargetTypeEnum.Nexus : TargetTypeEnum.Tower;

    /// <summary>Whether the other one is within reach. The client stops a walking pawn by the same test.</summary>
    public bool Reaches(BattleEntity other, float reach)
    {
        float far = reach + other.PhysicsRadius + 1;
        return PhysicPosition.DistanceSquared(other.PhysicPosition) <= far * far && MathUtils.InReach(PhysicPosition, other, reach);
    }

    public bool IsWithin(PhysicsCell center, float radius) => MathUtils.InReach(center, this, radius);

    public int DistanceSquared(BattleEntity other) =>
        PhysicPosition.DistanceSquared(MathUtils.GetNearest(PhysicPosition, other.PhysicPosition, other.PhysicsRadius));

    public override string ToString() => $"{Stats.Id} {EntityId}";
}
