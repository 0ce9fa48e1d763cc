using System.Numerics;
using Engine;
using Halden.Combat.Entities;
using Halden.Combat.Modules;
using Halden.Common;

namespace Halden.Combat.Buffs;

/// <summary>
/// An effect on an entity, or on a part of the map, for a while. The data holds the definitions; what works is a copy, made
/// by <see cref="BuffFactory"/> for one application. By itself it is over at once and changes nothing: the server does the rest.
/// </summary>
public abstract class BuffDef : GameDef, ICloneable
{
    [ZInject] protected readonly Clock clock = null!;

    BuffDef? originDef;
    int level;

    /// <summary>Who carries it; none on the map.</summary>
    public IEntity? Parent { get; private set; }
    /// <summary>What caused it, when that is known.</summary>
    public IEntity? Source { get; private set; }
    public Vector2 TargetPosition { get; private set; }
    public int Level => Source?.Level ?? level;

    public virtual bool IsValid => Helper.IsValidEntity(Parent);
    public virtual bool IsOver => true;

    public void Initialize(BuffDef def, IEntity? target, IEntity? source, int level, Vector2 position)
    {
        originDef = def;
        Parent = target;
        Source = source;
        this.level = level;
        TargetPosition = position;
    }

    public virtual void ApplyBuff() { }
    public virtual void RemoveBuff() { }

    /// <summary>Whether it takes the place of the one that works already.</summary>
    public virtual bool IsBetter(BuffDef other) => false;
    public virtual bool IsAlreadyBuff(BuffDef other) => other.Parent == Parent && other.originDef == originDef;

    /// <summary>Whether a buffer may choose the entity for it.</summary>
    public virtual bool IsValidTarget(IEntity entity) => true;

    public object Clone() => MemberwiseClone();

    public override string ToString() => $"{Id} on {(object?)Parent ?? TargetPosition}";
}
