using System.Numerics;
using Halden.Combat.Entities;
using Halden.Combat.Maps;
using Halden.Combat.Registry;
using Halden.Common;

namespace Server.Combat;

/// <summary>A tower or unit on the field.</summary>
abstract class BattleEntity(EntityId id, EntityStats kind, Side? owner) : IBody
{
    public EntityId EntityId { get; } = id;
    public EntityStats Kind { get; } = kind;
    /// <summary>None for a neutral tower.</summary>
    public Side? Owner { get; protected set; } = owner;
    public PlayerId PlayerId => Owner?.Player ?? Constants.noPlayer;

    /// <summary>On the ground, in map cells.</summary>
    public Vector2 Position { get; protected set; }
    public PhysicsCell PhysicPosition { get; protected set; }
    public float PhysicsRadius => Kind.Radius;

    public float Health { get; set; } = kind.MaxHealth;
    public bool IsAlive { get; set; } = true;
    public bool IsActive { get; set; }
    /// <summary>Who killed it.</summary>
    public BattleEntity? Destroyer { get; set; }

    public BattleEntity? Target { get; set; }
    /// <summary>The target that clients know of: they do not hear when it is given up.</summary>
    public BattleEntity? ShownTarget { get; set; }
    public double NextLook { get; set; }
    public double NextAttack { get; set; }

    public double FrozenUntil { get; set; }
    public float DamageFactor { get; set; } = 1;
    public List<RunningBuff> Buffs { get; } = [];

    public bool CanBeHit => IsAlive && IsActive && Kind.MaxHealth > 0;

    /// <summary>By the same test the client stops a walking unit.</summary>
    public bool Reaches(BattleEntity other, float reach)
    {
        var far = reach + other.PhysicsRadius + 1;
        return PhysicPosition.DistanceSquared(other.PhysicPosition) <= far * far && MathUtils.InReach(PhysicPosition, other, reach);
    }

    public bool IsWithin(PhysicsCell center, float radius) => MathUtils.InReach(center, this, radius);

    public int DistanceSquared(BattleEntity other) =>
        PhysicPosition.DistanceSquared(MathUtils.GetNearest(PhysicPosition, other.PhysicPosition, other.PhysicsRadius));

    public override string ToString() => $"{Kind.Id} {EntityId}";
}
